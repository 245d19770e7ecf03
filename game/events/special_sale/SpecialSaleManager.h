#pragma once
#include "engine/core/Fields.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// One offer of the chain: free, or for money.
struct SpecialSaleRewardConfig {
    FIELDS(SpecialSaleRewardConfig, engine::Record, rewardIds, isFree, googleId, price)
    std::vector<int> rewardIds;
    bool isFree = false;
    std::string googleId, price;
};

/// "config/SpecialSaleConfig.json".
struct SpecialSaleConfig : engine::Asset {
    FIELDS(SpecialSaleConfig, engine::Record, unlockLevel, cycleDays, activeDays, rewards)
    int unlockLevel = 10;                          // passed stages
    int cycleDays = 6;                             // from one sale's start to the next
    int activeDays = 3;                            // of which it is open
    std::vector<SpecialSaleRewardConfig> rewards;  // taken one after the other
};

/// A chain of offers that opens again and again for a few days. Each next offer waits for the one before it.
class SpecialSaleManager : public SingletonInit<SpecialSaleManager> {
public:
    const SpecialSaleConfig& config() const;

    bool IsUnlock() const;
    bool IsActivityOpen();
    /// Until the sale closes, or while it is closed, until it opens again.
    int64_t EndTime();
    std::vector<SpecialSaleRewardConfig> GetRemainingRewards();
    bool HasRemainingRewards() { return !GetRemainingRewards().empty(); }

    /// Grants the next offer if it is free.
    bool ClaimFreeReward();
    /// Buys the next offer if it costs something; `onSuccess` runs when it was granted.
    void ClaimPaidReward(std::function<void()> onSuccess, std::function<void()> onFailed = {});

    void Init() override;

private:
    SpecialSaleModel& Model() const;
    int64_t Elapsed() const;  // whole days since the calendar began
    void CheckAndResetCycle();
    void Grant(const SpecialSaleRewardConfig& step);
};
