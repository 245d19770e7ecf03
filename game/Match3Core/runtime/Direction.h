#pragma once
#include <array>
#include <string>

#include "engine/core/Enum.h"
#include "engine/math/Math.h"

namespace Match3Core {

/// A place on a board or a step over it: x counts columns to the right, y rows upward.
struct IntVector2 {
    int x = 0, y = 0;

    constexpr IntVector2 orthogonal() const { return {y, x}; }
    constexpr IntVector2 operator+(IntVector2 o) const { return {x + o.x, y + o.y}; }
    constexpr IntVector2 operator-(IntVector2 o) const { return {x - o.x, y - o.y}; }
    constexpr IntVector2 operator-() const { return {-x, -y}; }
    constexpr IntVector2 operator*(int by) const { return {x * by, y * by}; }
    friend constexpr IntVector2 operator*(int by, IntVector2 v) { return v * by; }
    constexpr bool operator==(const IntVector2&) const = default;
    engine::Vec3 ToVector3() const { return {x, y, 0}; }
    std::string ToString() const { return "(" + std::to_string(x) + "," + std::to_string(y) + ")"; }

    static const IntVector2 zero, up, down, left, right;
    static const std::array<IntVector2, 4> upDownLeftRight;
    static const std::array<IntVector2, 2> upDown, leftRight;
};
inline constexpr IntVector2 IntVector2::zero{0, 0}, IntVector2::up{0, 1}, IntVector2::down{0, -1}, IntVector2::left{-1, 0},
    IntVector2::right{1, 0};
inline constexpr std::array<IntVector2, 4> IntVector2::upDownLeftRight{up, down, left, right};
inline constexpr std::array<IntVector2, 2> IntVector2::upDown{up, down}, IntVector2::leftRight{left, right};

ENUM(Direction, int, Left, Right, Up, Down, LeftDown, LeftUp, RightDown, RightUp, Mix)

/// The step to the neighbour in that direction.
constexpr IntVector2 StepOf(Direction direction) {
    constexpr IntVector2 steps[] = {{-1, 0}, {1, 0}, {0, 1}, {0, -1}, {-1, -1}, {-1, 1}, {1, -1}, {1, 1}, {0, 0}};
    return steps[int(direction)];
}
inline engine::Vec3 ToVector3(Direction direction) { return StepOf(direction).ToVector3(); }

constexpr Direction GetOppositeDirection(Direction direction) {
    constexpr Direction opposites[] = {Direction::Right, Direction::Left, Direction::Down, Direction::Up, Direction::RightUp,
                                       Direction::RightDown, Direction::LeftUp, Direction::LeftDown, Direction::Mix};
    return opposites[int(direction)];
}

/// `target` as a piece sees it that falls along `path`, in directions of the board: with a path that leads down they
/// are the same, with one that leads left the way "down" is left.
Direction TranslateDirection(Direction path, Direction target);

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
