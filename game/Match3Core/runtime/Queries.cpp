/*
 * Answers questions about the board: which cells lie next to another, which ones a special piece
 * reaches, which pieces are lying where. Lists hold pointers to the board's own cells, so a change
 * made through them changes the board. Most area lists go through CellsInArea or check
 * IsInCurrentArea, while a few look at the whole map on purpose. Rows grow upwards, and a position
 * is written as {col, row}, the other way round from the row and col parameters.
 */
#include <cstdlib>

#include "engine/core/Log.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/levels/GeneralConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::GetHaveElementAndCellTool {

namespace {
constexpr Direction sides[] = {Direction::Left, Direction::Right, Direction::Up, Direction::Down};

template <class F> std::vector<Cell*> CellsInArea(Board& board, F&& wanted) {
    std::vector<Cell*> cells;
    board.EachInArea([&](Cell& cell) {
        if (wanted(cell)) cells.push_back(&cell);
    });
    return cells;
}
}  // namespace

// The last cell of a path and an empty cell answer no even if NextCell is set.
bool HaveNextCell(const Cell& cell) {
    if (!cell.NextCell)
        DebugUtils::Log(DebugType::Battle, "Cell row : {}  col : {} 路径没有下一个！", cell.row, cell.col);
    return cell.NextCell && !cell.isTail && !cell.empty;
}

// Asks only whether a cell exists one step on, not whether it is free. A portal entrance needs no
// such neighbour.
bool HaveSpaceToMove(const Cell& cell) {
    return cell.isPortalEnter || cell.board.GetCell(cell.position() + StepOf(cell.GetDirection()));
}

bool HaveCellAlongPath(const Cell& cell, Direction seen) { return cell.BesideFalling(seen); }
// Gives back the cell itself when there is none beside it, so a caller must compare the two or ask
// HaveCellAlongPath first.
Cell& GetCellAlongPath(Cell& cell, Direction seen) {
    Cell* found = cell.BesideFalling(seen);
    return found ? *found : cell;
}

engine::Ref<Element> GetElement(Board& board, Direction direction, int row, int col) {
    // Directions that come after Down in the enum find no piece.
    const Cell* cell = direction <= Direction::Down ? GetCell(board, direction, row, col) : nullptr;
    return cell ? cell->element : nullptr;
}

Cell* GetCell(Board& board, Direction direction, int row, int col) {
    const IntVector2 step = StepOf(direction);
    // A zero step would return the starting cell as its own neighbour. Otherwise a step of {1, 0}
    // from row 3, col 4 checks row 3, col 5 and reads {5, 3}.
    if (step == IntVector2::zero || !board.IsInCurrentArea(row + step.y, col + step.x)) return nullptr;
    return board.GetCell({col + step.x, row + step.y});
}

// Unlike GetCell, this also finds cells outside the current area.
Cell* GetCellInMaxMap(Board& board, Direction direction, int row, int col) {
    const IntVector2 step = StepOf(direction);
    return step == IntVector2::zero ? nullptr : board.GetCell({col + step.x, row + step.y});
}

std::vector<Cell*> GetCellAround4(Board& board, int row, int col) {
    std::vector<Cell*> cells;
    for (Direction side : sides)
        if (Cell* cell = GetCell(board, side, row, col)) cells.push_back(cell);
    return std::move(ProcessTool::ListRandom(cells));
}

std::vector<Cell*> GetAroundCells(Board& board, int row, int col) {
    // The block of 3 by 3 includes the middle cell itself unless that is empty.
    return CellsInArea(board, [&](Cell& cell) {
        return std::abs(cell.row - row) <= 1 && std::abs(cell.col - col) <= 1 && !cell.empty;
    });
}

// --- what special pieces reach ---

std::vector<Cell*> GetAreaOfEffect(Board& board, ElementType bomb, int row, int col) {
    // A colour bomb gets an empty list here: its reach depends on a colour, which GetColorBombArea
    // takes as a parameter.
    switch (bomb) {
        case ElementType::FlyBomb: return GetCellAround4(board, row, col);
        case ElementType::HorizontalBomb: return GetRowBombArea(board, row, col);
        case ElementType::VerticalBomb: return GetColBombArea(board, row, col);
        case ElementType::AreaBomb: return GetAreaBombArea(board, 5, row, col);
        default: return {};
    }
}
std::vector<Cell*> GetRowBombArea(Board& board, int row, int) {
    // Empty cells are included, as only the row is compared.
    return CellsInArea(board, [&](Cell& cell) { return cell.row == row; });
}
std::vector<Cell*> GetColBombArea(Board& board, int, int col) {
    std::vector<Cell*> cells = CellsInArea(board, [&](Cell& cell) { return cell.col == col; });
    for (const Cell* cell : cells) engine::Log::Debug("({0}, {1})", cell->row, col);
    return cells;
}
std::vector<Cell*> GetAreaBombArea(Board& board, int size, int row, int col) {
    std::vector<Cell*> cells;
    // Without this, a size of -1 would halve to 0 and still yield the middle cell.
    if (size < 0) return cells;
    // Size 5 gives 2, hence five cells each way and 25 in all; size 4 gives 2 as well and covers
    // the same square.
    const int half = size / 2;
    for (int c = col - half; c <= col + half; ++c)
        for (int r = row + half; r >= row - half; --r)
            if (board.IsInCurrentArea(r, c)) cells.push_back(&board.At(r, c));
    return cells;
}
std::vector<Cell*> GetColorBombArea(Board& board, int color, int, int) {
    return CellsInArea(board, [&](Cell& cell) {
        return !cell.empty && cell.element && cell.element->color == color && !cell.IsElemCanNotTriggerTheColorBomb();
    });
}

// rings[0] holds the cells next to the middle, rings[1] those two away, and so on; the middle is
// in none. Cells outside the area are left out, but a ring keeps its index even when it ends up
// empty.
engine::RecycledList<CellList> GetBombRemoveList(Board& board, int row, int col, int circleNum) {
    engine::RecycledList<CellList> rings(std::max(0, circleNum));
    for (int k = 1; k <= circleNum; ++k) {
        const auto take = [&](int r, int c) {
            if (board.IsInCurrentArea(r, c)) rings[k - 1].push_back(&board.At(r, c));
        };
        // Clockwise from the top left corner.
        for (int c = col - k; c <= col + k; ++c) take(row + k, c);
        // Each side starts one past the corner already taken, so no cell is listed twice: for k =
        // 1 the sides give 3, 2, 2 and 1 cells, 8 together.
        for (int r = row + k - 1; r >= row - k; --r) take(r, col + k);
        for (int c = col + k - 1; c >= col - k; --c) take(row - k, c);
        for (int r = row - k + 1; r <= row + k - 1; ++r) take(r, col - k);
    }
    return rings;
}

// --- what lies on the board ---

std::vector<Cell*> GetBombCellList(Board& board) {
    std::vector<Cell*> cells;
    // Covers the whole level, both ends included, not just the current area.
    for (int row = 0; row <= board.levelRowEnd; ++row)
        for (int col = 0; col <= board.levelColEnd; ++col)
            if (Cell& cell = board.At(row, col); cell.element && cell.element->IsBomb() && !cell.Blocked())
                cells.push_back(&cell);
    return cells;
}

std::vector<Cell*> GetNormalCellList(Board& board) {
    return CellsInArea(board, [](Cell& cell) {
        const auto& piece = cell.element;
        return piece && piece->IsStandard() && piece->IsStill() && !cell.Blocked();
    });
}

std::vector<Cell*> GetTopElementCellArrayFromTopCell(Board& board, int row, int col) {
    std::vector<Cell*> cells;
    // Together with the starting cell these form a block of 2 by 2 whose top left corner is that
    // cell. GetTopElementCellArrayFromNoInit looks the opposite way, from a covered cell back to
    // the one that holds the topElement.
    for (Direction direction : {Direction::Right, Direction::Down, Direction::RightDown})
        if (Cell* cell = GetCellInMaxMap(board, direction, row, col)) cells.push_back(cell);
    return cells;
}

Cell* GetTopElementCellArrayFromNoInit(Board& board, int row, int col) {
    for (Direction direction : {Direction::Left, Direction::Up, Direction::LeftUp})
        if (Cell* cell = GetCellInMaxMap(board, direction, row, col); cell && cell->topElement) return cell;
    return nullptr;
}

ElementType GetRandomColorInBoard(Board& board) {
    struct Count {
        ElementType color;
        int count;
    };
    engine::RecycledList<Count> counts;  // in the order in which the colours are met
    board.EachInArea([&](Cell& cell) {
        const auto& piece = cell.element;
        // Pieces in motion do not count, and blocked ones do so only under a bramble.
        if (cell.empty || !piece || piece->moving() || !piece->IsStandard() || (cell.Blocked() && !cell.HaveBramble()))
            return;
        const auto found =
            std::find_if(counts.begin(), counts.end(), [&](const Count& c) { return c.color == piece->type; });
        if (found == counts.end())
            counts.push_back({piece->type, 1});
        else
            ++found->count;
    });
    // Nothing is drawn at random: the commonest colour wins. Counts of 3, 5 and 5 give the third,
    // and a board without countable pieces gives Standard_0.
    Count most{ElementType::Standard_0, 0};
    for (const Count& count : counts)
        if (count.count >= most.count) most = count;  // of equals the one met last
    return most.color;
}

bool CheckCellInNextArea(const Board& board, const Element& element) {
    if (!CheckCellInCustomArea(board, element, board.currArea + 1)) return false;
    DebugUtils::Log(DebugType::Other, "{}      {}      is next", element.row, element.col);
    return true;
}

std::vector<TwoCellNear> GetTwoNormalCellNear(Board& board, std::vector<Cell*>& clist) {
    // Whatever the caller had in clist is replaced; the pairs point to cells from this list.
    clist = GetNormalCellList(board);
    std::vector<TwoCellNear> pairs;
    for (size_t i = 0; i < clist.size(); ++i)
        for (size_t j = i + 1; j < clist.size(); ++j)
            if (CellsIsNeighbor(*clist[i], *clist[j])) pairs.push_back({clist[i], clist[j]});
    return pairs;
}

engine::Ref<engine::Sprite> GetPicture(int tarID) {
    const int kind = MatchTypeTool::TargetToElemType(tarID);
    return GeneralConfig::Picture(kind);
}

namespace {
// Diagonal neighbours differ by 2 in sum and a cell from itself by 0, so neither touches.
bool Touch(const auto& one, const auto& two) { return std::abs(one.row - two.row) + std::abs(one.col - two.col) == 1; }
}  // namespace
bool CellsIsNeighbor(const Cell& one, const Cell& two) { return Touch(one, two); }
bool ElementsIsNeighbor(const Element& one, const Element& two) { return Touch(one, two); }

// Tells where two lies as seen from one, at whatever distance along a row or column. From row 2,
// col 5 to row 2, col 1 it is Left; a diagonal or the same place gives Mix.
Direction GetDirToElements(const Element& one, const Element& two) {
    if (one.row == two.row && one.col != two.col) return two.col < one.col ? Direction::Left : Direction::Right;
    if (one.col == two.col && one.row != two.row) return two.row < one.row ? Direction::Down : Direction::Up;
    return Direction::Mix;
}

}  // namespace Match3Core::GetHaveElementAndCellTool
