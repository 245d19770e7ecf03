#pragma once
#include "engine/core/Event.h"
#include "game/events/common/EventAiConfig.h"
#include "game/framework/event/GameEvents.h"
#include "game/persistence/economy/Reward.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/shared/singleton/Singleton.h"
#include "game/shared/timing/TimeSpan.h"

/// The rules of the event, "config/PolarSurvivalConfig.json".
struct PolarSurvivalConfig : engine::Asset {
    FIELDS(PolarSurvivalConfig, engine::Record, unlockLevelList, needPassedLevelCount, eventDuration, totalCoinAmount,
           maxPlayerCount, eventAiConfig)
    std::vector<int> unlockLevelList = UnlockLevels::Table().polarSurvival;
    int needPassedLevelCount = 0;  // levels to win
    int eventDuration = 0;         // hours, both to start a round and to win it
    int totalCoinAmount = 0;       // shared by those who are left
    int maxPlayerCount = 0;
    engine::Ref<EventAiConfig> eventAiConfig;

    int GetNextUnlockLevel(int level) const;
    std::vector<std::string> GetRandomAiAvatarPaths(int count) const { return eventAiConfig->GetAvatarPaths(count); }
};

/// How a round stands.
struct PolarSurvivalEventInfo {
    int64_t endTime = 0;
    int playerCount = 0, totalPlayerCount = 0;
    int passedLevelCount = 0, totalPassedLevelCount = 0;
};

/// Cars flee over breaking ice floes: each won level is a floe and costs others their place, one lost level ends it.
class PolarSurvivalManager : public BehaviourSingleton<PolarSurvivalManager> {
public:
    enum class EventState { Ready, Ongoing, Win, Failed, End };

    engine::Event<> OnNeedRefreshUI;

    PolarSurvivalConfig& config();
    bool IsOpening();  // a round runs
    bool IsReady();    // one could start
    bool IsCompleted() { return Model().curEventState == Saved::End; }
    bool IsFailed() { return Model().curEventState == Saved::Failed; }
    EventState CurEventState();
    int64_t EndEventTime();
    int64_t EndUnlockTime();
    int NextUnlockLevel();
    int passedLevelCount();
    PolarSurvivalEventInfo CurEventInfo();
    std::vector<std::string> GetAiPlayerAvatars() { return config().GetRandomAiAvatarPaths(17); }
    std::string GetRandomPlayerAvatar() { return config().GetRandomAiAvatarPaths(1).front(); }

    void StartEvent();
    /// Pays the player's share and ends the round.
    std::vector<Reward> ClaimReward();
    /// The failure was shown: the round is over.
    void PlayFailedAnim();
    void EndReset();
    void Save();

    /// At login.
    void Init();

private:
    using Saved = PolarSurvivalModel::EventState;

    PolarSurvivalModel& Model();
    TimeSpan Round();
    TimeSpan ReadyWindow();
    void ListenToGarage();
    void OnSuccess(Match3GameSuccessEvent&);
    void OnFailed(Match3GameFailedEvent&);
    void OnReturnToMain();
    void OnFailedReturnToMain() { QueueFailure(); }
    void QueueStep();
    void QueueGuide();
    void QueueFailure();
    void ShowFailure();
    engine::Routine ShowFailureAtHome();
    engine::Routine PayAtHome();

    std::optional<int> failedAt_;  // the floe; levels won after that count for nothing
    engine::Ref<engine::RunningRoutine> awaitingHome_;
};
