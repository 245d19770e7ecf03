/*
 * Plays the 300 shipped levels automatically and checks that they are sound. The play tests
 * collect the report that AutoPlayLevels hands out line by line, along with its return value. The
 * others load levels through LevelFile and pass them to FindLevelProblems, one of them after
 * altering a level in memory. Each test, and each repeated run, sets up its own
 * engine::Application first.
 */
#include "game/Match3Core/levels/AutoPlay.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/LevelValidator.h"

namespace Match3Core {

constexpr int levels = 300;

TEST(AutoPlay, EveryLevelIsPlayedToItsEndAndASeedRepeatsIt) {
    const auto play = [] {
        engine::Application app;
        std::vector<std::string> lines;
        // The range reads "1-300" and yields a line for each level plus a closing total, hence 301
        // lines. Index 6 is therefore level 7, and index 300 is the total.
        EXPECT_EQ(
            AutoPlayLevels(fmt::format("1-{}", levels), 1, [&](const std::string& line) { lines.push_back(line); }), 0);
        return lines;
    };
    const auto lines = play();
    ASSERT_EQ(lines.size(), size_t(levels + 1));
    EXPECT_THAT(lines[6], testing::MatchesRegex("level 7: (won|lost), [0-9]+ of [0-9]+ moves"));
    EXPECT_THAT(lines[levels], testing::MatchesRegex("[0-9]+ won, [0-9]+ lost"));
    // The second run has a fresh Application, so equal lines mean that the result depends on the
    // seed and not on leftovers.
    EXPECT_EQ(play(), lines);
}

TEST(AutoPlay, ALevelThatCannotBePlayedIsNamed) {
    engine::Application app;
    std::vector<std::string> lines;
    // Level 3 fills lines[0] and the missing level 0 fills lines[1], so the list goes on to its
    // end and the call returns 1.
    EXPECT_EQ(AutoPlayLevels("3,0", 1, [&](const std::string& line) { lines.push_back(line); }), 1);
    EXPECT_EQ(lines[1], "level 0: there is no such file");
}

TEST(AutoPlay, AllLevelsAreSound) {
    engine::Application app;
    for (int number = 1; number <= levels; ++number) {
        const auto level = LevelFile::Load(number);
        ASSERT_TRUE(level) << number;
        EXPECT_THAT(FindLevelProblems(*level), testing::IsEmpty()) << number;
    }
}

TEST(AutoPlay, GoalsMustNotBeLeftBehind) {
    engine::Application app;
    LevelData level = *LevelFile::Load(60);  // three boards with chests
    const int stone = int(CollectElemTypeIndex::Stone), jewel = int(CollectElemTypeIndex::Jewel);
    level.targetList[stone] = 1;
    // A stone on the last board alone is no problem, as no later board follows it. The same stone
    // on the first board can be lost when play moves on.
    level.boardData.back().map[0] = 91;  // a stone
    EXPECT_THAT(FindLevelProblems(level), testing::IsEmpty());
    level.boardData.front().map[0] = 91;  // a stone
    EXPECT_THAT(FindLevelProblems(level), testing::ElementsAre(testing::HasSubstr("Stone could be left behind")));
    level.targetList[stone] = 0;
    level.targetList[jewel] = 1;
    level.boardData.back().map[0] = 22;  // a jewel
    EXPECT_THAT(FindLevelProblems(level), testing::ElementsAre(testing::HasSubstr("nothing leads on")));
}

}  // namespace Match3Core
