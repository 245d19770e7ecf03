#pragma once
#include <functional>
#include <vector>

#include "engine/core/Enum.h"

namespace Match3Core {

ENUM(AutoTestStrategy, int, OptimalAI, BombCombo)

/// Developer switches for test runs: `Single<TestConfig>()`.
struct TestConfig {
    bool active = false;  // plays startLevel whatever the player's progress
    int startLevel = 1;
    bool levelPlus = true;  // a level won in test mode counts
    bool isEnableDebug = false;
    bool isCommitBugToServer = true;
    bool isShowBugWindow = false;
    bool isAutoMatch = false;   // the automatic player moves
    bool isAutoTestSP = false;  // plays autoTestLevels one after the other
    std::vector<int> autoTestLevels;
    AutoTestStrategy testStrategy = AutoTestStrategy::OptimalAI;
    bool keepDeadBoards = false;  // boards without a move are not shuffled
    int comboBombA = 14;          // BombCombo swaps such a piece ...
    int comboBombB = 11;          // ... with such a one
    int comboTriggerCount = 0;
    std::function<bool(class Board&)> combineBombs;  // does it; the developer tools bring it
};

}  // namespace Match3Core
