#pragma once
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/tables/Tables.h"
#include "game/progression/RewardList.h"

ENUM(BattlePassState, int, Purchased, TimeOut, NoPurchased)

/// The battle pass: seasons of 30 days, of which 25 are for playing. Levels bring keys, keys open tiers, and each tier
/// has a reward for everybody and one for those who bought the pass. After the last tier, keys fill a bank with boxes.
class BattlePassManager : public FrameworkModule {
    FIELDS(BattlePassManager, engine::Component)
public:
    using Season = BattlePassModel::CurrentBattlePassModel;
    using TierRewardState = BattlePassModel::TierRewardState;
    static constexpr int lastTier = 30, bank = 31;  // rows of the table

    int UnlockLevel() const;  // passed levels
    bool IsUnlock() const;
    const cfg::TbBattlePass& ConfigDic() const;

    // --- seasons ---
    /// At login, and when the pass opens.
    void BattlePassManagerInit();
    void InitBattlePass();
    /// Chooses today's season, and begins it if it is new.
    void EnableBattlePass();
    /// Null until a season was chosen.
    Season* currentBattlePassModel() const;
    BattlePassState GetBattlePassState() const;
    bool IsTimeOver() const { return !currentBattlePassModel() || GetRemainTime() < 0; }
    bool IsRunning() const { return IsUnlock() && !IsTimeOver(); }
    int64_t EndTime() const;
    int64_t GetRemainTime() const;  // below 0 once the season is over
    int64_t TimeLeft() const { return std::max<int64_t>(0, GetRemainTime()); }
    void SaveData();

    // --- keys ---
    void GetKey(int count);
    /// Opens the next tier, or fills a box of the bank. False without enough keys.
    bool UnLockBattlePassTier();
    int GetLevelNeedKeyNum(int level) const;
    int GetNextLevelNeedKeyNum() const;

    // --- the purchase ---
    /// False when it is owned or its season is over.
    bool UnLockBattlePass();
    /// Opens for an owner what the reached tiers hold.
    void CheckUnLockBattlePass();

    // --- rewards ---
    RewardList GetFreeReward(int index) const;
    RewardList GetPremiumReward(int index) const;
    bool CanClaim(int level, bool isfree) const;
    /// True once for each tier that is open.
    bool ClaimReward(int level, bool isfree);
    bool ClaimBankReward(int level = bank);
    int GetUnlockedRewardCount() const;  // with those that the unspent keys will open
    /// Whether some of them wait that are no mere gift of a season in which nothing was played.
    bool HasEarnedRewards() const;

    int Priority() const override { return ModulePriority::BattlePass; }
    void OnInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override { SaveData(); }

    // --- the game itself calls none of these ---
    /// For developers: the same without asking for keys.
    bool TestUnLockBattlePassTier();

private:
    void OpenNextTier(Season& season);
    /// Who owns the pass may have more lives.
    void SetLifeCaps();
    void OnKeys(BattlePassGetKeyEventArgs& e) { GetKey(e.keyCount); }
    void OnGameSettled(Match3GameSuccessEvent&);
    bool OpenAtItsLevel();
    /// Claims all that waits in a season, which is in force for that long.
    std::vector<Reward> Fetch(int64_t season);
    engine::Routine PayEarlierSeasons();

    std::optional<int64_t> seasonStart_;
    engine::Ref<engine::RunningRoutine> payment_;  // of earlier seasons
    int64_t today_ = 0;                            // on which the season was chosen; 0 before the login
};
