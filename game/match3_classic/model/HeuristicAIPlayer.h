#pragma once
#include <optional>
#include <variant>

#include "game/match3_classic/model/PotentialMatches.h"
#include "game/match3_classic/model/PowerupMoves.h"

namespace QzMatch3 {

/// Plays a board by itself: it makes the move that helps the goals most, looking one move ahead.
class HeuristicAIPlayer {
public:
    struct PotentialMove {
        ActionScore moveScore;
        ActionScore powerupScore;  // of the powerup that the move makes
        std::variant<const PotentialMatches::CompoundSlotsSet*, const PowerupActivations::PowerupActivation*,
                     const PowerupCombines::PowerupCombine*>
            action;
    };

    void Init(Match3Game& game) {
        game_ = &game;
        lastMoveCount = 0;
    }
    void FindBestMove();
    int lastMoveCount = 0;

private:
    void Perform(const PotentialMove& move);
    std::vector<std::string> Report() const;  // a line for each move

    Match3Game* game_ = nullptr;
    std::vector<PotentialMove> potentialMoves_;
};

}  // namespace QzMatch3
