#pragma once
#include <optional>

#include "game/framework/event/GameEvents.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// The rules of the race, "config/RacingTimeGameConfig.json".
struct RacingTimeGameConfig : engine::Asset {
    /// How strong a computer racer is.
    struct AiDifficultData {
        FIELDS(AiDifficultData, engine::Record, id, generatorWeight, forwardTimeInterval, forwardProbability,
               startLevel, endLevel)
        int id = 0;
        int generatorWeight = 1;       // in the draw
        int forwardTimeInterval = 60;  // seconds from one chance of a step to the next
        float forwardProbability = 0.5f;
        int startLevel = 0, endLevel = 1'000'000;  // the passed stages for which it can be drawn
    };
    /// How many prizes of each pool a place wins.
    struct GeneratorRewardConfig {
        FIELDS(GeneratorRewardConfig, engine::Record, boosterCount, powerupCount)
        int boosterCount = 1, powerupCount = 1;
    };

    FIELDS(RacingTimeGameConfig, engine::Record, eventDuration, aiCount, passLevelCount, failedCondition, unlockLevels,
           aiDifficultDataList, rewardConfigs, boosterRewardList, powerupRewardList)
    int eventDuration = 60;  // minutes
    int aiCount = 4;
    int passLevelCount = 8;   // levels to win
    int failedCondition = 3;  // places that win a prize
    std::vector<int> unlockLevels;
    std::vector<AiDifficultData> aiDifficultDataList;
    std::vector<GeneratorRewardConfig> rewardConfigs;
    std::vector<int> boosterRewardList, powerupRewardList;  // reward ids

    /// The passed stages at which the next race opens after one that started at `level`; 999 when there is none.
    int GetNextUnlockLevel(int level) const;
    int GeneratorAiDifficult(int level) const;
    std::vector<int> GetRewardsIdByRank(int ranking) const;
};

/// A racer as panels show it.
struct AiPlayerData {
    int id = 0;  // 0 is the player
    std::string name, avatarPath;
    int curForwardStep = 0;
    int curRanking = 0;  // from 1
};

/// A race against four computer racers. Each level that the player wins is a step; they step by chance as time goes by.
class RacingTimeGameManager : public BehaviourSingleton<RacingTimeGameManager> {
public:
    RacingTimeGameConfig& config();

    bool IsOpening();  // a race runs
    bool IsReady();    // one could start
    int64_t EndEventTime();
    int NextUnlockLevel();
    int StartLevel();
    int PlayerCurStep();
    /// All racers, the player first, each with its present place.
    std::vector<AiPlayerData> AiPlayerDataList();
    /// The prizes of a place from 1 to 3.
    std::vector<int> PlaceReward(int place);
    bool IsWinner();
    bool IsClaimedReward();

    /// Draws a new field and answers the pictures of the computer racers.
    std::vector<std::string> GeneratorAi();
    void StartEvent(int level);
    void RefreshAiState();
    static void StartGuide();
    /// Grants the player's prize and answers its reward ids.
    std::vector<int> ClaimReward();

    void Awake() override;

private:
    LimitTimeGameModel& Model();
    void OnSuccess(Match3GameSuccessEvent&);
    int PlaceOf(int id);  // among those that win a prize; 0 for none
};
