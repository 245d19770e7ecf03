#pragma once
#include <array>

#include "engine/render/Sprite.h"

/// The border of a nine-sliced sprite, for graphics that lay it around other shapes than rectangles. Corners go round
/// from the lower left one, and edge i leads from corner i to the next.
struct SpriteBorder {
    explicit SpriteBorder(const engine::Sprite& sprite);

    /// Where it lies in its texture.
    static engine::Rect GetUVs(const engine::Sprite& sprite) { return {sprite.uvMin, sprite.uvMax - sprite.uvMin}; }

    static constexpr int Next(int corner) { return (corner + 1) % 4; }
    static std::array<engine::Vec2, 4> Corners(engine::Vec2 low, engine::Vec2 high) {
        return {low, {high.x, low.y}, high, {low.x, high.y}};
    }

    /// The place in the texture where the outer rim of an edge lies beside one of its inner corners.
    engine::Vec2 Rim(int edge, int corner) const {
        return edge % 2 == 0 ? engine::Vec2(inner[corner].x, outer[corner].y)
                             : engine::Vec2(outer[corner].x, inner[corner].y);
    }

    std::array<engine::Vec2, 4> inner, outer;  // the corners in the texture
    std::array<float, 4> thickness, length;    // of the edges, in the sprite's pixels; lengths without the corners
};
