#pragma once
#include <array>

#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"

/// A quadrilateral of any shape, framed with the border of a nine-sliced sprite, which is repeated along the edges.
/// A pixel of the sprite is one unit long.
struct DistortedImageRenderer {
    FIELDS(DistortedImageRenderer, engine::Record, color, sprite, tl, tr, bl, br, innerColor)
    engine::Color color;  // of the frame
    engine::Ref<engine::Sprite> sprite;
    engine::Vec3 tl{0}, tr{0}, bl{0}, br{0};
    engine::Color innerColor{0, 0, 0, 0};  // of what it frames

    /// The frame lies outside of the corners and is as thick as the sprite's border.
    void FillMeshDistortCorners(engine::Mesh& toFill) const;
};
