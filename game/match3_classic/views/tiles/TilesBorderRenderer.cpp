/*
 * Builds one mesh from the cells of a provider, either their outline or their floor. The public
 * methods choose between connected and separate diagonals, and DrawCells then walks the slots,
 * asks for the pieces of each occupied one and moves them to its place. Sizes and offsets are read
 * while the mesh is made, so a changed field shows only after the next such call.
 */
#include "game/match3_classic/views/tiles/TilesBorderRenderer.h"

namespace QzMatch3 {

REGISTER(TilesBorderRenderer)

using engine::Vec2;
using enum CellOutline::Diagonals;

namespace {
// An average, not a limit for one cell: a cell joined only by both upper diagonals has 4 edges, 4
// inner and 2 outer corners, so 10. The sum still fits, as no meeting point of four cells gets
// more corners than it has occupied cells.
constexpr int piecesOfAFrame = 8;
}

void TilesBorderRenderer::ShowBorderOnLevel(const LevelDefinition& level) {
    ShowBorderOnLevel(LevelDefinitionTilesSlotsProvider(level));
}

void TilesBorderRenderer::ShowBorderOnLevel(const TilesSlotsProvider& provider) {
    if (dontConnectDiagonalSlots)
        ShowBorderOnLevelDontConnectDiagonalSlots(provider);
    else
        ShowBorderOnLevelConnectDiagonalSlots(provider);
}

void TilesBorderRenderer::ShowBorderOnLevelConnectDiagonalSlots(const TilesSlotsProvider& provider) {
    DrawCells(provider, piecesOfAFrame, [this](const Neighbours& around) { return Cell().Frame(around, Connected); });
}

void TilesBorderRenderer::ShowBorderOnLevelDontConnectDiagonalSlots(const TilesSlotsProvider& provider) {
    DrawCells(provider, piecesOfAFrame, [this](const Neighbours& around) { return Cell().Frame(around, Apart); });
}

void TilesBorderRenderer::ShowSlotsOnLevel(const LevelDefinition& level) {
    ShowSlotsOnLevel(LevelDefinitionTilesSlotsProvider(level));
}

void TilesBorderRenderer::ShowSlotsOnLevel(const TilesSlotsProvider& provider) {
    if (dontConnectDiagonalSlots)
        ShowSlotsOnLevelDontConnectDiagonalSlots(provider);
    else
        ShowSlotsOnLevelConnectDiagonalSlots(provider);
}

void TilesBorderRenderer::ShowSlotsOnLevelConnectDiagonalSlots(const TilesSlotsProvider& provider) {
    // Neighbours do not matter here: the floor fills the cell and shows the whole sprite, whatever
    // borderOffset is.
    const CellPiece whole{{Vec2(0), Vec2(slotSize)}, {Vec2(0), Vec2(1)}};
    DrawCells(provider, 1, [&](const Neighbours&) { return std::vector{whole}; });
}

void TilesBorderRenderer::ShowSlotsOnLevelDontConnectDiagonalSlots(const TilesSlotsProvider& provider) {
    DrawCells(provider, 1, [this](const Neighbours& around) { return Cell().InsetFill(around); });
}

void TilesBorderRenderer::DrawCells(const TilesSlotsProvider& provider, int piecesOfACell,
                                    const std::function<std::vector<CellPiece>(const Neighbours&)>& piecesOf) {
    InitBuffers(provider.MaxSlots() * piecesOfACell);
    ClearBuffers();
    const Vec2 start = provider.StartPosition(slotSize);
    for (const auto& slot : provider.GetAllSlots()) {
        // Providers list empty slots as well; those get no pieces, but still count as neighbours
        // that are not occupied.
        if (slot.isEmpty()) continue;
        const Vec2 corner = start + slotSize * slot.position.ToVector2();
        for (const CellPiece& piece : piecesOf({provider, slot.position}))
            DrawRectangle({corner + piece.place.position, piece.place.size}, piece.uv, slot.tint);
    }
}

}  // namespace QzMatch3
