#pragma once
#include <array>

#include "engine/ui/Graphic.h"

/// A nine-sliced sprite on a canvas whose sides are curves between the corners of its rectangle: speech bubbles, soft
/// panels.
class BubbleImage : public engine::MeshGraphic {
public:
    /// A control point's y is its place along the side as a part of its length, seen from this corner; its x leads away
    /// to the right: outwards for the second, inwards for the first.
    struct VertexSettings {
        FIELDS(VertexSettings, engine::Record, controlPoint1, controlPoint2, maxScale, scaleCurve)
        engine::Vec2 controlPoint1{0, 0.25f};  // of the side that arrives here, counter-clockwise
        engine::Vec2 controlPoint2{0, 0.25f};  // of the side that leaves
        float maxScale = 1;                    // below 1 the corner is drawn in
        engine::Curve scaleCurve;              // from the corner, which has that scale, to the sides, which have 1

        static engine::Vec2 ToLocalControlPoint(engine::Vec2 fromVertex, engine::Vec2 toVertex,
                                                engine::Vec2 controlPoint);
        float Scale(float part) const;
    };
    FIELDS(BubbleImage, engine::MeshGraphic, bottomLeft, bottomRight, topRight, topLeft, iterations, sideSubdivisions)
    VertexSettings bottomLeft, bottomRight, topRight, topLeft;
    int iterations = 20;        // pieces of a side
    int sideSubdivisions = 20;  // pieces of each half of a corner

    void Build(engine::Mesh& mesh) override;
    engine::Vec2 ContentSize() override { return sprite ? sprite->size : engine::Vec2(0); }

private:
    /// One corner: that of the rectangle, and that of what its border frames.
    struct VertexProperties {
        engine::Vec2 vertexInner, vertexOuter, uvInner, uvOuter;
        float prevT, nextT;  // how much of the side before it and of the side after it belongs to the corner
        const VertexSettings* settings;
    };
    /// The corners, counter-clockwise from the lower left one. A side has the number of the corner that it leaves.
    struct VertexPropertiesList {
        std::array<VertexProperties, 4> vertexProperties;

        const VertexProperties& operator[](int corner) const { return vertexProperties[size_t(corner + 4) % 4]; }
        engine::Vec2 OnSide(int side, float part) const;
    };

    VertexPropertiesList GetVertexPropertiesList() const;
    void AddFan(engine::Mesh& mesh, const VertexPropertiesList& corners, int index) const;
    void AddStrip(engine::Mesh& mesh, const VertexPropertiesList& corners, int side) const;
};
