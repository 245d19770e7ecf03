#pragma once

#include "game/Match3Core/runtime/Board.h"
/// A swan's lake, and its way along it.
namespace Match3Core::Swan {

/// The floor of a cell of the way, whose directions are set.
void ShowSwanLakeStartPos(Cell& currentCell);
void ShowSwanLakeEndPos(Cell& currentCell);
void ShowSwanLake(Cell& currentCell);

}  // namespace Match3Core::Swan
