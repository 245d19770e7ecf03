#pragma once
#include "game/match3_classic/model/PotentialMatches.h"
#include "game/match3_classic/model/PowerupMoves.h"

namespace QzMatch3 {

/// A move that may be shown to the player. It is good in the step in which it was chosen.
struct PotentialMatch {
    ActionScore actionScore;
    const PowerupCombines::PowerupCombine* powerupCombine = nullptr;
    const PowerupActivations::PowerupActivation* powerupActivation = nullptr;
    const PotentialMatches::CompoundSlotsSet* potentialMatch = nullptr;
    ActionScore powerupCreatedScore;  // of what the powerup that it makes can do

    bool isActive() const { return powerupCombine || powerupActivation || potentialMatch; }
    int ScoreWithPowerupScore(int currentScoreFactor, int goalsFactor) const {
        return powerupCreatedScore.GoalsAndObstaclesScore(goalsFactor) +
               currentScoreFactor * actionScore.GoalsAndObstaclesScore(goalsFactor);
    }
};

}  // namespace QzMatch3
