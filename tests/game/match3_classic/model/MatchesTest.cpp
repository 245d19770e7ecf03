/*
 * Checks which powerup a match creates, by drawing a board for each shape and comparing the
 * islands that FindAllMatches returns, in order, with the expected list.
 */
#include <gtest/gtest.h>

#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

struct ClassicMatchesTest : testing::Test {
    engine::Application app;
};

TEST_F(ClassicMatchesTest, TheShapeOfAMatchDecidesWhatItMakes) {
    struct Case {
        const char* what;
        const char* board;
        // Unknown stands for a match that makes no powerup; an empty list means no match at all.
        std::vector<ChipType> powerups;  // of each match
    };
    using enum ChipType;
    // A rocket points across its line: a row of four makes a vertical one. Overlapping shapes of
    // one colour form a single island, so the three rows of two give one powerup, not two.
    const Case cases[] = {
        {"three", "r r r b", {Unknown}},
        {"a line that a powerup parts", "r r B r", {}},
        {"four in a row", "b r r r r", {VerticalRocket}},
        {"four in a column", "r\n r\n r\n r", {HorizontalRocket}},
        {"five", "r r r r r", {DiscoBall}},
        {"a corner", "r b g\n r g b\n r r r", {Bomb}},
        {"a cross", "b r b\n r r r\n g r b", {Bomb}},
        {"a square", "b r r\n g r r", {SeekingMissle}},
        {"a square with a tail", "b r r g\n r r r b", {SeekingMissle}},
        {"two squares that overlap", "r r\n r r\n r r", {SeekingMissle}},
        {"two that touch", "r r r\n b b b", {Unknown, Unknown}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(one.board);
        std::vector<ChipType> found;
        for (const Island* island : board.board.findMatches.FindAllMatches().islands())
            found.push_back(island->powerupToCreate());
        EXPECT_EQ(found, one.powerups);
    }
}

}  // namespace QzMatch3
