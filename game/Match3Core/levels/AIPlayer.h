#pragma once
#include "engine/core/Random.h"
#include "game/Match3Core/levels/PotentialMatches.h"
#include "game/Match3Core/levels/PowerUpActivations.h"
#include "game/Match3Core/levels/PowerUpCombines.h"

namespace Match3Core {

/// Plays a level by itself, for tests and for tuning: of all moves it makes the one that does most for the goals.
class AIPlayer : public engine::Managed {
public:
    /// Its own chances, so that it does not use up those of the game.
    explicit AIPlayer(uint64_t seed = 1) : random_(seed) {}

    /// Chooses a move and makes it like a player's touch would. False when there is none.
    bool FindBestMove(Board& board);
    /// Plays a level that somebody watches, whenever TestConfig says so.
    void Attend(class Match3Logic& logic);

    /// The direction of a swap from a cell to the neighbour so far away.
    static Direction GetDirection(IntVector2 delta);

    bool isAIDebug = false;  // every choice lists all moves with their scores in the log
    int lastMoveCount = 0;   // moves that it has made

private:
    struct PotentialMove {
        ActionScore moveScore;
        const CompoundSlotsSet* swapMatch = nullptr;
        const PowerUpActivation* powerUpActivation = nullptr;
        const PowerUpCombine* powerUpCombine = nullptr;
        ActionScore powerupScore;  // what the special piece that it makes could do later
    };
    ActionScore ScoreOfPowerup(Board& board, const CompoundSlotsSet& match);
    static std::pair<const Cell*, const Cell*> CellsOf(Board& board, const PotentialMove& move);  // no second for a tap
    static bool Play(Board& board, const PotentialMove& move);
    void ListMoves(Board& board) const;

    std::vector<PotentialMove> potentialMoves;
    PotentialMatches potentialMatches;
    PowerUpActivations powerUpActivations;
    PowerUpCombines powerUpCombines;
    engine::Random random_;
};

}  // namespace Match3Core
