/*
 * Checks the lines that the game log receives for won and lost levels, and how a full log gives
 * way to a new file.
 */
#include <fstream>

#include "game/Match3Core/levels/GameLogger.h"
#include "tests/game/persistence/GameFixture.h"

namespace Match3Core {

struct GameLog : GameFixture {};

TEST_F(GameLog, ToldOfLevelsItWritesALineForEach) {
    // The steps taken come before the steps allowed here, while the line prints them the other way
    // round.
    GameLogger::LogLevelPassed(3, 12, 20);
    GameLogger::LogLevelFail(4, 25, 25);
    std::ifstream file(GameLogger::GetLogFilePath());
    EXPECT_THAT(std::string(std::istreambuf_iterator<char>(file), {}),
                testing::ContainsRegex("PASS. LevelID:3 DesignSteps:20 ActualSteps:12\n.*FAIL. LevelID:4 "));
}

TEST_F(GameLog, OneThatIsFullMakesRoom) {
    GameLogger::WriteLogSafely(std::string(GameLogger::MAX_LOG_FILE_SIZE - 1, '.'));
    GameLogger::WriteLogSafely("still here");
    // A log exactly at its limit still takes one more line; the write after that starts a second
    // file.
    EXPECT_EQ(GameLogger::GetLogFiles().size(), 1u);
    GameLogger::WriteLogSafely("anew");
    EXPECT_EQ(GameLogger::GetLogFiles().size(), 2u);
    std::ifstream file(GameLogger::GetLogFilePath());
    EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), "anew\n");
    GameLogger::ClearLogs();
    EXPECT_TRUE(GameLogger::GetLogFiles().empty());
}

}  // namespace Match3Core
