#pragma once
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"

namespace QzMatch3 {

/// Which of the eight cells around one are occupied.
struct Neighbours {
    Neighbours(const RenderSlotsProvider& provider, IntVector2 position);
    bool upLeft, up, upRight, left, right, downLeft, down, downRight;
};

/// A quad of one cell: where it lies, from the cell's lower left corner, and which part of the picture it shows.
struct CellPiece {
    engine::Rect place, uv;
};

/// The pieces that frame and fill one cell of a shape. The frame's picture is a grid of 4 x 4: edges and outer corners
/// around, the four inner corners in the middle.
struct CellOutline {
    /// Whether cells that touch only at a corner are one shape.
    enum class Diagonals { Connected, Apart };
    float slotSize, borderSize;
    float borderOffset = 0;  // so far the frame is pulled inward

    std::vector<CellPiece> Frame(const Neighbours& around, Diagonals diagonals) const;
    /// It stops at the frame wherever there is one.
    std::vector<CellPiece> InsetFill(const Neighbours& around) const;
};

}  // namespace QzMatch3
