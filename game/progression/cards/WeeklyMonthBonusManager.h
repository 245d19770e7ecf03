#pragma once
#include "game/persistence/stages/UnlockLevels.h"
#include "game/progression/cards/BonusCard.h"

ENUM(WeekMonthState, int, Purchased, TimeOut, NoPurchased)

/// Keeps the weekly and the monthly card.
class WeeklyMonthBonusManager : public FrameworkModule {
    FIELDS(WeeklyMonthBonusManager, engine::Component)
public:
    struct CardState {
        WeekMonthState state;
        bool isOffered;
    };
    using Action = std::function<void()>;
    static int WeeklyAndMonthButtonUnlockLevel() { return UnlockLevels::Table().cards; }

    BonusCard Weekly{BonusCard::week}, Month{BonusCard::month};
    BonusCard& Of(IAPItemIndex index) { return index == IAPItemIndex::Week ? Weekly : Month; }

    /// At every login.
    void WeeklyMonthBonusManagerInit();
    int UnlockLevel() const;
    void UpdateUnlockState();
    void SaveData();

    // --- the weekly card ---
    bool IsWeekUnlockLevel() const;
    bool IsAtWeekTime() const { return Weekly.IsRunning(); }
    bool CanBuyWeekly() const { return Weekly.CanBuy(); }
    CardState GetWeekState() const { return StateOf(IsAtWeekTime()); }
    /// `test` starts even a running card anew.
    void BuyWeekly(bool test);
    void CheckSubscriptionWeek() { Weekly.CheckSubscription(); }
    int64_t GetWeekRemainTime() const { return Weekly.RemainTime(); }  // below 0 once it is over
    int64_t CalcWeeklyRemainingTime() const { return std::max<int64_t>(0, GetWeekRemainTime()); }
    RewardList GetWeeklyReward(int index) const { return Weekly.GetReward(index); }
    bool ClaimWeeklyReward(int index, bool watchAd, Action action) {
        return Weekly.ClaimReward(index, watchAd, action);
    }

    // --- the monthly card ---
    bool IsMonthUnlockLevel() const { return IsWeekUnlockLevel(); }
    bool IsAtMonthTime() const { return Month.IsRunning(); }
    bool CanBuyMonth() const { return Month.CanBuy(); }
    CardState GetMonthState() const { return StateOf(IsAtMonthTime()); }
    void BuyMonth();
    void CheckSubscriptionMonth() { Month.CheckSubscription(); }
    int64_t GetMonthRemainTime() const { return Month.RemainTime(); }
    int64_t CalcMonthRemainingTime() const { return std::max<int64_t>(0, GetMonthRemainTime()); }
    RewardList GetMonthReward(int index) const { return Month.GetReward(index); }
    bool ClaimMonthReward(int index, bool watchAd, Action action) { return Month.ClaimReward(index, watchAd, action); }

    int Priority() const override { return ModulePriority::MonthWeeklyBonus; }
    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { SaveData(); }

    // --- the game itself calls none of these ---
    /// The entry buttons ask their card.
    int GetWeekUnlockedRewardCount() const { return Weekly.UnlockedCount(); }
    int GetMonthUnlockedRewardCount() const { return Month.UnlockedCount(); }
    /// Whether the time without advertisements lasts that the last card brought.
    bool CheckShowAds() const;
    /// Queues the panels in which a reward waits for after the next level.
    void CheckPopupUI();

private:
    static CardState StateOf(bool runs) {
        return {runs ? WeekMonthState::Purchased : WeekMonthState::NoPurchased, true};
    }
    void CheckSubscriptions();
    void AnnounceBoth();

    int64_t today_ = 0;  // 0 before the login
};
