/*
 * Does whole-number arithmetic on board places and steps, with operators that return new values
 * and constants for the four unit steps. Adding a step to a place gives a neighbour, and scaling
 * the step first reaches further: (2,3) + up * 2 is (2,5).
 */
#pragma once
#include <array>
#include <string>

#include "engine/core/Fields.h"

/// A place on a board or a step over it: x counts columns to the right, y rows upward.
struct IntVector2 {
    FIELDS(IntVector2, engine::Record, x, y)
    int x = 0, y = 0;

    // Swaps the axes, which is a mirroring and no quarter turn: up becomes right, and right
    // becomes up. The result is perpendicular only for steps along one axis; (1,1) stays as it is.
    constexpr IntVector2 orthogonal() const { return {y, x}; }
    constexpr IntVector2 operator+(IntVector2 o) const { return {x + o.x, y + o.y}; }
    constexpr IntVector2 operator-(IntVector2 o) const { return {x - o.x, y - o.y}; }
    constexpr IntVector2 operator-() const { return {-x, -y}; }
    constexpr IntVector2 operator*(int by) const { return {x * by, y * by}; }
    friend constexpr IntVector2 operator*(int by, IntVector2 v) { return v * by; }
    constexpr bool operator==(const IntVector2&) const = default;
    engine::Vec2 ToVector2() const { return {x, y}; }
    engine::Vec3 ToVector3() const { return {x, y, 0}; }
    std::string ToString() const { return "(" + std::to_string(x) + "," + std::to_string(y) + ")"; }

    static const IntVector2 zero, up, down, left, right;
    static const std::array<IntVector2, 4> upDownLeftRight;
    static const std::array<IntVector2, 2> upDown, leftRight;
};
// Defined below the struct because constants of its own type need the complete type.
inline constexpr IntVector2 IntVector2::zero{0, 0}, IntVector2::up{0, 1}, IntVector2::down{0, -1},
    IntVector2::left{-1, 0}, IntVector2::right{1, 0};
// Has to follow the single steps, whose values it copies at compile time.
inline constexpr std::array<IntVector2, 4> IntVector2::upDownLeftRight{up, down, left, right};
inline constexpr std::array<IntVector2, 2> IntVector2::upDown{up, down}, IntVector2::leftRight{left, right};
