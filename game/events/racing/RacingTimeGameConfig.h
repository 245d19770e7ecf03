#pragma once
#include <optional>

#include "game/events/common/EventAiConfig.h"

/// A racer as panels show it.
struct AiPlayerData {
    int id = 0;  // 0 is the player
    std::string name, avatarPath;
    int curForwardStep = 0;
    int diffcultId = 0;
    int curRanking = 0;  // from 1
};

/// The rules of the race, "config/RacingTimeGameConfig.json".
struct RacingTimeGameConfig : engine::Asset {
    struct UnlockData {
        FIELDS(UnlockData, engine::Record, id, unlockLevel)
        int id = 0, unlockLevel = 0;
    };
    /// How strong a computer racer is.
    struct AiDifficultData {
        FIELDS(AiDifficultData, engine::Record, id, generatorWeight, forwardTimeInterval, forwardProbability,
               startLevel, endLevel)
        int id = 0;
        int generatorWeight = 0;      // in the draw
        int forwardTimeInterval = 0;  // seconds from one chance of a step to the next
        float forwardProbability = 0;
        int startLevel = 0, endLevel = 0;  // the passed stages for which it can be drawn
    };
    /// How many prizes of each pool a place wins.
    struct GeneratorRewardConfig {
        FIELDS(GeneratorRewardConfig, engine::Record, boosterCount, powerupCount)
        int boosterCount = 0, powerupCount = 0;
    };

    FIELDS(RacingTimeGameConfig, engine::Record, eventDuration, aiCount, passLevelCount, failedCondition,
           unlockDataList, aiDifficultDataList, rewardConfigs, eventAiConfig, boosterRewardList, powerupRewardList)
    int eventDuration = 0;  // minutes
    int aiCount = 0;
    int passLevelCount = 0;                              // levels to win
    int failedCondition = 0;                             // places that win a prize
    std::vector<UnlockData> unlockDataList = Unlocks();  // numbered from 1
    std::vector<AiDifficultData> aiDifficultDataList;
    std::vector<GeneratorRewardConfig> rewardConfigs;
    engine::Ref<EventAiConfig> eventAiConfig;
    std::vector<int> boosterRewardList, powerupRewardList;  // reward ids

    int EventDuration() const { return eventDuration * 60; }  // seconds

    /// The passed stages at which the next race opens after one that started at `level`.
    int GetNextUnlockLevel(int level) const;

    std::vector<AiPlayerData> GeneratorAiPlayers(int level) const;
    int GeneratorAiDifficult(int level) const;
    const AiDifficultData* GetAiDataById(int id) const;
    std::vector<std::string> GetRandomNameArray(int count) const { return eventAiConfig->GetRandomNames(count); }
    std::string GeneratorRandomAvatarPath() const { return eventAiConfig->GetAvatarPath(); }

    std::vector<int> GetRewardsIdByRank(int ranking) const;

    // --- the game itself calls none of these ---
    /// The id of the race that opens at exactly this level.
    std::optional<int> IsUnlockEvent(int level) const;
    int GetUnlockInfo(int id) const;  // its level; 0 for an unknown id

private:
    static std::vector<UnlockData> Unlocks();
};
