#pragma once
#include <functional>

#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// Names the pieces of the frame around the played cells that belong to one cell: edges, corners, and inner corners
/// where holes cut into the board.
void EachOutlinePart(Board& board, const Cell& cell, const std::function<void(const char* sprite)>& place);

}  // namespace Match3Core
