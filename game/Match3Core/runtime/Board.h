#pragma once
#include <deque>
#include <map>
#include <vector>

#include "engine/core/Object.h"
#include "game/Match3Core/levels/LevelData.h"
#include "game/Match3Core/runtime/Cell.h"
#include "game/Match3Core/runtime/ElementGenerator.h"
#include "game/Match3Core/runtime/Falls.h"

namespace Match3Core {

/// One map of a level: cells, pieces, and the area that is being played. Plain data with rules; a BoardView shows it.
class Board {
public:
    /// `data` outlives it. Create fills it.
    Board(const BoardData& data, int index);
    ~Board();
    Board(const Board&) = delete;
    void Create();

    static constexpr float CellSize = 0.78f;

    const BoardData& data;
    const int index;  // which map of the level
    const int MaxRow, MaxCol;
    const float offsetx, offsety;  // where the cell (0, 0) stands in the board's space

    // --- the area that is being played, both ends included ---
    int currArea = 0;
    int levelRowStart = 0, levelRowEnd = 0, levelColStart = 0, levelColEnd = 0;
    void SetArea(int area);
    std::vector<engine::Vec2> AreaPosDic;                        // where the board has to stand to show each area
    engine::Vec2 place{0, 0};                                    // where it stands
    engine::Vec3 shake{0, 0, 0};                                 // and how far an explosion moves it from there
    engine::Ref<engine::Object> view;                            // in whose space it is shown; none while nobody looks
    bool canCheckAreaChange = false, canCheckMapChange = false;  // set while the view moves on
    bool HasNextArea() const { return currArea + 1 < int(data.areaList.size()); }
    bool IsInAnyArea(int row, int col) const;
    bool IsInCurrentArea(int row, int col) const {
        return row >= levelRowStart && row <= levelRowEnd && col >= levelColStart && col <= levelColEnd;
    }
    /// Hides a cell that lies in no area, with its pieces; nothing falls there.
    void SetCellVisualActive(Cell& cell) const { cell.isShown = IsInAnyArea(cell.row, cell.col); }
    bool IsInArea(int area, int row, int col) const;

    // --- what lies outside the area is dark; as another becomes current, that changes on the way there ---
    static constexpr int everywhere = -1;
    int litBefore = everywhere;  // the area before this one, or all, as the opening shows them
    float dimming = 1;           // how far the way from there is
    float DarknessAt(int row, int col) const;

    // --- cells ---
    Cell& At(int row, int col) { return cells_[row * MaxCol + col]; }
    const Cell& At(int row, int col) const { return cells_[row * MaxCol + col]; }
    Cell* GetCell(IntVector2 position);           // null off the board
    Cell* CellAt(engine::Vec3 position);          // the same for a place in the board's space
    std::deque<Cell>& Cells() { return cells_; }  // row by row from the bottom
    /// The cells of the current area, row by row from the bottom.
    template <class F> void EachInArea(F&& visit) {
        for (int row = levelRowStart; row <= levelRowEnd; ++row)
            for (int col = levelColStart; col <= levelColEnd; ++col) visit(At(row, col));
    }
    /// Up before right before left before down.
    static Direction GetDirection(Pos from, Pos to);
    /// The path that ends in this hole ends at the last cell before it that is played.
    void ChangePathTail(Cell& cell);

    // --- the turn ---
    Holds movingCount;  // pieces in flight
    Falls falls;
    int moveStep = 0;  // swaps made on this board

    // --- what rules keep ---
    bool isBuilt = false;  // what is made from now on comes in play
    int JewelNum = 0;
    int FireTotalNum = 0, FireCurrentNum = 0;
    std::vector<Cell*> HeadCellCollect;                          // where new pieces enter
    std::vector<int> colorList;                                  // the colours of the level
    std::vector<std::vector<Cell*>> transporterCellDic;          // belts
    std::vector<std::vector<Cell*>> catCellDic;                  // ways of walkers
    std::vector<engine::Ref<Element>> FishCellDic;               // the walker of each way
    std::map<int, std::deque<ElementType>> preDropElementTypes;  // kinds that wait outside the area, by column or row

    float beltPlace = 0;                            // how far the belts have got on to the next cell
    std::vector<engine::Ref<Element>> leavingBelt;  // copies of the pieces that a belt carries over a gap

    engine::Ref<Element> currentTouchElem;  // the selected piece
    engine::Ref<Element> currentDragElem;   // the one below the finger
    engine::Ref<engine::Object> TapEffect;  // marks the selected one

    /// Removed pieces stay readable for steps under way.
    void KeepForAWhile(engine::Ref<Element> piece) { removed_[removedNext_++ % removed_.size()] = std::move(piece); }

    /// Gives the area's free pieces new colours that make no match.
    void RefreshBoard();
    /// Puts a piece on one of the free pieces' places.
    void RandomOneCellToCreateCustomElement(ElementType type);

    // --- the game itself calls none of these ---
    /// Empty again, as before Create.
    void Reset();
    /// Only notes the time; Match3Logic shows hints.
    void ShowHint();
    int64_t lastMoveTime = std::numeric_limits<int64_t>::max();  // on the calendar's clock: until when a hint counts

private:
    // the parts of Create
    void LinkPath(const Path& path);
    void LinkRings();
    void PlaceWalls();
    void PlacePieces();
    void PlaceIceCubes();
    void InitOneElement(Cell& cell, int code);
    void Recolor(Cell& cell, std::vector<int>& colors);
    void QueueOutside();
    void DestroyPieces();

    std::deque<Cell> cells_;
    std::array<engine::Ref<Element>, 256> removed_;
    size_t removedNext_ = 0;
};

}  // namespace Match3Core
