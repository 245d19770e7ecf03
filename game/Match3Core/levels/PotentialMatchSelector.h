#pragma once
#include "game/Match3Core/levels/PotentialMatches.h"
#include "game/Match3Core/levels/PowerUpActivations.h"
#include "game/Match3Core/levels/PowerUpCombines.h"

namespace Match3Core {

/// One good move, and the pulse that shows it to the player.
struct RemoveCheckInfo {
    ElementType type = ElementType::None;  // the special piece that a match makes; None for a hint
    Board* board = nullptr;
    std::vector<engine::Ref<Element>> list;       // the pieces that take part
    engine::Ref<Element> owner;                   // the one to move or to set off
    std::vector<engine::Ref<Element>> otherList;  // with which it changes places; empty for a tap
    int totalWeight = 0;

    explicit operator bool() const { return bool(owner); }
    /// The pieces pulse, and the owner leans where it should go, until StopTip. Nothing while nobody looks.
    void Tip() const;
    static void StopTip();

    // --- the game itself calls none of these ---
    /// Makes the move as a player would (the automatic one is AIPlayer), if the level has one left and the pieces are
    /// still there.
    void AutoMatch() const;
};

/// Chooses the move to show to a player who has not moved for a while.
class PotentialMatchSelector : public engine::Managed {
public:
    RemoveCheckInfo GetTargetMatchList(Board& board);
    /// Finds the hints of a level, which it must outlive.
    void Attend(class Match3Logic& logic);

    /// One of three kinds of moves with its score.
    struct PotentialMatch {
        ActionScore actionScore;
        const PowerUpCombine* powerupCombine = nullptr;
        const PowerUpActivation* powerupActivation = nullptr;
        const CompoundSlotsSet* potentialMatch = nullptr;
        ActionScore powerupCreatedScore;  // of the special piece that a swap makes

        bool isActive() const { return powerupCombine || powerupActivation || potentialMatch; }
        int ScoreWithPowerupScore(int currentScoreFactor, int goalsFactor) const {
            return currentScoreFactor * actionScore.GoalsAndObstaclesScore(goalsFactor) +
                   powerupCreatedScore.GoalsAndObstaclesScore(goalsFactor);
        }
    };

    /// Whether `b` is better than `a`.
    static bool IsBetter(const ActionScore& a, const ActionScore& b);
    static bool IsBetter(const PotentialMatch& a, const PotentialMatch& b);
    /// What it answers holds until the next search.
    PotentialMatch FindBestMatch(Board& board);

private:
    const PowerUpCombine* SelectPowerUpCombine();
    const PowerUpActivation* SelectPowerUpActivation(Board& board) const;
    const CompoundSlotsSet* SelectPotentialMatch(Board& board);

    PotentialMatches potentialMatches;
    PowerUpActivations powerUpActivations;
    PowerUpCombines powerUpCombines;
    std::vector<PotentialMatch> potentialMatchesList;  // the best of each kind
};

}  // namespace Match3Core
