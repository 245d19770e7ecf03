#include "game/tools/BombComboStrategy.h"

#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/levels/TestConfig.h"

namespace Match3Core::BombComboStrategy {

using engine::Log;
using engine::NameOf;

namespace {
constexpr IntVector2 neighbours[] = {IntVector2::down, IntVector2::up, IntVector2::left, IntVector2::right};

struct Pair {
    Cell* one = nullptr;
    Cell* two = nullptr;
    explicit operator bool() const { return one; }
};

/// The first free cell, row by row from the bottom, with a neighbour that goes with it.
template <class F> Pair FindPair(Board& board, F&& fits) {
    const auto isFree = [](const Cell& cell) { return cell.element && !cell.Blocked(); };
    for (Cell& cell : board.Cells()) {
        if (!isFree(cell)) continue;
        for (IntVector2 step : neighbours)
            if (Cell* near = board.GetCell(cell.position() + step);
                near && isFree(*near) && fits(*cell.element, *near->element))
                return {&cell, near};
    }
    return {};
}

void Turn(Cell& cell, ElementType into) {
    DealElementTool::RemoveElement(cell.board, {.cell = &cell, .ChangeToBomb = into});
}
}  // namespace

bool Execute(Board& board) {
    TestConfig& test = *engine::Single<TestConfig>();
    const auto first = ElementType(test.comboBombA), second = ElementType(test.comboBombB);
    Pair pair = FindPair(board, [&](const Element& one, const Element& two) {
        return (one.type == first && two.type == second) || (one.type == second && two.type == first);
    });
    const bool found = bool(pair);
    if (!found && (pair = FindPair(board, [](const Element& one, const Element& two) {
                       return one.IsStandard() && two.IsStandard();
                   }))) {
        Turn(*pair.one, first);
        Turn(*pair.two, second);
    }
    if (!pair || !pair.one->element || !pair.two->element) {
        Log::Error("BombComboStrategy: 没有找到可用的组合位置，fallback to AI");
        return false;
    }
    ++test.comboTriggerCount;
    Log::Info("BombComboStrategy: {} {} + {}，触发次数: {}", found ? "找到已存在组合" : "生成新组合", NameOf(first),
              NameOf(second), test.comboTriggerCount);
    DealElementTool::RequestSwitch(
        {.board = &board,
         .element1 = pair.one->element,
         .element2 = pair.two->element,
         .dir = GetHaveElementAndCellTool::GetDirToElements(*pair.one->element, *pair.two->element)});
    return true;
}

}  // namespace Match3Core::BombComboStrategy
