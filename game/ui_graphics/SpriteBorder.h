#pragma once
#include <array>

#include "engine/render/Sprite.h"

/// The border of a nine-sliced sprite, for graphics that lay it around other shapes than rectangles. Corners go round
/// from the lower left one, and edge i leads from corner i to the next.
struct SpriteBorder {
    explicit SpriteBorder(const engine::Sprite& sprite);

    static constexpr int Next(int corner) { return (corner + 1) % 4; }
    static constexpr int Previous(int corner) { return (corner + 3) % 4; }

    /// The place in the texture where the outer rim of an edge lies beside one of its inner corners.
    engine::Vec2 Rim(int edge, int corner) const {
        return edge % 2 == 0 ? engine::Vec2(inner[corner].x, outer[corner].y)
                             : engine::Vec2(outer[corner].x, inner[corner].y);
    }

    std::array<engine::Vec2, 4> inner, outer;  // the corners in the texture
    std::array<float, 4> thickness, length;    // of the edges, in the sprite's pixels; lengths without the corners
};
