#include "game/match3_classic/views/tiles/TilesRenderer.h"

#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/views/tiles/CellOutline.h"

namespace QzMatch3 {

REGISTER(TilesRenderer)

using engine::Vec2;

void TilesRenderer::ShowLevel() {
    if (const auto& levels = LevelDB::instance()->levels; !levels.empty()) Show(levels.front());
}

void TilesRenderer::Show(const LevelDefinition& level) {
    const LevelDefinitionTilesSlotsProvider provider(level);
    ClearAndInit(provider.MaxSlots());
    frameMesh.Clear();
    const auto onFrame = [&](Vec2 at) {
        return frameSprite ? glm::mix(frameSprite->uvMin, frameSprite->uvMax, at) : at;
    };
    for (const auto& slot : provider.GetAllSlots()) {
        if (slot.isEmpty()) continue;
        const Vec2 corner = provider.StartPosition(slotSize) + slotSize * slot.position.ToVector2();
        DrawRectangle({corner, Vec2(slotSize)}, {Vec2(0), Vec2(0.5f)});
        for (const CellPiece& piece : CellOutline{slotSize, borderSize}.Frame({provider, slot.position}))
            frameMesh.Quad({corner + piece.place.position, piece.place.size}, onFrame(piece.uv.Min()),
                           onFrame(piece.uv.Max()), engine::Pack({}));
    }
}

void TilesRenderer::Draw(engine::DrawList& list) {
    QuadsRenderer::Draw(list);
    engine::DrawStyle style = Style(list);
    style.texture = frameSprite ? frameSprite->texture.get() : nullptr;
    list.Add(frameMesh, GetObject().World(), style);
}

}  // namespace QzMatch3
