#pragma once
#include <array>
#include <span>

#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// Up to four cells beside one.
class Neighbours {
public:
    void Add(Cell* cell) { cells_[size_++] = cell; }
    Cell** begin() { return cells_.data(); }
    Cell** end() { return cells_.data() + size_; }
    int size() const { return size_; }

private:
    std::array<Cell*, 4> cells_;
    int size_ = 0;
};

namespace MatchTool {

/// The neighbours in the area that no wall keeps apart, in any order.
Neighbours GetCellAround4WithoutWall(Board& board, int row, int col);

/// Lets every piece at rest fall that can, from the bottom row up; answers whether one does.
bool RefreshBoardElementDrop(Board& board);

// --- the game itself calls none of these ---
inline bool RefreshElementDrop(Board& board) { return RefreshBoardElementDrop(board); }
struct ElementColorData {
    int color = 0;
    engine::Ref<Element> elem;
};
std::vector<int> GetElementListColorToInt(std::span<const engine::Ref<Element>> pieces);
std::vector<ElementColorData> GetElementListColor(std::span<const engine::Ref<Element>> pieces);

}  // namespace MatchTool

/// Snapshots of a board's colours. A board without a move is shuffled in Shuffle.cpp, which needs none.
namespace BoardRefreshTool {
// --- the game itself calls none of these ---
/// Every cell's, row by row from the bottom.
std::vector<MatchTool::ElementColorData> GetColorRefreshList(Board& board);
/// As a number of PoolType.
constexpr int GetStandardElementPoolType(int color) { return color + 100; }
}  // namespace BoardRefreshTool

}  // namespace Match3Core
