#include "game/Match3Core/levels/AutoPlay.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "game/Match3Core/levels/LevelFile.h"
#include "game/Match3Core/runtime/LevelValidator.h"

namespace Match3Core {

TEST(AutoPlay, EveryLevelIsPlayedToItsEndAndASeedRepeatsIt) {
    const auto play = [](const char* levels, uint64_t seed) {
        engine::Application app;
        std::vector<std::string> lines;
        EXPECT_EQ(AutoPlayLevels(levels, seed, [&](const std::string& line) { lines.push_back(line); }), 0);
        return lines;
    };
    for (uint64_t seed : {1, 2, 3}) {
        const auto lines = play("1-45", seed);
        ASSERT_EQ(lines.size(), 46u);
        EXPECT_THAT(lines[6], testing::MatchesRegex("level 7: (won|lost), [0-9]+ of [0-9]+ moves"));
        EXPECT_THAT(lines[45], testing::MatchesRegex("[0-9]+ won, [0-9]+ lost"));
        EXPECT_EQ(play("1-45", seed), lines);
    }
}

TEST(AutoPlay, ALevelThatCannotBePlayedIsNamed) {
    engine::Application app;
    std::vector<std::string> lines;
    EXPECT_EQ(AutoPlayLevels("3,99", 1, [&](const std::string& line) { lines.push_back(line); }), 1);
    EXPECT_EQ(lines[1], "level 99: there is no such file");
}

TEST(AutoPlay, AllLevelsAreSound) {
    engine::Application app;
    for (int number = 1; number <= 45; ++number) {
        const auto level = LevelFile::Load(number);
        ASSERT_TRUE(level) << number;
        EXPECT_THAT(FindLevelProblems(*level), testing::IsEmpty()) << number;
    }
}

}  // namespace Match3Core
