/*
 * Keeps its rectangles apart from the mesh, so that a new offset can cut them again without the
 * caller drawing anew.
 */
#include "game/match3_classic/views/tiles/TiledSpriteRenderer.h"

namespace QzMatch3 {

REGISTER(TiledSpriteRenderer)

void TiledSpriteRenderer::ClearAndInit(int numRectangles) {
    rectangles_.clear();
    InitBuffers(numRectangles);
}

void TiledSpriteRenderer::CopyToMesh() {
    ClearBuffers();
    for (const auto& [pos, uv] : rectangles_) {
        const float first = uv.position.y + offset_, last = first + uv.size.y;
        // With a height of 2 and an offset of 0.25 this runs from 0.25 to 2.25 and gives quads of
        // 0.75, 1 and 0.25 repeats. Flooring makes negative offsets work too.
        for (float tile = std::floor(first); tile < last; ++tile) {
            const float from = std::max(tile, first), to = std::min(tile + 1, last);
            const float unit = pos.size.y / uv.size.y;
            QuadsRenderer::DrawRectangle(
                {{pos.position.x, pos.position.y + (from - first) * unit}, {pos.size.x, (to - from) * unit}},
                {{uv.position.x, from - tile}, {uv.size.x, to - from}});
        }
    }
}

void TiledSpriteRenderer::SetTextureOffset(float offset) {
    if (std::exchange(offset_, offset) != offset) CopyToMesh();
}

}  // namespace QzMatch3
