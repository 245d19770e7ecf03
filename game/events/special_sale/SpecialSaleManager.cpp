#include "game/events/special_sale/SpecialSaleManager.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/store/purchase/IAPManager.h"

using engine::Clock;

const SpecialSaleConfig& SpecialSaleManager::config() const {
    return *ConfigAsset<SpecialSaleConfig>("SpecialSaleConfig");
}

SpecialSaleModel& SpecialSaleManager::Model() const {
    auto& model = GameModelManager::GetGameModel().specialSaleModel;
    if (!model) model = std::make_shared<SpecialSaleModel>();
    return *model;
}

/// A purchase whose answer comes late still gives the step it was made for.
void SpecialSaleManager::Init() {
    for (const SpecialSaleRewardConfig& step : config().rewards)
        if (!step.isFree)
            IAPManager::instance()->Sells(step.googleId, {.grant = [this, step]() -> IAPManager::Granted {
                                              Grant(step);
                                              return std::vector<Reward>();
                                          }});
}

bool SpecialSaleManager::IsUnlock() const { return Match3StagesDB::instance()->passedStages() >= config().unlockLevel; }
int64_t SpecialSaleManager::Elapsed() const {
    return (Clock::Now() - Model().firstStartTime * Clock::second) / Clock::day;
}

/// The calendar begins when the sale is first looked at by somebody who has come far enough.
void SpecialSaleManager::CheckAndResetCycle() {
    SpecialSaleModel& model = Model();
    if (!model.firstStartTime) {
        model = {};
        model.firstStartTime = Clock::Now() / Clock::second;
    } else {
        const int cycle = int(Elapsed() / config().cycleDays);
        if (cycle <= model.lastCycleNumber) return;
        model.lastCycleNumber = cycle;
        model.currentClaimIndex = 0;
    }
    GameModelManager::Save();
}

bool SpecialSaleManager::IsActivityOpen() {
    if (!IsUnlock()) return false;
    CheckAndResetCycle();
    return Elapsed() % config().cycleDays < config().activeDays;
}

int64_t SpecialSaleManager::EndTime() {
    if (!IsUnlock() || !Model().firstStartTime) return 0;
    const int64_t day = Elapsed() % config().cycleDays;
    const int64_t end = Elapsed() - day + (day < config().activeDays ? config().activeDays : config().cycleDays);
    return Model().firstStartTime * Clock::second + end * Clock::day;
}

std::vector<SpecialSaleRewardConfig> SpecialSaleManager::GetRemainingRewards() {
    const auto& all = config().rewards;
    return {all.begin() + std::clamp<size_t>(Model().currentClaimIndex, 0, all.size()), all.end()};
}

void SpecialSaleManager::Grant(const SpecialSaleRewardConfig& step) {
    RewardPopupUserData shown;
    for (int id : step.rewardIds) {
        GameModule::RewardManager->TryGetRewardList(id, shown.Rewardslist);
        GameModule::RewardManager->SaveReward(id);
    }
    const auto left = GetRemainingRewards();
    if (!left.empty() && left.front().rewardIds == step.rewardIds)
        ++Model().currentClaimIndex;  // a late one was passed by
    GameModelManager::Save();
    GameModule::UI->OpenPanel(UIType::RewardPopup, shown);
}

bool SpecialSaleManager::ClaimFreeReward() {
    const auto left = GetRemainingRewards();
    if (!IsActivityOpen() || left.empty() || !left.front().isFree) return false;
    Grant(left.front());
    return true;
}

void SpecialSaleManager::ClaimPaidReward(std::function<void()> onSuccess, std::function<void()> onFailed) {
    const auto left = GetRemainingRewards();
    if (!IsActivityOpen() || left.empty() || left.front().isFree || left.front().googleId.empty()) {
        if (onFailed) onFailed();
        return;
    }
    IAPManager::instance()->BuyProduct(left.front().googleId, [onSuccess](const auto&) {
        if (onSuccess) onSuccess();
    });
}
