#pragma once
#include "engine/core/Assets.h"
#include "engine/core/Fields.h"

namespace Match3Core {

/// What a won level pays. Designers tune it in config/GameWinConfig.json.
class GameWinConfig : public engine::Asset {
    FIELDS(GameWinConfig, engine::Record, baseCoins, baseStars, hardCoinsFactor, hardStarsFactor, veryHardCoinsFactor,
           veryHardStarsFactor, collectCoinWeight)
public:
    int baseCoins = 50, baseStars = 100;
    int hardCoinsFactor = 10, hardStarsFactor = 20;          // for each step of difficulty: of level 1 ...
    int veryHardCoinsFactor = 15, veryHardStarsFactor = 30;  // ... and above it
    int collectCoinWeight = 1;

    struct LevelResult {
        int collectCoins = 0;  // on the board
        int difficulty = 0;
        bool hasTimedDoubleReward = false;
        bool adDouble = false;  // for a video
    };
    int RewardCoins = 0, RewardStars = 0, RewardMultiplier = 1;

    static GameWinConfig* Instance();
    virtual void Calculate(LevelResult args);
    /// Pays what was calculated last into the wallet.
    virtual void ApplyRewards();

protected:
    void Calculate(LevelResult args, int steps);  // of difficulty that are paid for
};

namespace Runtime {
/// The formula of levels that feed the bank: difficulty is paid for once, however great. config/gameconfig/ has it.
class GameWinConfig : public Match3Core::GameWinConfig {
    FIELDS(GameWinConfig, Match3Core::GameWinConfig)

public:
    static GameWinConfig* Instance();

    void Calculate(LevelResult args) override;
    void ApplyRewards() override;
};
}  // namespace Runtime

}  // namespace Match3Core
