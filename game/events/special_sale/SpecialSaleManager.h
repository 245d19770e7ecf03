#pragma once
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/shared/singleton/Singleton.h"
#include "game/shared/timing/TimeSpan.h"

/// One offer of the chain: free, or for money.
struct SpecialSaleRewardConfig {
    FIELDS(SpecialSaleRewardConfig, engine::Record, rewardIds, isFree, googleId, price)
    std::vector<int> rewardIds;
    bool isFree = false;
    std::string googleId, price;
};

/// "config/SpecialSaleConfig.json".
struct SpecialSaleConfig : engine::Asset {
    FIELDS(SpecialSaleConfig, engine::Record, unlockLevel, cycleDays, activeDays, rewards, backgroundSprites)
    int unlockLevel = UnlockLevels::Table().specialSale;
    int cycleDays = 6;                             // from one sale's start to the next
    int activeDays = 3;                            // of which it is open
    std::vector<SpecialSaleRewardConfig> rewards;  // taken one after the other
    std::vector<engine::Ref<engine::Sprite>> backgroundSprites{4};

    /// The cards take them in turn.
    engine::Ref<engine::Sprite> GetBackgroundSprite(int index) const;
};

/// A chain of offers that opens again and again for a few days. Each next offer waits for the one before it.
class SpecialSaleManager : public SingletonInit<SpecialSaleManager> {
public:
    const SpecialSaleConfig& config() const { return *config_; }

    bool IsUnlock() const;
    bool IsActivityOpen();
    int GetCurrentCycle() const { return Elapsed() / config().cycleDays; }
    int GetCycleDay() const { return Elapsed() % config().cycleDays; }
    /// Seconds until the sale closes, or while it is closed, until it opens again.
    int64_t GetRemainingTime() const;
    /// Seconds until the next one opens, whether this one is still open or not.
    int64_t TimeToNextSale() const { return TimeToDay(config().cycleDays); }

    std::vector<SpecialSaleRewardConfig> GetRemainingRewards() const;
    bool HasRemainingRewards() const { return GetCurrentReward(); }
    const SpecialSaleRewardConfig* GetCurrentReward() const;  // null when all are taken
    int GetCurrentClaimIndex() const { return IsNewCycle() ? 0 : Model().currentClaimIndex; }
    bool CanClaimCurrent() { return IsActivityOpen() && HasRemainingRewards(); }

    /// Grants the next offer if it is free.
    bool ClaimFreeReward();
    /// Buys the next offer if it costs something. What fails in the store is told by the store.
    void ClaimPaidReward(std::function<void()> onSuccess, std::function<void()> onFailed = {});
    void Save();

    void Init() override;

    // --- the game itself calls none of these ---
    /// The chain begins anew; the second forgets the calendar too.
    void ResetProgress();
    void ResetAll();

private:
    SpecialSaleModel& Model() const;
    TimeSpan Cycle(int number) const;         // by the stored start of the calendar
    int Elapsed() const;                      // whole days since the calendar began
    int64_t TimeToDay(int dayOfCycle) const;  // in seconds; 0 before the calendar has begun
    bool IsNewCycle() const;
    void CheckCalendar();
    void CheckAndResetCycle();
    void Sell(const SpecialSaleRewardConfig& step);
    std::vector<Reward> Grant(const SpecialSaleRewardConfig& step);

    engine::Ref<SpecialSaleConfig> config_;
};
