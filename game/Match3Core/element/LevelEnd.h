#pragma once
#include "engine/core/Routine.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// The show after the last goal: what lies on the board goes off, leftover moves fly onto it and become special pieces,
/// and everything that explodes pays coins. It ends with the message GameEnd.
void GameEndProcess(Board& board);

namespace ProcessTool {

/// Takes the board from the player, and acts once nothing has moved on it for so many seconds.
void GameEndUIDeal(Board& board, std::function<void()> action, float maxTime);

/// What a special piece pays when it explodes in the show.
int GetCoinNumByBombType(ElementType type);
int GetAllCoin(const std::vector<Cell*>& cells);
int GetAllCoin(const std::vector<ElementType>& types);

}  // namespace ProcessTool
}  // namespace Match3Core
