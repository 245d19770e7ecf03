#pragma once
#include "game/match3_classic/game/Match3Game.h"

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

/// Chooses the move that a board suggests, in the way that its level asks for.
class HintSelection {
public:
    explicit HintSelection(Match3Game& game) : game_(game), board_(*game.board) {}
    PotentialMatch Choose();

    // --- parts of the choice ---
    using Matches = std::vector<PotentialMatch>;
    /// Combines, activations and swaps, in this order; or the best powerup move alone, and the swaps.
    Matches FillPotentialMatchesWithScore(bool addPowerupCombines, bool addPowerupActivations, bool onlyBestPowerups);
    /// The first one that no later one beats.
    PotentialMatch GetBestPotentialMatch(const Matches& list) const;
    PotentialMatch GetBestPotentialMatchAction() {
        return GetBestPotentialMatch(FillPotentialMatchesWithScore(true, true, false));
    }
    bool IsBetter(const PotentialMatch& a, const PotentialMatch& b) const;  // b is
    /// A plain match that helps a goal, before anything stronger.
    PotentialMatch GetMatchingPotentialMatchAction();
    const PowerupCombines::PowerupCombine* SelectPowerupCombine();
    const PowerupActivations::PowerupActivation* SelectPowerupActivation();
    const PotentialMatches::CompoundSlotsSet* SelectPotentialMatch();

private:
    using Weigh = void (*)(ActionScore& kept, const ActionScore& next);
    PotentialMatch Scored(const PotentialMatches::CompoundSlotsSet& match, Weigh weigh);
    PotentialMatch Scored(const PowerupCombines::PowerupCombine& combine) {
        return {.actionScore = combine.GetActionScore(game_, game_.goals), .powerupCombine = &combine};
    }
    PotentialMatch Scored(const PowerupActivations::PowerupActivation& activation) {
        return {.actionScore = activation.GetActionScore(game_, game_.goals), .powerupActivation = &activation};
    }
    Match3Game& game_;
    Match3Board& board_;
};

}  // namespace QzMatch3
