#pragma once
#include <vector>

#include "engine/core/Enum.h"
#include "game/Match3Core/levels/ActionScore.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

ENUM(CombineType, int, Unknown, DoubleFlyBomb, DoubleRocket, DoubleAreaBomb, DoubleColorBomb, ColorBombColor,
     ColorBombFlyBomb, DiscoBallRocket, DiscoBallBomb, RocketSeekingMissle, RocketBomb, BombSeekingMissle)

/// Swapping two neighbours that go off together.
struct PowerUpCombine {
    Cell* powerupSlot = nullptr;
    Cell* exchangeSlot = nullptr;

    int Count(ElementType type) const;  // of its two pieces
    int CountStandard() const;
    CombineType combineType() const;
    ActionScore GetActionScore(Board& board) const;
};

/// Lists the special pieces that stand side by side, in both orders, since an effect starts from the first of them.
class PowerUpCombines {
public:
    void Fill(Board& board);
    /// Those of a type; the answer holds until the next question.
    const std::vector<PowerUpCombine>& FilterCombines(CombineType type);

    std::vector<PowerUpCombine> combines;

private:
    std::vector<PowerUpCombine> filteredCombines;
};

}  // namespace Match3Core
