#pragma once

#include <vector>

#include "engine/core/Fields.h"
#include "game/Match3Core/element/Match3GameFinishInfo.h"

namespace Match3Core {

/// Plays level after level while TestConfig::isAutoMatch is on: those of its list, which survives a restart, or simply
/// the next.
class AutoTestManager {
public:
    static AutoTestManager& Instance();

    bool IsRunning() const { return _isRunning; }
    void StartAutoTest();

    /// The level in play has played itself to its end.
    void TestGameEnd();
    /// Settles the level as won, whatever its goals say.
    void NextLevel();
    /// Starts the next level, as the garage would.
    void HandleGameEnd(Match3GameFinishInfo info);

    /// The levels that were still to play when the game ended.
    static std::vector<int> SavedLevels();

    struct IntList {
        std::vector<int> levels;
        FIELDS(IntList, engine::Record, levels)
    };

    // --- the game itself calls none of these ---
    void StopAutoTest();  // a test ends with its list, or with isAutoMatch

private:
    bool _isRunning = false;
};

}  // namespace Match3Core
