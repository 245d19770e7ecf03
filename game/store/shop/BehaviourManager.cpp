/*
 * Turns three moments of need into timed pack offers. A trigger reaches TryActivateGift, which
 * saves two end times in the preferences and queues a popup; TryShowOnMain later opens it, and a
 * purchase runs the grant made in Sell, which ends the offer. No flag says that an offer is on:
 * IsActive works it out from the saved end each time. That a popup was seen is kept apart, in the
 * SaveManager.
 */
#include "game/store/shop/BehaviourManager.h"

#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/Match3Core/ui/SettleManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/shared/timing/TimeSpan.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(BehaviourManager)

namespace {

constexpr float secondsToPlay = 1800;

Preferences& Stored() { return Application::Current().storage->preferences; }

std::string KeyActiveUntil(GiftTriggerType t) { return fmt::format("Gift_{0}_ActiveUntilUtcTicks", NameOf(t)); }
std::string KeyCooldownUntil(GiftTriggerType t) { return fmt::format("Gift_{0}_CooldownUntilUtcTicks", NameOf(t)); }
// A missing key reads as 0, a time long past, so a new player has neither an offer nor a cooldown.
int64_t GetTicks(const std::string& key) { return std::strtoll(Stored().GetString(key, "0").c_str(), nullptr, 10); }
void SetTicks(const std::string& key, int64_t utcTime) { Stored().SetString(key, std::to_string(utcTime)); }

constexpr const char* KeyShownEnergyLack = "Gift_EnergyLack";
constexpr const char* KeyShownTripleFail = "Gift_TripleFail";
constexpr const char* KeyShownOnline30 = "Gift_Online30Min";

const char* KeyShown(GiftTriggerType t) {
    // Indexed by the enum's value, so the array must keep the enum's order and grow with it.
    return std::array{KeyShownEnergyLack, KeyShownTripleFail, KeyShownOnline30}[size_t(t)];
}
bool GetFirstShown(GiftTriggerType t) { return GameModule::SaveManager->GetBool(KeyShown(t)); }
void SetFirstShown(GiftTriggerType t, bool v) { GameModule::SaveManager->SetBool(KeyShown(t), v); }

}  // namespace

int BehaviourManager::RowOf(GiftTriggerType t) {
    switch (t) {
        case GiftTriggerType::TripleFail: return tripleFailRow;
        case GiftTriggerType::Online30Min: return online30MinRow;
        default: return energyLackRow;
    }
}

void BehaviourManager::SellPacks() {
    Sell(GiftTriggerType::EnergyLack, &BehaviourManager::OnGiftPurchased_EnergyLack);
    Sell(GiftTriggerType::TripleFail, &BehaviourManager::OnGiftPurchased_TripleFail);
    Sell(GiftTriggerType::Online30Min, &BehaviourManager::OnGiftPurchased_Online30Min);
}

void BehaviourManager::Sell(GiftTriggerType t, void (BehaviourManager::*onPurchased)()) {
    // The grant does not ask IsActive; only the check before buying does. If the row is refused,
    // the offer stays on.
    const auto grant = [this, row = RowOf(t), onPurchased] {
        const IAPManager::Granted given = IAPShopManager::instance()->Grant(row);
        if (!given) return given;
        (this->*onPurchased)();
        const auto garage = AssembleCarScreen::Instance();
        if (garage && garage->GetObject().IsActive()) garage->RefreshMainBtn();
        return given;
    };
    IAPManager::instance()->Sells(IAPShopManager::instance()->ConfigDic()[RowOf(t)].GoogleId,
                                  {[this, t] { return IsActive(t); }, grant});
}

void BehaviourManager::Begin() {
    Match3Core::SettleManager& levels = *Match3Core::SettleManager::Instance();
    levels.tripleFailed.Add(this, &BehaviourManager::OnTripleFailSameLevel);
    levels.livesRanOut.Add(this, &BehaviourManager::OnEnergyInsufficient);
}

void BehaviourManager::Update() {
    const float before = std::exchange(_onlineSeconds, _onlineSeconds + Time::RealDelta());
    // True only in the frame that crosses the mark, such as from 1799.99 to 1800.01. The count
    // starts at 0 with each new component, as it is not saved.
    if (before < secondsToPlay && _onlineSeconds >= secondsToPlay) TryActivateGift(GiftTriggerType::Online30Min);
}

void BehaviourManager::TryActivateGift(GiftTriggerType t) {
    const int64_t now = Clock::UtcNow();
    // Started at noon, an offer runs until 20:00. A trigger at 21:00 finds it over but is stopped
    // by the cooldown of 3650 days.
    if (now < GetTicks(KeyCooldownUntil(t)) || IsActive(t)) return;
    SetTicks(KeyActiveUntil(t), now + ActiveWindow);
    SetTicks(KeyCooldownUntil(t), now + Cooldown);
    if (!GetFirstShown(t)) EnqueuePending(t);
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
}

void BehaviourManager::DeactivateNow(GiftTriggerType t) {
    ClearPending(t);
    // The cooldown is left alone, which keeps the offer from starting again.
    SetTicks(KeyActiveUntil(t), 0);
}

void BehaviourManager::TryShowOnMain() {
    if (_pendingPopup.empty()) return;
    // The set sorts by enum value, so the most urgent pack comes first, whatever happened first.
    const GiftTriggerType first = *_pendingPopup.begin();
    // Taken out before the check, so each repeat has a smaller set and the recursion ends. Packs
    // behind the opened one wait for the next call.
    ClearPending(first);
    if (!IsActive(first)) return TryShowOnMain();  // it ran out before the player came home
    GameModule::UI->OpenPanel(UIType::BehaviourPackPanel, first);
    SetFirstShown(first, true);
}

int64_t BehaviourManager::TimeLeft(GiftTriggerType t) const {
    // Only the end is saved, in UTC. The start is counted back from it: an end at 20:00 local time
    // gives a span of eight hours from 12:00.
    return TimeSpan{Clock::ToLocal(GetTicks(KeyActiveUntil(t))) - ActiveWindow, ActiveWindow}.Left();
}

std::vector<std::string> BehaviourManager::GetActiveGifts() const {
    std::vector<std::string> names;
    for (const GiftTriggerType t : PriorityOrder)
        if (IsActive(t)) names.emplace_back(NameOf(t));
    return names;
}

bool BehaviourManager::TryGetMinActiveTimeLeft(int64_t& timeLeft) const {
    timeLeft = 0;
    // Here 0 means none found yet, which no active pack can have. With 5, 2 and 7 hours left, the
    // result goes from 5 to 2 and stays.
    for (const GiftTriggerType t : PriorityOrder)
        if (IsActive(t) && (timeLeft == 0 || TimeLeft(t) < timeLeft)) timeLeft = TimeLeft(t);
    return timeLeft > 0;
}
