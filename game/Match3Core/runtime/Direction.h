#pragma once
#include "engine/core/Enum.h"
#include "game/shared/math/IntVector2.h"

namespace Match3Core {

ENUM(Direction, int, Left, Right, Up, Down, LeftDown, LeftUp, RightDown, RightUp, Mix)

/// The step to the neighbour in that direction; none for Mix and what lies beyond.
constexpr IntVector2 StepOf(Direction direction) {
    constexpr IntVector2 steps[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}};
    return direction < Direction::Mix ? steps[int(direction)] : IntVector2{0, 0};
}
namespace DirectionExtensions {
inline engine::Vec3 ToVector3(Direction direction) { return StepOf(direction).ToVector3(); }
}  // namespace DirectionExtensions

/// The step to a neighbour as a piece sees it that falls along `path`: "down" is onward, whichever way that is.
constexpr IntVector2 StepAlong(Direction path, Direction seen) {
    const IntVector2 down = StepOf(path), right{-down.y, down.x}, step = StepOf(seen);
    return right * step.x - down * step.y;
}

namespace BoardPathManager {
constexpr Direction GetOppositeDirection(Direction direction) {
    constexpr Direction opposites[] = {Direction::Right,  Direction::Left,    Direction::Down,
                                       Direction::Up,     Direction::RightUp, Direction::RightDown,
                                       Direction::LeftUp, Direction::LeftDown};
    return direction < Direction::Mix ? opposites[int(direction)] : Direction::Mix;
}
// --- the game itself calls none of these ---
/// What a direction of the board is called by a piece that falls along `pathDir`: StepAlong the other way round.
Direction TranslateDirection(Direction pathDir, Direction targetDir);
}  // namespace BoardPathManager

/// How a marker that points down is turned, in degrees, to point in that direction.
constexpr float TurnOf(Direction direction) {
    switch (direction) {
        case Direction::Left: return -90;
        case Direction::Right: return 90;
        case Direction::Up: return 180;
        default: return 0;
    }
}

}  // namespace Match3Core
