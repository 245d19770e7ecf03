#pragma once
#include "game/match3_classic/views/tiles/CellOutline.h"

namespace QzMatch3 {

/// The outline around some cells, or the floor under them, as one mesh. An outline's `sprite` is a frame like
/// classic/frame_board; a floor's covers one cell.
class TilesBorderRenderer : public QuadsRenderer {
    FIELDS(TilesBorderRenderer, QuadsRenderer, dontConnectDiagonalSlots, slotSize, borderSize, borderOffset)
public:
    bool dontConnectDiagonalSlots = false;  // cells that touch only at a corner get an outline each
    float slotSize = 1;
    float borderSize = 0.25f;
    float borderOffset = 0;  // so far the outline is pulled toward its cells

    void ShowBorderOnLevel(const LevelDefinition& level);
    void ShowBorderOnLevel(const TilesSlotsProvider& provider);
    void ShowSlotsOnLevel(const LevelDefinition& level);
    void ShowSlotsOnLevel(const TilesSlotsProvider& provider);

private:
    void ShowBorderOnLevelConnectDiagonalSlots(const TilesSlotsProvider& provider);
    void ShowBorderOnLevelDontConnectDiagonalSlots(const TilesSlotsProvider& provider);
    void ShowSlotsOnLevelConnectDiagonalSlots(const TilesSlotsProvider& provider);
    void ShowSlotsOnLevelDontConnectDiagonalSlots(const TilesSlotsProvider& provider);

    CellOutline Cell() const { return {slotSize, borderSize, borderOffset}; }
    /// Makes the mesh anew, of the pieces that each occupied cell has among its neighbours.
    void DrawCells(const TilesSlotsProvider& provider, int piecesOfACell,
                   const std::function<std::vector<CellPiece>(const Neighbours&)>& piecesOf);
};

}  // namespace QzMatch3
