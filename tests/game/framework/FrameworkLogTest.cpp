/*
 * Follows the logging front end through one run of the framework, collecting through
 * `Log::listener` what reaches the engine's log. Messages sent before the modules start or after
 * the shutdown leave no line, and a fatal message arrives at the error level.
 */
#include "game/framework/log/FrameworkLog.h"

#include "game/framework/core/BaseManager.h"
#include "game/framework/event/GameEvents.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;
using testing::Pair;

struct FrameworkLogTest : FrameworkTest {};

TEST_F(FrameworkLogTest, WritesColouredLinesWhileTheFrameworkRuns) {
    std::vector<std::pair<LogLevel, std::string>> lines;
    Log::listener = [&](LogLevel level, std::string_view line) {
        lines.emplace_back(level, line);
        return true;
    };
    FrameworkLog::Error("too early");
    StartModules<BaseManager>();
    // Making the event is enough to log the first expected line, with its score; it isn't fired
    // here.
    UserScoreEventArgs::Create(12);
    FrameworkLog::Warning(1.5);
    FrameworkLog::Fatal("the end");
    FrameworkEntry::Shutdown();
    FrameworkLog::Error("too late");

    EXPECT_THAT(lines,
                testing::ElementsAre(
                    Pair(LogLevel::Info, testing::EndsWith("<color=#00FF18><color=#888888>发送12</color></color>")),
                    Pair(LogLevel::Warning, testing::EndsWith("<color=yellow>1.5</color>")),
                    Pair(LogLevel::Error, testing::HasSubstr("[ERROR]"))));
}
