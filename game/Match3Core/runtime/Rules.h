#pragma once
#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/MatchTool.h"
#include "game/Match3Core/runtime/Messages.h"

namespace Match3Core {

/// The ways in which a cell is hit, pieces fall, match and change places.

namespace DealElementTool {
/// The one way in which a hit reaches a cell: one layer takes it.
void RemoveElement(Board& board, const ElementRemoveInfo& hit);
/// Exchanges two neighbours; false when they may not.
bool SwitchElement(Board& board, const engine::Ref<Element>& one, const engine::Ref<Element>& two, bool checkMatch,
                   bool isUseGlove = false);

// They begin in the next step.
void RemoveElementList(RemoveElementListMessage message);
/// The same for a match that makes a special piece: the others merge into the first.
void MergeElementList(RemoveElementListMessage message);
void RemoveWallList(engine::RecycledList<WallRemoveInfo> walls);
void RequestSwitch(SwitchMessage message);
}  // namespace DealElementTool

namespace DropAndMoveTool {
/// Moves the cell's piece on if it can fall; answers whether it does.
bool CheckDrop(Board& board, Cell& cell);
/// Draws a piece into an empty cell.
void CheckUpDrop(Board& board, Cell& cell);
}  // namespace DropAndMoveTool

/// The match that a piece is part of.
struct MatchFound {
    ElementType type = ElementType::None;  // the special piece it would make, Standard_0 for a plain match
    std::vector<engine::Ref<Element>> list;
};

namespace RemoveMatchTool {
/// Removes the match that the piece is part of. Answers the special piece it makes, Standard_0 for a plain match,
/// Jewel for a jewel at its goal, None for nothing (yet: pieces in flight are waited for).
ElementType RemoveMatch(Board& board, const engine::Ref<Element>& element);
/// The same question without consequences.
MatchFound RemoveMatchCheck(Board& board, Element& element, bool isAllArea);
bool HasMatch(Board& board, Element& element, bool isAllArea);
}  // namespace RemoveMatchTool

/// Questions about neighbours and pieces of a board.
namespace GetHaveElementAndCellTool {
/// The neighbour inside the current area, or null.
Cell* GetCell(Board& board, Direction direction, int row, int col);
/// The neighbour on the whole board, or null.
Cell* GetCellInMaxMap(Board& board, Direction direction, int row, int col);
std::vector<Cell*> GetCellAround4(Board& board, int row, int col);  // in any order
std::vector<Cell*> GetAroundCells(Board& board, int row, int col);
/// The cells that a special piece would reach.
std::vector<Cell*> GetAreaOfEffect(Board& board, ElementType bomb, int row, int col);
std::vector<Cell*> GetRowBombArea(Board& board, int row, int col);
std::vector<Cell*> GetColBombArea(Board& board, int row, int col);
std::vector<Cell*> GetAreaBombArea(Board& board, int size, int row, int col);
std::vector<Cell*> GetColorBombArea(Board& board, int color, int row, int col);
/// Square rings around a cell, the nearest first.
engine::RecycledList<CellList> GetBombRemoveList(Board& board, int row, int col, int circleNum);
std::vector<Cell*> GetBombCellList(Board& board);    // with special pieces
std::vector<Cell*> GetNormalCellList(Board& board);  // with colour pieces at rest
/// The cells that a 2 x 2 cover takes besides its own.
std::vector<Cell*> GetTopElementCellArrayFromTopCell(Board& board, int row, int col);
/// The cell of the 2 x 2 cover that lies over this one, or null.
Cell* GetTopElementCellArrayFromNoInit(Board& board, int row, int col);
/// The commonest colour.
ElementType GetRandomColorInBoard(Board& board);
bool CheckCellInNextArea(const Board& board, const Element& element);
bool CellsIsNeighbor(const Cell& one, const Cell& two);
Direction GetDirToElements(const Element& one, const Element& two);
/// The kind of a new piece that enters at a cell: what its spawner gives, what waits, or a colour.
ElementType RandomCreateElement(Board& board, const Cell* cell);
/// A colour, by the weights in force.
ElementType GetRandomColorInBoard();
}  // namespace GetHaveElementAndCellTool

}  // namespace Match3Core
