#pragma once
#include <functional>

#include "game/Match3Core/runtime/Board.h"

/// A board may be larger than the screen, and a level may have several boards: the view moves on when all is done.
namespace Match3Core::AreaMoveTool {

/// Where the board has to stand to show each of its areas.
std::vector<engine::Vec2> InitAreaPos(const Board& board);
/// Makes an area the current one and shows it, nothing else.
void SetAnchorPointByInit(Board& board, int areaIndex, bool isAnim);
/// The same in play: then what stands in a match there goes, and the player acts.
void SetAnchorPoint(Board& board, int areaIndex, bool isAnim);
/// Slides the row of boards.
void DoMapChange(engine::Vec2& mapGrid, engine::Vec2 targetPos, float time, std::function<void()> action);

}  // namespace Match3Core::AreaMoveTool
