#pragma once
#include "engine/core/Event.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// The rules of the event, "config/PolarSurvivalConfig.json".
struct PolarSurvivalConfig : engine::Asset {
    FIELDS(PolarSurvivalConfig, engine::Record, unlockLevelList, needPassedLevelCount, eventDuration, totalCoinAmount,
           maxPlayerCount)
    std::vector<int> unlockLevelList;  // passed stages that open a round
    int needPassedLevelCount = 5;      // levels to win
    int eventDuration = 24;            // hours, both to start a round and to win it
    int totalCoinAmount = 5000;        // shared by those who are left
    int maxPlayerCount = 100;

    int GetNextUnlockLevel(int level) const;  // 999 when there is none
};

/// Cars flee over breaking ice floes: each won level is a floe and costs others their place, one lost level ends it.
class PolarSurvivalManager : public BehaviourSingleton<PolarSurvivalManager> {
public:
    enum class EventState { Ready, Ongoing, Win, Failed, End };

    engine::Event<> OnNeedRefreshUI;

    PolarSurvivalConfig& config();
    bool IsOpening();  // a round runs
    bool IsReady();    // one could start
    EventState CurEventState();
    int64_t EndEventTime();
    int64_t EndUnlockTime();
    int NextUnlockLevel();
    int passedLevelCount();
    int playerCount();

    void StartEvent();
    static void StartGuide();
    /// Pays the player's share and ends the round.
    std::vector<Reward> ClaimReward();
    /// The failure was shown: the round is over.
    void PlayFailedAnim();

    void Awake() override;

private:
    PolarSurvivalModel& Model();
    void OnSuccess(Match3GameSuccessEvent&);
    void OnFailed(Match3GameFailedEvent&);
    void EndReset();
};
