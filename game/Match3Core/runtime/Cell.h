#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/core/RecycledList.h"
#include "game/Match3Core/runtime/Element.h"

namespace Match3Core {

using CellList = engine::RecycledList<Cell*>;  // of rules that run many times a second

/// One square of a board, with a piece in each of its layers. Cells live as long as their board and never move.
class Cell {
public:
    Cell(Board& board, int row, int col) : board(board), row(row), col(col) {}
    Cell(const Cell&) = delete;

    Board& board;
    const int row, col;  // row 0 is the bottom row
    IntVector2 position() const { return {col, row}; }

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

    /// Makes a piece of that kind in place of the one that is there. None for a kind that nobody knows.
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
    bool isHead = false, isTail = false;
    bool isPortalEnter = false, isPortalExit = false;

    // --- rings that belts and walkers take ---
    Cell* TransNextCell = nullptr;
    Cell* TransPreCell = nullptr;
    Direction transPathDirection = Direction::Mix, transPrePathDirection = Direction::Mix;
    Cell* CatNextCell = nullptr;
    Cell* CatPreCell = nullptr;
    Direction catPathDirection = Direction::Mix, catPrePathDirection = Direction::Mix;

    std::vector<Cell*> surroundCell;  // those below, above, to the left and right

    // --- questions ---
    bool Blocked() const;
    bool IsEmpty() const { return empty || (!element && !bottomElement && !topElement && !lastElement); }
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

    // --- what lies in it; the codes of pieces tell their level too ---
    bool HaveColor(int from, int to) const { return element && element->color >= from && element->color <= to; }
    bool HaveBox() const { return HaveColor(31, 35); }
    bool HavePlate() const { return HaveColor(189, 191); }
    bool HaveButton() const { return HaveColor(71, 74); }
    bool HaveTreasure() const { return HaveColor(51, 52) || HaveColor(61, 62); }
    bool HaveWhitCloud() const { return HaveColor(41, 41) && !element->removed; }
    bool HaveBlackCloud() const { return HaveColor(42, 43) && !element->removed; }
    bool HaveShell() const { return HaveColor(21, 21) && !element->removed; }
    bool HaveJewel() const { return HaveColor(22, 22); }
    bool HaveButterfly() const { return HaveColor(23, 23); }
    bool HaveHarp() const { return HaveColor(26, 26); }
    bool HaveColorBox() const { return HaveColor(312, 340); }
    bool HaveHelmet() const { return HaveColor(308, 308); }
    bool HaveStone() const { return HaveColor(91, 94); }
    bool HaveGingerbreadMan() const { return HaveColor(305, 307); }
    bool HaveFire() const { return HaveColor(101, 102); }
    bool HaveElementFlag() const { return element && element->HaveFlag(); }
    bool HaveType(int from, int to) const { return element && element->type >= from && element->type <= to; }
    bool isCat() const { return HaveType(24, 24); }
    bool isFish() const { return HaveType(25, 25); }
    bool isBox() const { return HaveType(31, 35); }
    bool isButton() const { return HaveType(71, 74); }
    bool isTreasure() const { return element && element->IsTreasure(); }
    bool isColorBox() const { return HaveType(312, 340) && (element->type - 312) % 5 != 4; }
    bool isSod() const { return HaveType(285, 293); }
    bool isStone() const { return HaveType(91, 94); }
    bool HaveTop(int from, int to) const { return topElement && topElement->color >= from && topElement->color <= to; }
    bool HaveHoney() const { return HaveTop(200000, 240000); }
    bool HaveBramble() const { return HaveTop(100000, 130000); }
    bool HaveIce() const { return bottomElement && bottomElement->color >= 1000 && bottomElement->color <= 3000; }
    bool HaveJuice() const { return bottomElement && bottomElement->type == ElementType::Juice; }
    bool HaveVase() const { return lastElement && lastElement->color >= 10000000 && lastElement->color <= 15000000; }
    bool HaveCurtains() const { return IsHaveCurtain; }
    bool HaveGrass() const { return isHavaGrass; }
    bool HaveTeaCabinet() const;
    bool HavePetard() const;

    /// How much hitting this cell is worth; kept in totalWeight.
    int CalWeight(bool grassFlag);
    /// The same with a part of what its neighbours are worth, as last computed.
    int CalGroupWeight() const;

    void Init();                             // the board stands: the pieces look around
    void ResetStep();                        // a new turn
    std::string PrintCellRowAndCol() const;  // column first

private:
    engine::Ref<Element> Insert(ElementType type, engine::Ref<Element>& layer);

    engine::Ref<Element> element_;
    std::array<bool, 4> wallState_{};  // by the first four directions
};

}  // namespace Match3Core
