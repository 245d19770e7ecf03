#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "game/Match3Core/levels/LevelData.h"

namespace Match3Core {

/// How a level went that played itself.
struct AutoResult {
    int level = 0;
    bool isWin = false;
    int moves = 0, movesGiven = 0;
    std::string problem;           // why it could not be played to its end
    std::string ToString() const;  // "level 7: won, 18 of 25 moves"
};

/// Plays a level from its first move to its last, as fast as the processor allows and without a picture.
AutoResult AutoPlay(LevelData level, uint64_t seed);

/// Plays the levels of a list like "1-20" or "3,7,12-15" and hands out a line for each, at last "N won, N lost".
/// Answers how many could not be played.
int AutoPlayLevels(std::string_view levels, uint64_t seed, const std::function<void(const std::string&)>& print);

}  // namespace Match3Core
