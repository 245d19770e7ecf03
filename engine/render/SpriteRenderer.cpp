/*
 * Turns a sprite into geometry for a draw list: a simple one goes over as a plain rectangle, a
 * sliced or tiled one as a mesh built in logical pixels and scaled back to units. Drawing and the
 * world rectangle both start from LocalBounds, which is empty without a sprite.
 */
#include "engine/render/SpriteRenderer.h"

namespace engine {

REGISTER(SpriteRenderer)

Rect SpriteRenderer::LocalBounds() const { return sprite ? sprite->Bounds(size) : Rect{}; }

Rect SpriteRenderer::Bounds() const {
    const Rect local = LocalBounds();
    // Starts inside out, so that the first corner sets both ends; a turned object needs all four
    // corners.
    Vec2 low(std::numeric_limits<float>::max()), high(-low);
    for (const Vec2 corner :
         {local.Min(), local.Max(), Vec2(local.Min().x, local.Max().y), Vec2(local.Max().x, local.Min().y)}) {
        const Vec2 at(GetObject().ToWorld({corner, 0}));
        low = glm::min(low, at);
        high = glm::max(high, at);
    }
    return {low, high - low};
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite) return;
    const Rect place = LocalBounds();
    const Vec2 flip(flipX ? -1 : 1, flipY ? -1 : 1);
    DrawStyle style = Style(list);
    if (mode == SpriteMode::Simple)
        return list.Add(*sprite, {place.position * flip, place.size * flip}, GetObject().World(), style);

    // Borders and tiles are counted in logical pixels.
    static Mesh mesh;
    mesh.Clear();
    const Rect pixels{place.position * PixelsPerUnit, place.size * PixelsPerUnit};
    if (mode == SpriteMode::Sliced)
        AddSliced(mesh, *sprite, pixels);
    else
        AddTiled(mesh, *sprite, pixels);
    // Mirrors around the object's origin: x from 1 to 3 becomes -1 to -3.
    for (Vertex& vertex : mesh.vertices) vertex.position *= Vec3(flip, 1) / PixelsPerUnit;
    style.texture = sprite->texture.get();
    list.Add(mesh, GetObject().World(), style);
}

}  // namespace engine
