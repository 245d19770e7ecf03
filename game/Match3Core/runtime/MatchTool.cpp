#include "game/Match3Core/runtime/MatchTool.h"

#include "engine/core/Random.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

Neighbours MatchTool::GetCellAround4WithoutWall(Board& board, int row, int col) {
    Neighbours cells;
    const Cell& cell = board.At(row, col);
    for (Direction side : {Direction::Left, Direction::Right, Direction::Up, Direction::Down}) {
        Cell* near = cell.Beside(side);
        if (near && !cell.BlockByWall(side)) cells.Add(near);
    }
    for (int i = cells.size() - 1; i > 0; --i)
        std::swap(cells.begin()[i], cells.begin()[engine::Random::Play().Range(0, i + 1)]);
    return cells;
}

bool MatchTool::RefreshBoardElementDrop(Board& board) {
    bool falls = false;
    for (Cell& cell : board.Cells())
        if (cell.isShown && cell.element && cell.element->isDroped) falls |= DropAndMoveTool::CheckDrop(board, cell);
    return falls;
}

std::vector<int> MatchTool::GetElementListColorToInt(std::span<const Ref<Element>> pieces) {
    std::vector<int> colors;
    for (const Ref<Element>& piece : pieces) colors.push_back(piece->color);
    return colors;
}

std::vector<MatchTool::ElementColorData> MatchTool::GetElementListColor(std::span<const Ref<Element>> pieces) {
    std::vector<ElementColorData> colors;
    for (const Ref<Element>& piece : pieces) colors.push_back({piece->color, piece});
    return colors;
}

std::vector<MatchTool::ElementColorData> BoardRefreshTool::GetColorRefreshList(Board& board) {
    std::vector<MatchTool::ElementColorData> colors;
    for (const Cell& cell : board.Cells()) colors.push_back({cell.GetColor(), cell.element});
    return colors;
}

}  // namespace Match3Core
