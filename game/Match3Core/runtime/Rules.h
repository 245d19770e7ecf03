#pragma once
#include "game/Match3Core/runtime/Board.h"
#include "game/Match3Core/runtime/MatchTool.h"
#include "game/Match3Core/runtime/Messages.h"

namespace engine {
class Sprite;
}

namespace Match3Core {

/// The ways in which a cell is hit, pieces fall, match and change places.

namespace DealElementTool {
/// The one way in which a hit reaches a cell: one layer takes it.
void RemoveElement(Board& board, const ElementRemoveInfo& hit);
/// One from above would do something there.
bool MindsHits(const Cell& cell);
bool MaySwitch(const engine::Ref<Element>& elem1, const engine::Ref<Element>& elem2);
/// Exchanges two neighbours; false when they may not.
bool SwitchElement(Board& board, const engine::Ref<Element>& elem1, const engine::Ref<Element>& elem2, bool checkMatch,
                   bool isUseGlove = false);

// These post the logic message of their name.
void RemoveElementList(RemoveElementListMessage message);
void RemoveWallList(engine::RecycledList<WallRemoveInfo> walls);
void RequestSwitch(SwitchMessage message);
}  // namespace DealElementTool

namespace DropAndMoveTool {
/// Moves the cell's piece on if it can fall; answers whether it does.
bool CheckDrop(Board& board, Cell& cell);
/// Draws a piece into an empty cell.
void CheckUpDrop(Board& board, Cell& cell);
}  // namespace DropAndMoveTool

struct RemoveCheckInfo;

namespace RemoveMatchTool {
/// Removes the match that the piece is part of. Answers the special piece it makes, Standard_0 for a plain match,
/// Jewel for a jewel at its goal, None for nothing (yet: pieces in flight are waited for).
ElementType RemoveMatch(Board& board, const engine::Ref<Element>& element);
/// The same question without consequences.
RemoveCheckInfo RemoveMatchCheck(Board& board, Element& elem, bool isAllArea);
}  // namespace RemoveMatchTool

/// Questions about neighbours and pieces of a board.
namespace GetHaveElementAndCellTool {
// --- along the way that pieces fall; holes and a path's ends lead nowhere ---
bool HaveNextCell(const Cell& cell);
inline Cell* GetNextCell(const Cell& cell) { return cell.NextCell; }
inline bool HavePreviousCell(const Cell& cell) { return !cell.isHead && !cell.empty; }
inline Cell* GetPreviousCell(const Cell& cell) { return HavePreviousCell(cell) ? cell.PreCell : nullptr; }
/// Something that does not fall shuts the way above a cell before any piece that could come down.
bool getHaveObjInThisCol(const Cell& cell);
/// Its path leads on within the board, or into a portal.
bool HaveSpaceToMove(const Cell& cell);

// --- lists of cells ---
std::vector<Cell*> GetCellAround4(Board& board, int row, int col);  // in any order
std::vector<Cell*> GetAroundCells(Board& board, int row, int col);
/// The cells that a special piece would reach.
std::vector<Cell*> GetAreaOfEffect(Board& board, ElementType bomb, int row, int col);
std::vector<Cell*> GetRowBombArea(Board& board, int row, int col);
std::vector<Cell*> GetColBombArea(Board& board, int row, int col);
std::vector<Cell*> GetAreaBombArea(Board& board, int size, int row, int col);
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
/// Of a cell or a piece.
bool CheckCellInCrrentArea(const Board& board, const auto& at) { return board.IsInCurrentArea(at.row, at.col); }
inline bool CheckCellInCustomArea(const Board& board, const Element& element, int areaNum) {
    return board.IsInArea(areaNum, element.row, element.col);
}
bool CheckCellInNextArea(const Board& board, const Element& element);
/// They share a side.
bool CellsIsNeighbor(const Cell& one, const Cell& two);
bool ElementsIsNeighbor(const Element& one, const Element& two);
Direction GetDirToElements(const Element& one, const Element& two);
/// The kind of a new piece that enters at a cell: what its spawner gives, what waits, or a colour.
ElementType RandomCreateElement(Board& board, const Cell* cell);
/// The spawner on a cell; none once the level is won.
const Creater* isCanRandom(const Board& board, const Cell* cell);
/// The colours that have a weight.
std::vector<int> RandomCreateElementList();
/// A colour, by the weights in force.
ElementType GetRandomColorInBoard();
/// The picture of a goal; none for one that no piece counts for.
engine::Ref<engine::Sprite> GetPicture(int tarID);

// --- neighbours by row and column; rules ask the cell: Cell::Beside ---
/// The neighbour inside the current area, or null.
Cell* GetCell(Board& board, Direction direction, int row, int col);
/// The neighbour on the whole board, or null.
Cell* GetCellInMaxMap(Board& board, Direction direction, int row, int col);

// --- the game itself calls none of these ---
std::vector<Cell*> GetColorBombArea(Board& board, int color, int row, int col);
struct TwoCellNear {
    Cell *cell1, *cell2;
};
/// The pairs that touch among the cells of GetNormalCellList, which `clist` becomes.
std::vector<TwoCellNear> GetTwoNormalCellNear(Board& board, std::vector<Cell*>& clist);
// As a piece sees them that falls through the cell; Get answers the cell itself at the board's edge.
bool HaveCellAlongPath(const Cell& cell, Direction seen);
Cell& GetCellAlongPath(Cell& cell, Direction seen);
inline Cell& GetLeftCell(Cell& cell) { return GetCellAlongPath(cell, Direction::Left); }
inline Cell& GetRightCell(Cell& cell) { return GetCellAlongPath(cell, Direction::Right); }
inline Cell& GetUpLeftCell(Cell& cell) { return GetCellAlongPath(cell, Direction::LeftUp); }
inline Cell& GetUpRightCell(Cell& cell) { return GetCellAlongPath(cell, Direction::RightUp); }
inline Cell& GetDownLeftCell(Cell& cell) { return GetCellAlongPath(cell, Direction::LeftDown); }
inline Cell& GetDownRightCell(Cell& cell) { return GetCellAlongPath(cell, Direction::RightDown); }
inline bool HaveLeftCell(const Cell& cell) { return HaveCellAlongPath(cell, Direction::Left); }
inline bool HaveRightCell(const Cell& cell) { return HaveCellAlongPath(cell, Direction::Right); }
inline bool HaveUpLeftCell(const Cell& cell) { return HaveCellAlongPath(cell, Direction::LeftUp); }
inline bool HaveUpRightCell(const Cell& cell) { return HaveCellAlongPath(cell, Direction::RightUp); }
inline bool HaveDownLeftCell(const Cell& cell) { return HaveCellAlongPath(cell, Direction::LeftDown); }
inline bool HaveDownRightCell(const Cell& cell) { return HaveCellAlongPath(cell, Direction::RightDown); }
// In the board's own directions.
/// The piece of a straight neighbour inside the current area.
engine::Ref<Element> GetElement(Board& board, Direction direction, int row, int col);
inline Cell* GetCellLeftByNoDir(Board& board, int row, int col) { return board.GetCell({col - 1, row}); }
inline Cell* GetCellRightByNoDir(Board& board, int row, int col) { return board.GetCell({col + 1, row}); }
inline Cell* GetCellUpByNoDir(Board& board, int row, int col) { return board.GetCell({col, row + 1}); }
inline Cell* GetCellDownByNoDir(Board& board, int row, int col) { return board.GetCell({col, row - 1}); }
}  // namespace GetHaveElementAndCellTool

}  // namespace Match3Core
