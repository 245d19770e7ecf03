#pragma once
#include <algorithm>
#include <vector>

#include "game/Match3Core/runtime/Direction.h"

namespace Match3Core {

/// The cells that a waiting tutorial leaves to the player; all others refuse to move (`Single<TaughtCells>()`).
/// It counts only while `Match3Logic::isGuiding`.
struct TaughtCells {
    std::vector<IntVector2> open;

    bool Allow(IntVector2 cell) const { return std::ranges::find(open, cell) != open.end(); }
};

}  // namespace Match3Core
