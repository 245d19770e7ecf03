/*
 * Translates a direction of the board into what it is called by a piece falling along a given
 * path, with one table for each path but Down.
 */
#include "game/Match3Core/runtime/Direction.h"

#include <stdexcept>

namespace Match3Core {

Direction BoardPathManager::TranslateDirection(Direction pathDir, Direction targetDir) {
    using enum Direction;
    // Along Down both views agree, so the target is returned without a range check.
    if (pathDir == Down) return targetDir;
    if (pathDir < Left || pathDir > Up) throw std::out_of_range("pathDir");
    if (targetDir < Left || targetDir > Mix) throw std::out_of_range("targetDir");
    // Indexed by the enumerator's value, so the order must match Direction. On a path to the left,
    // board Left has index 0 and becomes Down, which is onward.
    constexpr Direction onLeft[] = {Down, Up, Left, Right, RightDown, LeftDown, RightUp, LeftUp, Mix};
    constexpr Direction onRight[] = {Up, Down, Right, Left, LeftUp, RightUp, LeftDown, RightDown, Mix};
    constexpr Direction onUp[] = {Right, Left, Down, Up, RightUp, RightDown, LeftUp, LeftDown, Mix};
    switch (pathDir) {
        case Left: return onLeft[int(targetDir)];
        case Right: return onRight[int(targetDir)];
        default: return onUp[int(targetDir)];
    }
}

}  // namespace Match3Core
