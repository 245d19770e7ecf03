#pragma once
#include "engine/ui/Control.h"
#include "game/persistence/savemodel/GameModel.h"
#include "game/shared/singleton/Singleton.h"

/// Somebody introduces an event before the player first takes part in it. Each introduction is shown once per player;
/// the routines end with it, or at once when the player knows it.
class DialogSystem : public Singleton<DialogSystem> {
public:
    engine::Routine CheckRacingTimeDialog() { return Once(&DialogModel::isFirstOpenRacingTime, "RacingTime"); }
    engine::Routine CheckPolarSurvivalDialog() { return Once(&DialogModel::isFirstOpenPolarSurvival, "PolarSurvival"); }
    /// Comes with the fourth car, once the garage is quiet, and ends by pointing at the way in, which it opens.
    engine::Routine CheckSeasonLevelDialog(engine::Ref<engine::Control> entryButton);

private:
    engine::Routine Once(bool DialogModel::* shown, const char* story);
};
