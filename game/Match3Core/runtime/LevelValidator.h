#pragma once
#include <string>
#include <vector>

#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

/// What a level would do wrong although its file can be read: cells that no piece can reach, paths that cross, and the
/// like. For tests and tools; it builds the boards, so no other level may be in play.
std::vector<std::string> FindLevelProblems(LevelData level);

}  // namespace Match3Core
