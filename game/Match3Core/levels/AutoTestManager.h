#pragma once
#include <vector>

#include "engine/core/Fields.h"

namespace Match3Core {

/// What the automatic test needs of the game around the levels, which lends itself to it.
class LevelFlow {
public:
    virtual ~LevelFlow() = default;
    virtual void SetLevel(int level) = 0;  // the player's, saved
    virtual void Settle(bool isWin) = 0;   // ends the level in play
    virtual void StartLevel() = 0;         // the player's current one
    virtual void ResetStreak() = 0;
};

/// Plays level after level while TestConfig::isAutoMatch is on: those of its list, which survives a restart, or simply
/// the next. `Single<AutoTestManager>()`.
class AutoTestManager {
public:
    LevelFlow* flow = nullptr;

    /// A level that played itself has ended. Lost ones are noted and left behind like won ones.
    void TestGameEnd(int level, bool isWin, int movesPlayed, int movesGiven);
    /// Its settlement is over: on to the next level.
    void HandleGameEnd();

    /// The levels that were still to play when the game ended.
    static std::vector<int> SavedLevels();

    struct IntList {
        std::vector<int> levels;
        FIELDS(IntList, engine::Record, levels)
    };
};

}  // namespace Match3Core
