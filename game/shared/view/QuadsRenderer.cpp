/*
 * Collects rectangles in one mesh, four vertices and six indices for each.
 */
#include "game/shared/view/QuadsRenderer.h"

using engine::Vec2;

void QuadsRenderer::InitBuffers(int maxRectangles) {
    mesh.vertices.reserve(size_t(maxRectangles) * 4);
    mesh.indices.reserve(size_t(maxRectangles) * 6);
}

void QuadsRenderer::DrawRectangle(engine::Rect pos, engine::Rect uv, engine::Color tint) {
    // On a sprite that spans 0.5 to 1, 0.5 becomes 0.75.
    const auto onSheet = [&](Vec2 at) { return sprite ? glm::mix(sprite->uvMin, sprite->uvMax, at) : at; };
    mesh.Quad(pos, onSheet(uv.Min()), onSheet(uv.Max()), engine::Pack(tint));
}
