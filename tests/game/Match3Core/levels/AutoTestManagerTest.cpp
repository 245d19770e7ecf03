/*
 * Tests the manager that plays a list of levels unattended, and the log that it writes to. The
 * fixture is itself the LevelFlow that the manager drives, so it records which levels are started
 * instead of running a game. The manager is told of a result with TestGameEnd and then moves on
 * with HandleGameEnd.
 */
#include "game/Match3Core/levels/AutoTestManager.h"

#include <fstream>

#include "game/Match3Core/levels/GameLogger.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "tests/engine/EngineTest.h"

namespace Match3Core {

struct AutoTest : engine::EngineTest, LevelFlow {
    std::vector<int> played;
    int level = 12, settled = 0;
    void SetLevel(int to) override { level = to; }
    void Settle(bool) override { ++settled; }
    void StartLevel() override { played.push_back(level); }
    void ResetStreak() override {}

    static std::string LogText() {
        // The empty braces become the end-of-stream iterator, so the whole file is read.
        std::ifstream file(GameLogger::GetLogFilePath());
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

TEST_F(AutoTest, PlaysItsListToTheEndAndNotesEachResult) {
    AutoTestManager tests;
    tests.flow = this;
    TestConfig& config = *engine::Single<TestConfig>();
    config.isAutoMatch = config.isAutoTestSP = true;
    config.autoTestLevels = {12, 15, 20};
    // The rounds end levels 12, 15 and 20, and only round 1 is lost. Level 12 was already current,
    // so it never appears in played.
    for (int round = 0; round < 3; ++round) {
        tests.TestGameEnd(level, round != 1, 7, 20);
        // The finished level must be off the saved list before HandleGameEnd starts the next one.
        if (round == 0) EXPECT_EQ(AutoTestManager::SavedLevels(), (std::vector{15, 20}));
        tests.HandleGameEnd();
    }
    EXPECT_EQ(played, (std::vector{15, 20}));
    EXPECT_FALSE(config.isAutoMatch);
    EXPECT_TRUE(AutoTestManager::SavedLevels().empty());
    EXPECT_THAT(LogText(), testing::HasSubstr("[FAIL] LevelID:15 DesignSteps:20 ActualSteps:7\n"));

    config.isAutoMatch = config.isAutoTestSP = true;  // with nothing left to play
    tests.TestGameEnd(1, true, 1, 1);
    EXPECT_FALSE(config.isAutoMatch);
}

TEST_F(AutoTest, ALogThatIsFullMakesRoom) {
    // With its line end this text reaches the limit exactly, which still lets one more line in.
    // Only the third write finds the file too full and begins another.
    GameLogger::WriteLogSafely(std::string(GameLogger::MAX_LOG_FILE_SIZE - 1, '.'));
    GameLogger::WriteLogSafely("still here");
    EXPECT_EQ(GameLogger::GetLogFiles().size(), 1u);
    GameLogger::WriteLogSafely("anew");
    EXPECT_EQ(GameLogger::GetLogFiles().size(), 2u);
    EXPECT_EQ(LogText(), "anew\n");
    GameLogger::ClearLogs();
    EXPECT_TRUE(GameLogger::GetLogFiles().empty());
}

}  // namespace Match3Core
