#pragma once
#include "engine/render/Camera.h"
#include "game/events/common/SceneSingle.h"
#include "game/events/monopoly/MonopolyMapData.h"
#include "game/framework/event/EventManager.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/timing/TimeSpan.h"

class MonopolyMap;
class MonopolyPanel;
class MonopolyPlayer;

struct MonopolyOnClickSpinEvent : EventArgs<MonopolyOnClickSpinEvent> {};

/// Dice with one to five eyes.
struct MonopolyDice {
    int diceCount = 1;
    int Roll() const;
};

/// A tour through the town: won levels are throws of the die, each new place opens a gift, and later visits pay coins.
/// It is there with its scene; what is static holds also without.
class MonopolyManager : public SceneSingle<MonopolyManager> {
    FIELDS(MonopolyManager, engine::Component, monopolyPanel, player, map, monopolyMapData, orthographicCamera, town)
public:
    engine::Ref<MonopolyPanel> monopolyPanel;
    engine::Ref<MonopolyPlayer> player;
    engine::Ref<MonopolyMap> map;
    engine::Ref<MonopolyMapData> monopolyMapData;
    engine::Ref<engine::Camera> orthographicCamera;
    engine::Ref<engine::Object> town;  // all that the camera sees below the panel
    MonopolyDice dice;

    // --- the record ---
    static ::MonopolyModel& MonopolyModel();
    static void SaveModel();
    static int TotalStep() { return MonopolyModel().curStep; }
    static void SetTotalStep(int steps);
    static int SpinCount() { return MonopolyModel().curSpinCount; }
    static void OnGameSuccess();

    // --- when ---
    static bool IsUnlock();
    static int64_t EndUnlockTime();
    /// Opens the tour for three days from now.
    static void Unlock();
    /// Opens it if it never was, or a week after it last did.
    static void CheckUnlock();

    // --- places ---
    int GetCurrentMapGridLevel(int gridId);  // how often it was visited; -1 on a map without a record
    void SetCurrentMapGridLevel(int gridId, int level);
    void GridLevelUp(int gridId, int level);
    bool IsUnlockReward(int gridId) { return GetCurrentMapGridLevel(gridId) > 0; }
    bool IsClaimReward(int gridId);
    /// Grants the coins of a visit or the place's one gift, and shows them when the car stands.
    void ClaimReward(int gridId, bool isRepeatedReward);

    void Spin();
    void FinishAnimation();
    void LevelUpCompleted(int gridId);

    // --- for developers ---
    static void AddSpinCount();
    static void ClearModel();

    void Begin() override;

private:
    static TimeSpan OpenDays();
    ::MonopolyModel::MonopolyMapModel* Visits();
    int32_t* LevelOf(int gridId);
    void FitCamera();
    engine::Routine Turn(Pooled<MonopolyOnClickSpinEvent> click);
    static engine::Routine ShowOnArrival(engine::Ref<MonopolyManager> tour, std::vector<Reward> rewards);

    bool isDriving_ = false;
};
