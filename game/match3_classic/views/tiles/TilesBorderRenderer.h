#pragma once
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"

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
    void Show(const TilesSlotsProvider& provider, bool isOutline);
};

}  // namespace QzMatch3
