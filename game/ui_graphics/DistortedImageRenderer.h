#pragma once
#include "engine/core/Fields.h"
#include "game/ui_graphics/SpriteBorder.h"

/// A quadrilateral of any shape, framed with the border of a nine-sliced sprite, which is repeated along the edges.
/// A pixel of the sprite is one unit long.
struct DistortedImageRenderer {
    FIELDS(DistortedImageRenderer, engine::Record, color, sprite, tl, tr, bl, br, innerColor)
    engine::Color color;  // of the frame
    engine::Ref<engine::Sprite> sprite;
    engine::Vec3 tl{0}, tr{0}, bl{0}, br{0};
    engine::Color innerColor{0, 0, 0, 0};  // of what it frames

    /// One edge of the quadrilateral, with the strip of the border that lies outside of it.
    struct VertexProperties {
        engine::Vec3 vertexInner{0}, nextVertexInner{0};     // its two ends
        engine::Vec3 directionToNext{0}, orthoDirection{0};  // along it, and outwards
        float borderWidth = 0, borderLength = 0;             // of the strip, and of one of its tiles
        engine::Vec2 uv11{0};                                // of the sprite's corner at its end
        engine::Vec2 borderUv00{0}, borderUv10{0}, borderUv01{0}, borderUv11{0};

        void Init(engine::Vec3 currentPos, engine::Vec3 nextPos, float width, float length);
        /// From that edge of a sprite.
        void InitBorderUV(const SpriteBorder& border, int edge);
        void InitOuterUV(const SpriteBorder& border, int edge) { uv11 = border.outer[SpriteBorder::Next(edge)]; }
        // x runs along the edge, and y across the strip, both from 0 to 1.
        engine::Vec3 GetVertexBorder(float x, float y) const;
        engine::Vec2 GetVertexBorderUV(float x, float y) const;
    };

    /// Replaces what the mesh held.
    void PopulateMesh(engine::Mesh& toFill) const;
    /// Adds to it. The frame lies outside of the corners and is as thick as the sprite's border.
    void FillMeshDistortCorners(engine::Mesh& toFill) const;
};
