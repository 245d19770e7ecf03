/*
 * Runs a repeating sale whose offers are taken strictly in order. The saved model holds the start
 * of the calendar, the last cycle written and the claim index; the current cycle and day are
 * computed from these and the clock. Init loads the config, starts the calendar if it may, and
 * registers the paid offers with the store. Free claims and store orders both end in Grant, which
 * gives the rewards, moves the chain on and saves. A due change of cycle is only written by Grant
 * or ResetProgress; until then the getters merely act as if the index were 0.
 */
#include "game/events/special_sale/SpecialSaleManager.h"

#include <fmt/ranges.h>

#include "game/events/common/EventBasics.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPManager.h"

using namespace engine;

Ref<Sprite> SpecialSaleConfig::GetBackgroundSprite(int index) const {
    // With four sprites, index 5 takes sprite 1. The check for an empty list also keeps the
    // remainder from dividing by zero.
    return backgroundSprites.empty() ? nullptr : backgroundSprites[size_t(index) % backgroundSprites.size()];
}

SpecialSaleModel& SpecialSaleManager::Model() const { return SavedPart(&GameModel::specialSaleModel); }
void SpecialSaleManager::Save() { GameModelManager::Save(); }

void SpecialSaleManager::Init() {
    config_ = Assets::Get<SpecialSaleConfig>("SpecialSaleConfig");
    if (!config_) {
        Log::Error("SpecialSaleConfig not found in Resources folder!");
        config_ = Make<SpecialSaleConfig>();
    }
    CheckCalendar();
    for (const SpecialSaleRewardConfig& step : config().rewards)
        if (!step.isFree && !step.googleId.empty()) Sell(step);
    Log::Info("[SpecialSale] SpecialSaleManager 初始化完成");
}

// --- the calendar ---

bool SpecialSaleManager::IsUnlock() const { return PassedStages() >= config().unlockLevel; }

TimeSpan SpecialSaleManager::Cycle(int number) const {
    // With 6 cycleDays, cycle 2 begins 12 days after the stored start. cycleDays must be above 0,
    // since the cycle number and the day are both found by dividing by it.
    const int64_t length = config().cycleDays * Clock::day;
    return {Model().firstStartTime * Clock::second + number * length, length};
}

int SpecialSaleManager::Elapsed() const { return Model().firstStartTime ? int(Cycle(0).Elapsed() / Clock::day) : 0; }

/// Whether one has begun since that of the last reset, which lies in the future if the clock was ahead then.
bool SpecialSaleManager::IsNewCycle() const {
    const TimeSpan last = Cycle(Model().lastCycleNumber);
    // The quotient is normally lastCycleNumber itself: with 6-day cycles and a last cycle of 1 it
    // is 6 / 6 = 1, so the sale is new from cycle 2 on.
    return GetCurrentCycle() > (last.Begin() - Cycle(0).Begin()) / last.length;
}

/// The calendar begins when the sale is first looked at by somebody who has come far enough.
void SpecialSaleManager::CheckCalendar() {
    SpecialSaleModel& model = Model();
    if (!IsUnlock() || model.firstStartTime) return;
    model.firstStartTime = Clock::Now() / Clock::second;
    model.lastCycleNumber = model.currentClaimIndex = 0;
    Save();
}

/// A new cycle is written with the first offer that is taken in it: a date that was wrong for a moment changes nothing.
void SpecialSaleManager::CheckAndResetCycle() {
    if (!IsNewCycle()) return;
    SpecialSaleModel& model = Model();
    model.lastCycleNumber = GetCurrentCycle();
    model.firstStartTime = Cycle(0).Begin() / Clock::second;  // another only if it lay in the future
    model.currentClaimIndex = 0;
    Log::Info("[SpecialSale] 新周期开始，周期编号: {0}，领取进度已重置", model.lastCycleNumber);
}

bool SpecialSaleManager::IsActivityOpen() {
    CheckCalendar();
    IsNewCycle();  // what was taken under a later date counts from this first look
    // Days count from 0, so 3 activeDays means open on days 0, 1 and 2.
    return IsUnlock() && GetCycleDay() < config().activeDays;
}

int64_t SpecialSaleManager::GetRemainingTime() const {
    return TimeToDay(GetCycleDay() < config().activeDays ? config().activeDays : config().cycleDays);
}

int64_t SpecialSaleManager::TimeToDay(int dayOfCycle) const {
    if (!IsUnlock() || !Model().firstStartTime) return 0;
    // Elapsed minus the cycle day is the day on which this cycle began. After 8 days and 6 hours
    // of 6-day cycles that is 8 - 2 = 6, so day 3 of the cycle is day 9 of the calendar, 18 hours
    // or 64800 seconds away.
    return ((Elapsed() - GetCycleDay() + dayOfCycle) * Clock::day - Cycle(0).Elapsed()) / Clock::second;
}

// --- the offers ---

const SpecialSaleRewardConfig* SpecialSaleManager::GetCurrentReward() const {
    const size_t index = size_t(GetCurrentClaimIndex());
    return index < config().rewards.size() ? &config().rewards[index] : nullptr;
}

std::vector<SpecialSaleRewardConfig> SpecialSaleManager::GetRemainingRewards() const {
    const SpecialSaleRewardConfig* current = GetCurrentReward();
    if (!current) return {};
    return {current, config().rewards.data() + config().rewards.size()};
}

/// An order that comes after its sale has ended pays all the same, but is no step of the next sale.
std::vector<Reward> SpecialSaleManager::Grant(const SpecialSaleRewardConfig& step) {
    std::vector<Reward> given;
    for (int id : step.rewardIds) {
        GameModule::RewardManager->AppendRewards(id, given);
        GameModule::RewardManager->SaveReward(id);
    }
    // Compared by address, so step must be the element inside config().rewards. A copy, such as
    // GetRemainingRewards returns, would pay out without moving the chain.
    if (GetCurrentReward() == &step) {
        // Must precede the increment: if 3 offers were taken in the last cycle, the stored 3 first
        // becomes 0 and then 1, not 4.
        CheckAndResetCycle();
        ++Model().currentClaimIndex;
    }
    Save();
    return given;
}

bool SpecialSaleManager::ClaimFreeReward() {
    const SpecialSaleRewardConfig* step = CanClaimCurrent() ? GetCurrentReward() : nullptr;
    if (!step || !step->isFree) {
        Log::Warning("{}", step ? "[SpecialSale] 当前奖励不是免费奖励"
                                : "[SpecialSale] 无法领取奖励：活动未开启或没有可领取的奖励");
        return false;
    }
    GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{Grant(*step)});
    // Grant has already moved the chain on, but step still points at the claimed offer in the
    // config.
    Log::Info("[SpecialSale] 免费奖励领取成功，奖励ID: {0}", step->rewardIds);
    return true;
}

void SpecialSaleManager::Sell(const SpecialSaleRewardConfig& step) {
    // Asks by product id instead of by step, so that it holds for whichever step with this product
    // is due.
    const auto isNext = [this, id = step.googleId] { return GetCurrentReward() && GetCurrentReward()->googleId == id; };
    const auto grant = [this, &step, isNext] {
        // If steps 1 and 4 share a product and 4 is due, 4 is granted even when the order arrives
        // through the registration of 1.
        const SpecialSaleRewardConfig& bought = isNext() ? *GetCurrentReward() : step;  // steps may share a product
        Log::Info("[SpecialSale] 付费奖励购买成功，奖励ID: {0}, GoogleId: {1}", bought.rewardIds, bought.googleId);
        return Grant(bought);
    };
    IAPManager::instance()->Sells(step.googleId,
                                  {.canBuy = [this, isNext] { return IsActivityOpen() && isNext(); }, .grant = grant});
}

void SpecialSaleManager::ClaimPaidReward(std::function<void()> onSuccess, std::function<void()> onFailed) {
    const SpecialSaleRewardConfig* step = CanClaimCurrent() ? GetCurrentReward() : nullptr;
    if (!step)
        Log::Warning("[SpecialSale] 无法购买奖励：活动未开启或没有可领取的奖励");
    else if (step->isFree)
        Log::Warning("[SpecialSale] 当前奖励不是付费奖励");
    else if (step->googleId.empty())
        Log::Error("[SpecialSale] 付费奖励的GoogleId未配置");
    else
        return IAPManager::instance()->BuyProduct(step->googleId, [onSuccess](const std::vector<Reward>& given) {
            IAPManager::instance()->ShowGiven(given);
            if (onSuccess) onSuccess();
        });
    // Reached only when no purchase was started; once BuyProduct has been called, onFailed is not
    // used.
    if (onFailed) onFailed();
}

void SpecialSaleManager::ResetProgress() {
    CheckAndResetCycle();
    Model().currentClaimIndex = 0;
    Save();
    Log::Info("[SpecialSale] 领取进度已重置");
}

void SpecialSaleManager::ResetAll() {
    Model() = {};
    Save();
    Log::Info("[SpecialSale] 活动数据已完全重置");
}
