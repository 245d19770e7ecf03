#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/RecycledList.h"
#include "engine/core/Tween.h"
#include "game/Match3Core/runtime/CellExtensions.h"

namespace Match3Core {

using CellList = engine::RecycledList<Cell*>;  // of rules that run many times a second

/// One square of a board, with a piece in each of its layers. Cells live as long as their board and never move.
class Cell : public CellExtensions<Cell> {
public:
    Cell(Board& board, int row, int col) : board(board), row(row), col(col) {}
    Cell(const Cell&) = delete;

    Board& board;
    const int row, col;  // row 0 is the bottom row
    IntVector2 position() const { return {col, row}; }
    engine::Vec3 Middle() const;  // in the board's space

    // --- its neighbours, by all eight directions; null where there is none ---
    Cell* Beside(Direction side) const;         // in the area in play
    Cell* BesideOnBoard(Direction side) const;  // on the whole board
    /// The same as a piece sees it that falls through this cell: "down" is onward.
    Cell* BesideFalling(Direction seen) const;

    // --- its pieces ---
    const engine::Ref<Element>& element = element_;  // the piece that matches, is swapped and falls
    engine::Ref<Element> bottomElement;              // the floor
    engine::Ref<Element> topElement;                 // a cover
    engine::Ref<Element> lastElement;                // a large piece that hangs at this cell
    /// An emptied cell draws the next piece in at once.
    void SetElement(engine::Ref<Element> piece);
    /// Takes the piece, or the cover, out without drawing in another.
    void Leave(bool cover = false) { (cover ? topElement : element_) = nullptr; }
    /// Swaps the falling pieces of two cells, without anything following from it.
    void Exchange(Cell& other);

    /// Puts a piece in place of the one that is there, and answers it.
    engine::Ref<Element> InsertStandardElement(engine::Ref<Element> standard) { return Insert(standard, element_); }
    engine::Ref<Element> InsertBottomElement(engine::Ref<Element> bottom) { return Insert(bottom, bottomElement); }
    engine::Ref<Element> InsertTopElement(engine::Ref<Element> top) { return Insert(top, topElement); }
    /// The same with a new piece of that kind. None for a kind that nobody knows.
    engine::Ref<Element> InsertStandardElement(ElementType type);
    engine::Ref<Element> InsertBottomElement(ElementType type);
    engine::Ref<Element> InsertTopElement(ElementType type);

    // --- what it is ---
    bool empty = false;         // a hole or a port: not played
    bool isPort = false;        // not played, but part of the board's outline
    bool isShown = true;        // false outside all areas
    bool isBlocked = false;     // reserved by a rule, whatever lies in it
    bool DestroyBlock = false;  // the next hit takes all layers of what it reaches
    bool isHavaGrass = false;
    bool isInVase = false;        // below a large collectable
    bool isBeeFlyToThis = false;  // a flying bomb is on its way here
    bool IsHaveCurtain = false;
    bool CanDoDrop = true;  // false keeps falling pieces out
    int totalWeight = 0;    // see CalWeight

    // --- the way that pieces fall ---
    Cell* NextCell = nullptr;
    Cell* PreCell = nullptr;
    Direction pathDirection = Direction::Down;    // to the next cell
    Direction previousDirection = Direction::Up;  // to the cell before
    Direction GetDirection() const { return pathDirection; }
    Direction GetPreviousDirection() const { return previousDirection; }
    bool isHead = false, isTail = false;
    bool isPortalEnter = false, isPortalExit = false;

    // --- rings that belts and walkers take ---
    bool isTransHead = false, isTransTail = false, isCatHead = false, isCatTail = false;
    Cell* TransNextCell = nullptr;
    Cell* TransPreCell = nullptr;
    Direction transPathDirection = Direction::Mix, transPrePathDirection = Direction::Mix;
    Cell* CatNextCell = nullptr;
    Cell* CatPreCell = nullptr;
    Direction catPathDirection = Direction::Mix, catPrePathDirection = Direction::Mix;

    std::vector<Cell*> surroundCell;  // those below, above, to the left and right

    // --- what it shows ---
    float DirTip = 0;   // how well the arrow along its path is seen
    engine::Tween seq;  // the pulse of a hint
    void ActiveTipEffect(engine::Tween sequence) { seq = std::move(sequence); }
    engine::Ref<engine::Object> UpTipShow, DownTipShow, LeftTipShow, RightTipShow;  // the arrow of a hint

    /// Not while its piece shakes after a refused move: a finger then finds nothing there.
    bool IsTouchable() const;
    double touchableFrom = 0;  // on the board's clock
    /// The finger that pressed it has left it; `deltaPos` leads from the finger back to where it began.
    void ProcessDrag(engine::Vec2 deltaPos);

    // --- questions ---
    bool Blocked() const;
    /// The piece's code, 0 without one, -1 for a hole.
    int GetColor() const { return empty ? -1 : element ? element->color : 0; }
    /// The cover is worn down so far that the piece below it is free.
    bool isTopElementClear() const;
    bool IsElemCanSwitch() const;
    /// A falling piece may enter.
    bool GetIsCanDropDown() const;
    bool GetIsCanRemoveByRoundOfBombRange(ElementDealType bomb) const;
    bool GetIsCanRemoveByRoundOfNormalRange() const;
    bool IsElemCanNotTriggerTheColorBomb() const;
    bool CantSetSod() const;
    bool CheckIsCanSkipRefresh() const;

    /// Walls stand on the edge between two cells: both know of them.
    bool BlockByWall(Direction side) const;
    void SetWall(Direction side, bool wall);
    /// No wall is in the way of a step to a neighbour; diagonal steps go around corners.
    bool CheckIsCanMoveByWall(Direction step) const;

    /// How much hitting this cell is worth; kept in totalWeight.
    int CalWeight(bool grassFlag);
    /// The same with a part of what its neighbours are worth, as last computed.
    int CalGroupWeight() const;
    /// Below 0 when this one is worth less.
    int CompareTo(const Cell& other) const { return CalGroupWeight() - other.CalGroupWeight(); }

    void Init();                             // the board stands: the pieces look around
    void ResetStep();                        // a new turn
    std::string PrintCellRowAndCol() const;  // column first

    // --- the game itself calls none of these ---
    bool IsEmpty() const { return empty || (!element && !bottomElement && !topElement && !lastElement); }
    std::string curtainState;  // IsHaveCurtain tells whether it has one
    const std::string& GetCurtainState() const { return curtainState; }

private:
    engine::Ref<Element> Insert(const engine::Ref<Element>& piece, engine::Ref<Element>& layer);

    engine::Ref<Element> element_;
    std::array<bool, 4> wallState_{};  // by the first four directions
};

/// What hitting a cell is worth.
namespace CellWeightHelper {
int CalWeight(const Cell& cell);
/// For a hit that lays grass, once nothing else is left to do.
int CalWeight(const Cell& cell, bool grassFlag);
}  // namespace CellWeightHelper

}  // namespace Match3Core
