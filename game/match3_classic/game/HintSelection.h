#pragma once
#include "game/match3_classic/game/PotentialMatch.h"
#include "game/match3_classic/model/PotentialMatches.h"
#include "game/match3_classic/model/PowerupMoves.h"

namespace QzMatch3 {

class Match3Game;

/// Which of the moves that a board offers now it suggests. What it answers points into the board's lists.
class HintSelection {
public:
    explicit HintSelection(Match3Game& game) : game(game) {}

    using Candidates = std::vector<PotentialMatch>;
    PotentialMatch ChooseHint();  // in the way that the level asks for
    /// Combines, activations and swaps, in this order; or the best powerup move alone, and the swaps.
    Candidates FillPotentialMatchesWithScore(bool addPowerupCombines, bool addPowerupActivations,
                                             bool onlyBestPowerups);
    PotentialMatch GetBestPotentialMatch(const Candidates& list) const;  // the first one that no later one beats
    PotentialMatch GetBestPotentialMatchAction();
    PotentialMatch GetMatchingPotentialMatchAction();  // a plain match that helps a goal, before anything stronger
    bool IsBetter(const PotentialMatch& a, const PotentialMatch& b) const;  // b is
    static bool IsBetter(const ActionScore& a, const ActionScore& b) { return b > a; }
    const PowerupCombines::PowerupCombine* SelectPowerupCombine();
    const PowerupActivations::PowerupActivation* SelectPowerupActivation();
    const PotentialMatches::CompoundSlotsSet* SelectPotentialMatch();

private:
    Match3Game& game;
};

}  // namespace QzMatch3
