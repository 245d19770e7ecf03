// Unused: the game's levels are in data/levels, and LevelFile reads them.
#pragma once

#include <optional>

#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

struct Match3Util {
    /// A level that was put on the device, as "Level/level_N.txt" beside the saves; none when there is no such level.
    static std::optional<LevelData> LoadLevelData(int level);
};

}  // namespace Match3Core
