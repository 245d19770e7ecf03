/*
 * Draws a level's floor through the inherited quads and its frame through a mesh of its own,
 * because the two use different sprites. Show fills both meshes together, and Draw hands them over
 * one after the other.
 */
#include "game/match3_classic/views/tiles/TilesRenderer.h"

#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/views/tiles/CellOutline.h"

namespace QzMatch3 {

REGISTER(TilesRenderer)

using engine::Vec2;

void TilesRenderer::ShowLevel() {
    // With no levels, whatever was shown before stays.
    if (const auto& levels = LevelDB::instance()->levels; !levels.empty()) Show(levels.front());
}

void TilesRenderer::Show(const LevelDefinition& level) {
    const LevelDefinitionTilesSlotsProvider provider(level);
    InitBuffers(provider.MaxSlots());
    ClearBuffers();
    // The inherited buffers do not cover this mesh, so it has to be emptied separately.
    frameMesh.Clear();
    const CellOutline cell{slotSize, borderSize};
    for (const auto& slot : provider.GetAllSlots()) {
        if (slot.isEmpty()) continue;
        const Vec2 corner = provider.StartPosition(slotSize) + slotSize * slot.position.ToVector2();
        DrawRectangle({corner, Vec2(slotSize)}, {Vec2(0), Vec2(0.5f)});
        DrawOfFrame({corner, Vec2(slotSize)}, SolidRectMask());
        for (const CellPiece& piece : cell.Frame({provider, slot.position}, CellOutline::Diagonals::Connected))
            DrawOfFrame({corner + piece.place.position, piece.place.size}, piece.uv);
    }
}

void TilesRenderer::DrawOfFrame(engine::Rect pos, engine::Rect uv) {
    const auto onSheet = [&](Vec2 at) {
        // Maps the frame's own 0 to 1 onto its part of the texture: with uvMin 0.5 and uvMax 0.75,
        // 0.25 becomes 0.5625.
        return frameSprite ? glm::mix(frameSprite->uvMin, frameSprite->uvMax, at) : at;
    };
    frameMesh.Quad(pos, onSheet(uv.Min()), onSheet(uv.Max()), engine::Pack({}));
}

void TilesRenderer::Draw(engine::DrawList& list) {
    engine::DrawStyle style = Style(list);
    style.texture = frameSprite ? frameSprite->texture.get() : nullptr;
    // The frame goes first, so that its solid spots lie under the floor.
    list.Add(frameMesh, GetObject().World(), style);
    QuadsRenderer::Draw(list);
}

}  // namespace QzMatch3
