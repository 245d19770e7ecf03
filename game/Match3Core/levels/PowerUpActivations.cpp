/*
 * Lists and scores the moves that a single special piece offers. Fill records a tap for such a
 * piece, then a swap with each open neighbour that IsValidSpaceToSwapPowerup accepts.
 * CreatePotentialActivations does the same for a piece only imagined in a cell, and GetActionScore
 * rates one activation by the targets in its area of effect.
 */
#include "game/Match3Core/levels/PowerUpActivations.h"

#include "engine/core/Random.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

namespace {
/// A neighbour that a special piece may change places with, other than another special piece.
bool IsValidSpaceToSwapPowerup(const Cell& cell) {
    return !cell.Blocked() && cell.element && !cell.element->IsBomb() && !cell.element->IsNoInit() &&
           !cell.element->IsIceCube();
}
}  // namespace

bool IsValidPowerupInSlot(const Cell& cell) { return cell.element && !cell.Blocked() && cell.element->IsBomb(); }

engine::RecycledList<Cell*> OpenNeighbours(Cell& cell, bool pastWalls) {
    std::array order{Direction::Left, Direction::Right, Direction::Up, Direction::Down};
    // The seed packs move, row and column into one number: move 3, row 2, column 5 gives 3 * 65536
    // + 2 * 256 + 5 = 197125.
    engine::Random chance(uint64_t(Match3Logic::Instance()->TotleMoveCount()) << 16 | cell.row << 8 | cell.col);
    for (int last = int(order.size()) - 1; last > 0; --last) std::swap(order[last], order[chance.Range(0, last + 1)]);
    engine::RecycledList<Cell*> open;
    for (Direction side : order)
        if (Cell* near = cell.Beside(side))
            if (pastWalls || !cell.BlockByWall(side)) open.push_back(near);
    return open;
}

ActionScore PowerUpActivation::GetActionScore(Board& board) const {
    // A swapped piece goes off where it lands, so the area is centred on the neighbour.
    const Cell& center = exchangeSlot ? *exchangeSlot : *powerupSlot;
    // A fly bomb starts with one goal, the others with none; the cells add theirs.
    ActionScore score{.goalsCount = powerUpType == ElementType::FlyBomb};
    for (Cell* cell : GetHaveElementAndCellTool::GetAreaOfEffect(board, powerUpType, center.row, center.col))
        score += TargetTool::CountCellTarget(*cell, false);
    return score;
}

void PowerUpActivations::Fill(Board& board) {
    powerups.clear();
    board.EachInArea([&](Cell& cell) {
        if (!IsValidPowerupInSlot(cell)) return;
        powerups.emplace_back().InitWithTap(cell);
        for (Cell* near : OpenNeighbours(cell))
            if (IsValidSpaceToSwapPowerup(*near)) powerups.emplace_back().InitWithSwap(cell, *near);
    });
}

const std::vector<PowerUpActivation>& PowerUpActivations::CreatePotentialActivations(Board& board, ElementType type,
                                                                                     Cell& cell) {
    potential_.clear();
    // The kind is handed over because the cell may hold another piece or none.
    potential_.emplace_back().InitWithTap(cell, type);
    for (Cell* near : OpenNeighbours(cell, true))
        if (IsValidSpaceToSwapPowerup(*near)) potential_.emplace_back().InitWithSwap(cell, *near, type);
    return potential_;
}

}  // namespace Match3Core
