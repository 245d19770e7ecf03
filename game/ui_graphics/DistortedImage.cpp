#include "game/ui_graphics/DistortedImage.h"

#include "game/ui_graphics/DistortedImageRenderer.h"

using namespace engine;

REGISTER(DistortedImage)

void DistortedImage::Build(Mesh& mesh) {
    mesh.Clear();
    if (fixControlPointsToRectCorners) {
        const Vec2 low = LocalRect().Min(), high = LocalRect().Max();
        bl = {low, 0};
        tl = {low.x, high.y, 0};
        tr = {high, 0};
        br = {high.x, low.y, 0};
    }
    const DistortedImageRenderer shape{color, sprite, tl, tr, bl, br, innerColor};
    if (implementation == Implementation::FillMesh) shape.FillMeshDistortCorners(mesh);
    if (implementation == Implementation::CreateMesh2) shape.CreateMesh2(mesh, outlineWidth);
}

void DistortedImage::Draw(DrawList& list, const DrawStyle& given) {
    // A few triangles, made anew each time: so corners and colours can be animated by whoever likes.
    Build(mesh_);
    DrawStyle style = given;
    if (sprite) style.texture = sprite->texture.get();
    list.Add(mesh_, GetObject().World(), style);
}
