#pragma once
#include <string>
#include <vector>

#include "engine/core/Event.h"

namespace Match3Core {

/// What a player loses who leaves the running level now.
struct LevelStakes {
    std::vector<std::string> pictures;  // sprites, one for each thing
    bool isLifeOnly = false;

    static LevelStakes Now();
    /// Features that a lost level ends add their picture.
    static engine::Event<LevelStakes&>& Asked();
};

}  // namespace Match3Core
