#pragma once
#include "engine/ui/Graphic.h"

ENUM(DistortedImageImplementation, int, FillMesh, CreateMesh2)

/// A framed picture on a canvas whose four corners may lie anywhere, in the space of its object. What it frames is seen
/// only with an inner colour.
class DistortedImage : public engine::Graphic {
public:
    using Implementation = DistortedImageImplementation;
    FIELDS(DistortedImage, engine::Graphic, sprite, implementation, tl, tr, bl, br, outlineWidth, innerColor,
           fixControlPointsToRectCorners)
    engine::Ref<engine::Sprite> sprite;
    Implementation implementation = Implementation::FillMesh;  // a frame around the corners, or a band along them
    engine::Vec3 tl{0}, tr{0}, bl{0}, br{0};
    float outlineWidth = 0;  // of the band
    engine::Color innerColor{0, 0, 0, 0};
    bool fixControlPointsToRectCorners = false;  // the corners follow the object's rectangle

    void Draw(engine::DrawList& list, const engine::DrawStyle& style) override;
    /// Makes the triangles from the present settings.
    void Build(engine::Mesh& mesh);

private:
    using Uvs = std::array<engine::Vec2, 4>;  // in parts of the sprite

    /// A band of one width, whose middle line joins the corners.
    void CreateMesh2(engine::Mesh& toFill) const;
    /// The directions are those of the two edges, toward the corner. Adds its inner point, its two sides and its tip.
    void CreateMeshCorner2(engine::Mesh& toFill, engine::Vec3 referencePoint, engine::Vec3 direction1,
                           engine::Vec3 direction2, const Uvs& uvs) const;
    /// `uvs` go round one tile: along its right side, and back along its left one.
    void CreateMeshSide2(engine::Mesh& toFill, engine::Vec3 start, engine::Vec3 end, const Uvs& uvs, float size) const;
    uint32_t AddVertex(engine::Mesh& toFill, engine::Vec3 position, engine::Vec2 uv) const;

    engine::Mesh mesh_;
};
