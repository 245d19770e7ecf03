#include "game/store/shop/BehaviourManager.h"

#include "engine/Engine.h"
#include "engine/storage/Storage.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/ui/SettleManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(BehaviourManager)

namespace {

constexpr int64_t ActiveWindow = 8 * Clock::hour, Cooldown = 3650 * Clock::day;
constexpr float secondsToPlay = 1800;

/// The moment that is stored for a pack, in UTC.
int64_t GetTicks(const char* key, GiftTriggerType trigger) {
    const std::string text =
        Application::Current().storage->preferences.GetString(fmt::format(fmt::runtime(key), NameOf(trigger)));
    return std::strtoll(text.c_str(), nullptr, 10);
}
void SetTicks(const char* key, GiftTriggerType trigger, int64_t utc) {
    Application::Current().storage->preferences.SetString(fmt::format(fmt::runtime(key), NameOf(trigger)),
                                                          std::to_string(utc));
}
constexpr const char *activeUntil = "Gift_{}_ActiveUntilUtcTicks", *cooldownUntil = "Gift_{}_CooldownUntilUtcTicks";

std::string ShownKey(GiftTriggerType trigger) { return fmt::format("Gift_{}", NameOf(trigger)); }

}  // namespace

int BehaviourManager::RowOf(GiftTriggerType trigger) {
    switch (trigger) {
        case GiftTriggerType::TripleFail: return 30;
        case GiftTriggerType::Online30Min: return 31;
        default: return 32;
    }
}

void BehaviourManager::Begin() {
    Match3Core::SettleManager& levels = *Match3Core::SettleManager::Instance();
    levels.tripleFailed.Add(this, [this] { TryActivateGift(GiftTriggerType::TripleFail); });
    levels.livesRanOut.Add(this, [this] { TryActivateGift(GiftTriggerType::EnergyLack); });
}

void BehaviourManager::Update() {
    const float before = std::exchange(onlineSeconds_, onlineSeconds_ + Time::RealDelta());
    if (before < secondsToPlay && onlineSeconds_ >= secondsToPlay) TryActivateGift(GiftTriggerType::Online30Min);

    const bool isHome = ProcedureManager::Flow().IsIn<ProcedureMain>();
    if (isHome && !std::exchange(wasHome_, isHome)) TryShowOnMain();
    wasHome_ = isHome;
}

void BehaviourManager::TryActivateGift(GiftTriggerType trigger) {
    const int64_t now = Clock::UtcNow();
    if (now < GetTicks(cooldownUntil, trigger) || IsActive(trigger)) return;
    SetTicks(activeUntil, trigger, now + ActiveWindow);
    SetTicks(cooldownUntil, trigger, now + Cooldown);
    if (!GameModule::SaveManager->GetBool(ShownKey(trigger))) pending_.insert(trigger);
    GameModule::Event->Fire(ShopPanelRreshEventArgs::Create());
}

void BehaviourManager::DeactivateNow(GiftTriggerType trigger) {
    pending_.erase(trigger);
    SetTicks(activeUntil, trigger, 0);
}

void BehaviourManager::TryShowOnMain() {
    if (pending_.empty()) return;
    const GiftTriggerType first = pending_.extract(pending_.begin()).value();
    GameModule::SaveManager->SetBool(ShownKey(first), true);
    GameModule::UI->OpenPanel(UIType::BehaviourPackPanel, first);
}

int64_t BehaviourManager::TimeLeft(GiftTriggerType trigger) const {
    return std::max(int64_t(0), GetTicks(activeUntil, trigger) - Clock::UtcNow());
}

int64_t BehaviourManager::MinActiveTimeLeft() const {
    int64_t least = 0;
    for (const GiftTriggerType trigger : MembersOf<GiftTriggerType>()) {
        const int64_t left = TimeLeft(trigger);
        if (left > 0 && (least == 0 || left < least)) least = left;
    }
    return least;
}
