/*
 * Writes a fixed set of messages and compares what gathers in problems. Until the flag is set and
 * Init has run, the errors come through alone; afterwards a warning does too, and a failed Assert
 * throws. Reports of exceptions are followed separately, through posted.
 */
#include "game/Match3Core/runtime/DebugUtils.h"

#include "game/Match3Core/levels/TestConfig.h"
#include "tests/engine/EngineTest.h"

using namespace engine;
using namespace Match3Core;
using testing::ElementsAre;

struct BoardLog : EngineTest {
    static void WriteEverything() {
        DebugUtils::LogWarning(DebugType::Other, "{0} left", 3);
        // This one is in neither expected list, even in debug mode.
        DebugUtils::LogWarning(DebugType::Effect, "a channel without a prefix");
        // Braces without further arguments must come out as they are, not be read as a
        // placeholder.
        DebugUtils::LogError(DebugType::Battle, "{no value}");
        DebugUtils::LogError(DebugType(42), 7);
    }
};

TEST_F(BoardLog, OnlyErrorsAreWrittenUntilDebugModeIsOn) {
    WriteEverything();
    DebugUtils::Assert(false, "ignored");
    // The exchange empties the list, so the second round is compared on its own.
    EXPECT_THAT(std::exchange(problems, {}), ElementsAre("Battle : {no value}", "42 : 7"));

    Single<TestConfig>()->isEnableDebug = true;
    DebugUtils::Init();
    WriteEverything();
    EXPECT_THAT(problems, ElementsAre(" Other : 3 left", "Battle : {no value}", "42 : 7"));
    EXPECT_THROW(DebugUtils::Assert(false, "raised"), std::logic_error);
}

TEST_F(BoardLog, ErrorsAndExceptionsReachTheScreenWithTheirStack) {
    std::vector<std::string> shown;
    DebugUtils::posted->Add([&](std::string_view text) { shown.emplace_back(text); });
    DebugUtils::ProcessExceptionReport("harmless", "", LogType::Warning);
    DebugUtils::ProcessExceptionReport("", "", LogType::Error);
    DebugUtils::ProcessExceptionReport("broken", "in Swap", LogType::Exception);
    DebugUtils::ProcessExceptionReport("wrong", "", LogType::Error);
    // A warning and an error without text are not shown. The last report has an empty stack, yet
    // more text must follow its message.
    EXPECT_THAT(shown,
                ElementsAre(testing::MatchesRegex("\\[Exception\\]:[-0-9]{10} [:0-9]{8},[0-9]{3}:broken'\n'in Swap"),
                            testing::ContainsRegex(":wrong'\n'.+\n.+")));
}
