#pragma once
#include "game/framework/ads/AdsManager.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/progression/RewardList.h"
#include "game/store/Pass.h"

/// A card brings one reward for each day of its period. A missed day can be caught up on for a video.
class BonusCard : public Pass {
public:
    using RewardState = WeeklyMonthBonusModel::RewardState;

    struct Kind {
        IAPItemIndex index;
        int days;
        AdsRewardType video;
        int64_t WeeklyMonthBonusModel::* start;
        std::map<int32_t, RewardState> WeeklyMonthBonusModel::* states;
        const char* redDot;
    };
    static const Kind week, month;
    explicit BonusCard(const Kind& kind) : kind(kind) {}
    const Kind& kind;
    engine::Event<> changed;  // bought, paid, or a new day has come

    RewardState GetState(int day) const;
    bool IsMissed(int day) const;  // it was another day's
    RewardList GetReward(int day) const;
    /// Pays an open day, a missed one after a video; then `done` is called. False when there is nothing to pay.
    bool ClaimReward(int day, std::function<void()> done);

    // --- as a pass of the shop ---
    int UnlockLevel() const override;
    bool IsUnlock() const override;
    bool CanBuy() const override;
    bool IsRunning() const override;
    int64_t StartTime() const override;
    int64_t GetRemainTime() const override;
    int GetUnlockedRewardCount() const override;
    bool Buy() override;

    /// A subscription that the player pays for brings the card again by itself.
    void CheckSubscription();

private:
    bool Claim(int day);
    void Restart(int64_t start);
    int Today() const;  // of the period, from 0
};

/// Keeps the weekly and the monthly card.
class WeeklyMonthBonusManager : public FrameworkModule {
    FIELDS(WeeklyMonthBonusManager, engine::Component)
public:
    BonusCard Weekly{BonusCard::week}, Month{BonusCard::month};
    BonusCard& Of(IAPItemIndex index) { return index == IAPItemIndex::Week ? Weekly : Month; }

    int Priority() const override { return ModulePriority::MonthWeeklyBonus; }
    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    void OnSaveLoaded();
    void CheckSubscriptions();
    void ShowRedDots();
    int64_t today = 0;
};
