#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"

#include "game/match3_classic/views/tiles/CellOutline.h"

namespace QzMatch3 {

REGISTER(TilesBorderRenderer)

void TilesBorderRenderer::ShowBorderOnLevel(const LevelDefinition& level) {
    ShowBorderOnLevel(LevelDefinitionTilesSlotsProvider(level));
}
void TilesBorderRenderer::ShowBorderOnLevel(const TilesSlotsProvider& provider) { Show(provider, true); }

void TilesBorderRenderer::ShowSlotsOnLevel(const LevelDefinition& level) {
    ShowSlotsOnLevel(LevelDefinitionTilesSlotsProvider(level));
}
void TilesBorderRenderer::ShowSlotsOnLevel(const TilesSlotsProvider& provider) { Show(provider, false); }

void TilesBorderRenderer::Show(const TilesSlotsProvider& provider, bool isOutline) {
    ClearAndInit(provider.MaxSlots() * (isOutline ? 8 : 1));
    const CellOutline outline{slotSize, borderSize, borderOffset, dontConnectDiagonalSlots};
    const engine::Vec2 start = provider.StartPosition(slotSize);
    for (const auto& slot : provider.GetAllSlots()) {
        if (slot.isEmpty()) continue;
        const Neighbours around(provider, slot.position);
        const engine::Vec2 corner = start + slotSize * slot.position.ToVector2();
        for (const CellPiece& piece : isOutline ? outline.Frame(around) : outline.Fill(around))
            DrawRectangle({corner + piece.place.position, piece.place.size}, piece.uv, slot.tint);
    }
}

}  // namespace QzMatch3
