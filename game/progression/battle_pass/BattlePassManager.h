#pragma once
#include "game/framework/core/FrameworkModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/tables/TableRows.h"
#include "game/progression/RewardList.h"
#include "game/store/Pass.h"

/// The battle pass: seasons of 30 days, of which 25 are for playing. Levels bring keys, keys open tiers, and each tier
/// has a reward for everybody and one for those who bought the pass. After the last tier, keys fill a bank with boxes.
class BattlePassManager : public FrameworkModule, public Pass {
    FIELDS(BattlePassManager, engine::Component)
public:
    using Season = BattlePassModel::CurrentBattlePassModel;
    using TierRewardState = BattlePassModel::TierRewardState;
    static constexpr int lastTier = 30, bank = 31;  // rows of the table

    engine::Event<> changed;  // keys, tiers, rewards or the purchase

    /// Today's season, which begins with the first question for it. None while the pass is locked.
    Season* CurrentSeason() const;
    bool IsTimeOver() const;
    bool IsOwned() const { return IsRunning(); }
    int64_t EndTime() const;

    /// Opens the next tier, or fills a box of the bank. False without enough keys.
    bool UnLockBattlePassTier();
    int GetNextLevelNeedKeyNum() const;
    /// The keys of the last level, for who shows how they come; then 0.
    int TakeNewKeys() { return std::exchange(newKeys, 0); }

    /// True once for each tier that is open.
    bool ClaimReward(int tier, bool isFree);
    bool ClaimBankReward();
    bool CanClaim(int tier, bool isFree) const;
    RewardList GetReward(int tier, bool isFree) const;

    // --- as a pass of the shop ---
    int UnlockLevel() const override;
    bool IsUnlock() const override;
    bool CanBuy() const override { return !IsTimeOver() && !CurrentSeason()->ownsBattlePass; }
    bool IsRunning() const override { return !IsTimeOver() && CurrentSeason()->ownsBattlePass; }
    int64_t StartTime() const override;
    int64_t GetRemainTime() const override;
    int GetUnlockedRewardCount() const override;  // with those that the unspent keys will open
    bool Buy() override;

    int Priority() const override { return ModulePriority::BattlePass; }
    void OnInit() override;

private:
    static const cfg::BattlePassTier& Row(int tier);
    void OnKeys(BattlePassGetKeyEventArgs& e);
    void OnGameSettled(Match3GameSuccessEvent& e);
    /// Who owns the pass may have more lives.
    void SetLifeCaps();
    void Save();
    int newKeys = 0;
};
