#pragma once
#include "engine/core/Routine.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// The show after the last goal: what lies on the board goes off, leftover moves fly onto it and become special pieces,
/// and everything that explodes pays coins. It ends with the message GameEnd.
void GameEndProcess(Board& board);

/// Ends once nothing has moved on the board for so many seconds.
engine::Routine Still(Board& board, float seconds);

/// What a special piece pays when it explodes in the show.
int GetCoinNumByBombType(ElementType type);

}  // namespace Match3Core
