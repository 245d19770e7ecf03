/*
 * Makes one test move on the board by swapping two neighbouring bombs of the configured kinds.
 * Execute first looks for such a pair already lying side by side; failing that, it takes two
 * neighbouring normal pieces, has them replaced by the bombs and swaps those. Both searches share
 * FindPair and differ only in the test they hand to it. The swap goes through RequestSwitch. If no
 * pair is found, Execute returns false and has changed nothing.
 */
#include "game/tools/BombComboStrategy.h"

#include "game/Match3Core/levels/AIPlayer.h"
#include "game/Match3Core/levels/TestConfig.h"

namespace Match3Core::BombComboStrategy {

using engine::Log;
using engine::NameOf;

namespace {
constexpr float turnTime = 0.1f;

// Expects a cell that isn't null, unlike IsNormalColorElement. A blocked cell doesn't count, even
// if its piece has the right type.
bool Holds(const Cell* cell, ElementType type) {
    return cell->element && !cell->Blocked() && cell->element->type == type;
}

/// The first cell, and the first of its neighbours, that go together.
template <class F> std::optional<std::pair<Cell*, Cell*>> FindPair(Board& board, F&& fit) {
    // Stops at the first match, so the order of the cells and then of GetAdjacentCells decides
    // which pair is taken. The same board gives the same pair.
    for (Cell& cell : board.Cells())
        for (Cell* near : GetAdjacentCells(board, cell.row, cell.col))
            if (fit(&cell, near)) return std::pair(&cell, near);
    return {};
}
}  // namespace

std::vector<Cell*> GetAdjacentCells(Board& board, int row, int column) {
    std::vector<Cell*> cells;
    // Vectors hold the column first, then the row. Places where GetCell gives null are left out,
    // so the list can have fewer than four cells.
    for (const IntVector2 step : {IntVector2::down, IntVector2::up, IntVector2::left, IntVector2::right})
        if (Cell* near = board.GetCell(IntVector2{column, row} + step)) cells.push_back(near);
    return cells;
}

bool IsNormalColorElement(const Cell* cell) {
    return cell && cell->element && !cell->Blocked() && cell->element->IsStandard();
}

void ReplaceCellWithBomb(Cell* cell, ElementType bomb) {
    if (cell && cell->element)
        DealElementTool::RemoveElement(cell->board, {.cell = cell, .delay = turnTime, .ChangeToBomb = bomb});
}

void SwapElements(Board& board, Cell& cell1, Cell& cell2) {
    if (!cell1.element || !cell2.element) return Log::Error("BombComboStrategy: 交换元素时发现空元素");
    Log::Info("BombComboStrategy: 交换元素 {0} ({1}) <-> {2} ({3})", NameOf(cell1.element->type),
              cell1.position().ToString(), NameOf(cell2.element->type), cell2.position().ToString());
    // The direction points from the first cell to the second, so the two must be neighbours;
    // FindPair sees to that.
    DealElementTool::RequestSwitch({.board = &board,
                                    .element1 = cell1.element,
                                    .element2 = cell2.element,
                                    .dir = AIPlayer::GetDirection(cell2.position() - cell1.position())});
}

bool FindExistingCombo(Board& board, ElementType bombA, ElementType bombB) {
    const auto pair = FindPair(board, [&](const Cell* one, const Cell* two) {
        // Either order fits. With bombA equal to bombB, two separate cells are still needed, as a
        // pair always consists of a cell and its neighbour.
        return (Holds(one, bombA) && Holds(two, bombB)) || (Holds(one, bombB) && Holds(two, bombA));
    });
    if (pair) SwapElements(board, *pair->first, *pair->second);
    return pair.has_value();
}

bool GenerateAndSwapCombo(Board& board, ElementType bombA, ElementType bombB) {
    const auto pair = FindPair(
        board, [](const Cell* one, const Cell* two) { return IsNormalColorElement(one) && IsNormalColorElement(two); });
    // Returns before anything is replaced, so a failed search leaves the board as it was.
    if (!pair) return false;
    ReplaceCellWithBomb(pair->first, bombA);
    ReplaceCellWithBomb(pair->second, bombB);
    SwapElements(board, *pair->first, *pair->second);
    return true;
}

bool Execute(Board* board) {
    if (!board) {
        Log::Error("BombComboStrategy: Board is null");
        return false;
    }
    TestConfig& test = *engine::Single<TestConfig>();
    // Read anew for each move, so a change of the kinds takes effect with the next one.
    const auto bombA = ElementType(test.comboBombA), bombB = ElementType(test.comboBombB);
    if (FindExistingCombo(*board, bombA, bombB)) {
        // The trigger count goes up inside this call, and likewise in the one for new
        // combinations. Taking out the log line would also stop the counting.
        Log::Info("BombComboStrategy: 找到已存在组合 {0} + {1}，触发次数: {2}", NameOf(bombA), NameOf(bombB),
                  ++test.comboTriggerCount);
        return true;
    }
    if (GenerateAndSwapCombo(*board, bombA, bombB)) {
        Log::Info("BombComboStrategy: 生成新组合 {0} + {1}，触发次数: {2}", NameOf(bombA), NameOf(bombB),
                  ++test.comboTriggerCount);
        return true;
    }
    Log::Error("BombComboStrategy: 没有找到可用的组合位置，fallback to AI");
    return false;
}

}  // namespace Match3Core::BombComboStrategy
