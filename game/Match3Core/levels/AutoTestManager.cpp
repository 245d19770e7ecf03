#include "game/Match3Core/levels/AutoTestManager.h"

#include "engine/core/Application.h"
#include "engine/storage/Storage.h"
#include "game/Match3Core/levels/GameLogger.h"
#include "game/Match3Core/levels/TestConfig.h"

namespace Match3Core {

namespace {
constexpr const char* savedUnder = "AutoTestLevel";
engine::Preferences& Preferences() { return engine::Application::Current().storage->preferences; }
}  // namespace

void AutoTestManager::TestGameEnd(int level, bool isWin, int movesPlayed, int movesGiven) {
    if (isWin)
        GameLogger::LogLevelPassed(level, movesPlayed, movesGiven);
    else
        GameLogger::LogLevelFail(level, movesGiven, movesPlayed);

    TestConfig& test = *engine::Single<TestConfig>();
    if (test.isAutoTestSP) {
        std::vector<int>& levels = test.autoTestLevels;
        if (!levels.empty()) levels.erase(levels.begin());
        Preferences().SetString(savedUnder, engine::WriteRecord(IntList{levels}).ToJson());
        Preferences().Save();
        if (levels.empty()) {
            test.isAutoTestSP = test.isAutoMatch = false;
            return;
        }
        if (flow) flow->SetLevel(levels.front());
    }
    if (!flow) return;
    flow->Settle(isWin);
    flow->ResetStreak();
}

void AutoTestManager::HandleGameEnd() {
    if (engine::Single<TestConfig>()->isAutoMatch && flow) flow->StartLevel();
}

std::vector<int> AutoTestManager::SavedLevels() {
    IntList saved;
    engine::ReadRecord(saved, engine::Data::Parse(Preferences().GetString(savedUnder)));
    return saved.levels;
}

}  // namespace Match3Core
