#pragma once
#include "game/Match3Core/runtime/Rules.h"

/// A move maker for test runs: each move swaps two special pieces of the kinds that TestConfig names, which it makes
/// where there are none, so that one combination after another goes off.
namespace Match3Core::BombComboStrategy {

/// False when the board has no place for it; the automatic player moves instead.
bool Execute(Board* board);

// Its steps. Cells are searched row by row from the bottom; each answers whether it made a move.
bool FindExistingCombo(Board& board, ElementType bombA, ElementType bombB);
bool GenerateAndSwapCombo(Board& board, ElementType bombA, ElementType bombB);
/// Below, above, left and right.
std::vector<Cell*> GetAdjacentCells(Board& board, int row, int column);
bool IsNormalColorElement(const Cell* cell);
void ReplaceCellWithBomb(Cell* cell, ElementType bomb);
void SwapElements(Board& board, Cell& cell1, Cell& cell2);

}  // namespace Match3Core::BombComboStrategy
