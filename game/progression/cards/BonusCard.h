#pragma once
#include "game/framework/ads/AdsManager.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/progression/RewardList.h"
#include "game/shared/timing/TimeSpan.h"
#include "game/store/shop/ShopManager.h"

/// The rules that the weekly and the monthly card share. A card brings one reward for each day of its period; a missed
/// day can be caught up on for a video.
class BonusCard {
public:
    using RewardState = WeeklyMonthBonusModel::RewardState;

    struct Kind {
        IAPItemIndex index;
        int days;
        AdsRewardType video;
        int64_t WeeklyMonthBonusModel::* start;
        std::map<int32_t, RewardState> WeeklyMonthBonusModel::* states;
    };
    static const Kind week, month;
    explicit BonusCard(const Kind& kind) : kind(kind) {}
    const Kind& kind;

    static WeeklyMonthBonusModel& Model();

    // --- its period ---
    int64_t StartTime() const { return Model().*kind.start; }  // 0 for never
    int64_t RemainTime() const;                                // below 0 once it is over
    bool IsRunning() const { return Period().IsRunning(); }
    bool CanBuy() const { return !IsRunning(); }
    void Restart(int64_t start);
    /// A period of the subscription that has not had its card yet starts one.
    void CheckSubscription();
    bool RunsForPaidPeriod() const;

    // --- its days, from 0 ---
    void UpdateUnlockState();
    RewardState GetState(int day) const;
    bool IsToday(int day) const { return day == Today(); }
    int UnlockedCount() const;
    RewardList GetReward(int day) const;
    /// Pays an open day, after a video if asked; then `action` runs. False when there is nothing to pay.
    bool ClaimReward(int day, bool watchAd, std::function<void()> action);
    /// Lets its button on the home screen think again.
    void Announce() const;

private:
    TimeSpan Period() const { return {StartTime(), kind.days * engine::Clock::day}; }
    int Today() const;
    const std::string& ProductId() const;
    std::optional<int64_t> PaidSince() const;
};
