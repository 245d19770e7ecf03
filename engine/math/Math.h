#pragma once
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

namespace engine {

using Vec2 = glm::vec2;
using Vec3 = glm::vec3;
using Vec4 = glm::vec4;
using Mat4 = glm::mat4;
using Quat = glm::quat;

/// Red, green, blue and alpha from 0 to 1, not multiplied by alpha.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    constexpr bool operator==(const Color&) const = default;
};
constexpr Color operator*(Color x, Color y) { return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a}; }
constexpr Color Lerp(Color x, Color y, float t) {
    return {x.r + (y.r - x.r) * t, x.g + (y.g - x.g) * t, x.b + (y.b - x.b) * t, x.a + (y.a - x.a) * t};
}

/// An axis-aligned rectangle: its lower left corner and its size; y points up.
struct Rect {
    Vec2 position{0, 0};
    Vec2 size{0, 0};

    Vec2 Min() const { return position; }
    Vec2 Max() const { return position + size; }
    Vec2 Center() const { return position + size * 0.5f; }
    bool Contains(Vec2 p) const {
        return p.x >= position.x && p.y >= position.y && p.x < position.x + size.x && p.y < position.y + size.y;
    }
};

}  // namespace engine
