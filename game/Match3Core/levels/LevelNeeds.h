#pragma once

#include <string>

#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

/// What a level must hold so that it can be won. Each answers what is wrong, or nothing.
namespace LevelNeeds {
/// On one of its boards: a piece that cannot be cleared, or not be collected, as it is drawn.
std::string Flaw(const LevelData& level, const BoardData& board);
/// One for which too few pieces lie on the boards, or come onto them.
std::string UnreachableGoal(const LevelData& level);
}  // namespace LevelNeeds

}  // namespace Match3Core
