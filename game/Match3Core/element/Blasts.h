#pragma once
#include <span>

#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// What special pieces do to a board. A blast removes nothing itself: it lists hits, which reach each cell like any
/// other, so that the special pieces in its way go off in turn.
namespace DealElementTool {

/// A rocket's line through a cell. `from` is VH3Bomb for one of several lines, VorHBomb for a booster's, which brings
/// its own look.
void RemoveRow(Board& board, int row, int col, bool grassFlag, ElementType from = ElementType::None);
void RemoveCol(Board& board, int row, int col, bool grassFlag, ElementType from = ElementType::None);
/// Pushes the colour pieces beside the cells of a blast away from the first of these, the nearest first.
void TriggerShockwaveEffect(Board& board, std::span<const IntVector2> explosionCells);
/// A square around a cell. One of more than 5 cells a side gathers for a second before it strikes.
void RemoveArea(Board& board, int row, int col, int size, bool grassFlag);
/// The whole area in play, in rings around a cell.
void RemoveAll(Board& board, int row, int col, bool grassFlag);
/// All pieces of a colour, for the colour bomb in a cell. With a `type` they turn into such special pieces first
/// (RandomVorHBomb: rockets either way).
void RemoveColor(Board& board, int color, Cell& colorSelf, bool grassFlag, ElementType type = ElementType::None);

/// Clears the cells beside one and sends flying bombs from it to the cells that matter most. They may carry another
/// special piece.
void FlyRemoveOneTarget(Board& board, int row, int col, int num, ElementType type, bool grassFlag);
/// The beginning of two flying bombs' flight: they clear the cells beside them.
void FlyRemove(Board& board, int row, int col, bool grassFlag);
/// The cells that `num` flying bombs from a cell should hit; they are marked as targets.
CellList GetFlyRemoveTarget(Board& board, int row, int col, int num, bool grassFlag);

/// Two special pieces that were swapped go off together, from the first one's cell.
void CombineExplode(Board& board, const engine::Ref<Element>& elem1, const engine::Ref<Element>& elem2, bool grassFlag);

}  // namespace DealElementTool

}  // namespace Match3Core
