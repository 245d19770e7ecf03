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

private:
    struct PotentialMove {
        ActionScore moveScore;
        const CompoundSlotsSet* swapMatch = nullptr;
        const PowerUpActivation* powerUpActivation = nullptr;
        const PowerUpCombine* powerUpCombine = nullptr;
        ActionScore powerupScore;  // what the special piece that it makes could do later
    };
    ActionScore ScoreOfPowerup(Board& board, const CompoundSlotsSet& match);
    static void Play(Board& board, const PotentialMove& move);

    std::vector<PotentialMove> potentialMoves;
    PotentialMatches potentialMatches;
    PowerUpActivations powerUpActivations;
    PowerUpCombines powerUpCombines;
    engine::Random random_;
};

}  // namespace Match3Core
