#include "game/store/shop/BehaviourManager.h"

#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/fsm/FsmManager.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/ui/SettleManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(BehaviourManager)

namespace {

constexpr float secondsToPlay = 1800;

Preferences& Stored() { return Application::Current().storage->preferences; }

std::string KeyActiveUntil(GiftTriggerType t) { return fmt::format("Gift_{0}_ActiveUntilUtcTicks", NameOf(t)); }
std::string KeyCooldownUntil(GiftTriggerType t) { return fmt::format("Gift_{0}_CooldownUntilUtcTicks", NameOf(t)); }
int64_t GetTicks(const std::string& key) { return std::strtoll(Stored().GetString(key, "0").c_str(), nullptr, 10); }
void SetTicks(const std::string& key, int64_t utcTime) { Stored().SetString(key, std::to_string(utcTime)); }

std::string KeyShown(GiftTriggerType t) { return fmt::format("Gift_{}", NameOf(t)); }
bool GetFirstShown(GiftTriggerType t) { return GameModule::SaveManager->GetBool(KeyShown(t)); }
void SetFirstShown(GiftTriggerType t, bool v) { GameModule::SaveManager->SetBool(KeyShown(t), v); }

}  // namespace

int BehaviourManager::RowOf(GiftTriggerType t) {
    switch (t) {
        case GiftTriggerType::TripleFail: return 30;
        case GiftTriggerType::Online30Min: return 31;
        default: return 32;
    }
}

std::optional<GiftTriggerType> BehaviourManager::TriggerOf(int row) {
    for (const GiftTriggerType t : PriorityOrder)
        if (RowOf(t) == row) return t;
    return {};
}

void BehaviourManager::Begin() {
    Match3Core::SettleManager& levels = *Match3Core::SettleManager::Instance();
    levels.tripleFailed.Add(this, &BehaviourManager::OnTripleFailSameLevel);
    levels.livesRanOut.Add(this, &BehaviourManager::OnEnergyInsufficient);
}

void BehaviourManager::Update() {
    const float before = std::exchange(_onlineSeconds, _onlineSeconds + Time::RealDelta());
    if (before < secondsToPlay && _onlineSeconds >= secondsToPlay) TryActivateGift(GiftTriggerType::Online30Min);

    const bool isHome = GameModule::Fsm && GameModule::Fsm->GetFsm<ProcedureManager>() &&
                        ProcedureManager::Flow().IsIn<ProcedureMain>();
    if (!std::exchange(wasHome_, isHome) && isHome) TryShowOnMain();
}

void BehaviourManager::TryActivateGift(GiftTriggerType t) {
    const int64_t now = Clock::UtcNow();
    if (now < GetTicks(KeyCooldownUntil(t)) || IsActive(t)) return;
    SetTicks(KeyActiveUntil(t), now + ActiveWindow);
    SetTicks(KeyCooldownUntil(t), now + Cooldown);
    if (!GetFirstShown(t)) EnqueuePending(t);
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
}

void BehaviourManager::DeactivateNow(GiftTriggerType t) {
    ClearPending(t);
    SetTicks(KeyActiveUntil(t), 0);
}

void BehaviourManager::TryShowOnMain() {
    if (_pendingPopup.empty()) return;
    const GiftTriggerType first = *_pendingPopup.begin();
    ClearPending(first);
    GameModule::UI->OpenPanel(UIType::BehaviourPackPanel, first);
    SetFirstShown(first, true);
}

int64_t BehaviourManager::TimeLeft(GiftTriggerType t) const {
    return std::max<int64_t>(0, GetTicks(KeyActiveUntil(t)) - Clock::UtcNow());
}

std::vector<std::string> BehaviourManager::GetActiveGifts() const {
    std::vector<std::string> names;
    for (const GiftTriggerType t : PriorityOrder)
        if (IsActive(t)) names.emplace_back(NameOf(t));
    return names;
}

bool BehaviourManager::TryGetMinActiveTimeLeft(int64_t& timeLeft) const {
    timeLeft = 0;
    for (const GiftTriggerType t : PriorityOrder)
        if (IsActive(t) && (timeLeft == 0 || TimeLeft(t) < timeLeft)) timeLeft = TimeLeft(t);
    return timeLeft > 0;
}
