#pragma once
#include "game/events/racing/RacingTimeGameConfig.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"
#include "game/shared/timing/TimeSpan.h"

/// A race against four computer racers. Each level that the player wins is a step; they step by chance as time goes by.
class RacingTimeGameManager : public BehaviourSingleton<RacingTimeGameManager> {
public:
    RacingTimeGameConfig& config();

    bool IsOpening();  // a race runs
    bool IsReady();    // one could start
    int64_t EndEventTime();
    int NextUnlockLevel();
    int MaxStep() { return config().passLevelCount; }
    int StartLevel() { return Model().curStartLevel; }
    int PlayerCurStep();
    AiPlayerData PlayerData();
    /// All racers, the player first, each with its present place.
    std::vector<AiPlayerData> AiPlayerDataList();

    // The reward ids of the places; drawn when there are none yet.
    std::vector<int> FirstPlaceReward() { return PlaceReward(1); }
    std::vector<int> SecondPlaceReward() { return PlaceReward(2); }
    std::vector<int> ThirdPlaceReward() { return PlaceReward(3); }
    bool IsClaimedReward() { return Model().isClaimedReward; }
    void SetIsClaimedReward(bool isClaimed) { Model().isClaimedReward = isClaimed; }
    /// What was won is not lost with the race's hour: it waits until the next race begins.
    bool IsPrizeWaiting();

    /// Draws a new field and answers its computer racers.
    std::vector<AiPlayerData> GeneratorAi();
    void StartEvent(int level);
    void RefreshAiState();
    static bool CanForward(float percent) { return engine::Random::Effects().Chance(percent); }
    /// Grants the player's prize and answers its reward ids.
    std::vector<int> ClaimReward();

    /// At login.
    void Init();

    // --- the game itself calls none of these ---
    bool IsWinner();  // as long as the race runs; its prize waits longer, see IsPrizeWaiting

private:
    LimitTimeGameModel& Model();
    TimeSpan Run();
    std::vector<int> PlaceReward(int place);
    int PlayerPlace();  // among those that win a prize; 0 for none
    void OnGameSuccess(Match3GameSuccessEvent&) { RefreshAiState(); }
    /// They come as soon as a level is won, whose show may last longer than the race.
    void OnKeys(BattlePassGetKeyEventArgs&) { RefreshAiState(); }
    void OnSuccess(Match3GameSuccessEvent&);
};
