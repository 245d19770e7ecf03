#include <gtest/gtest.h>

#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

namespace {
/// Nine by nine without any match, with two things in the middle; nothing new comes.
std::string BoardWith(const char* middle, const char* right) {
    std::string board;
    for (int y = 0; y < 9; ++y) {
        for (int x = 0; x < 9; ++x) {
            board += y == 4 && x == 4 ? middle : y == 4 && x == 5 ? right : std::string(1, "rgbypo"[(x + 2 * y) % 6]);
            board += ' ';
        }
        board += '\n';
    }
    return board;
}
}  // namespace

struct ClassicPowerupsTest : testing::Test {
    engine::Application app;
};

/// Only the first blast is counted: what falls may match.
TEST_F(ClassicPowerupsTest, ReachWhatTheyShould) {
    struct Case {
        const char *what, *middle, *right;
        bool isTap;
        size_t destroyed;  // the powerups are among them
    };
    const Case cases[] = {
        {"a bomb", "B", "r", true, 13},           {"a row rocket", "-", "r", true, 9},
        {"a column rocket", "|", "r", true, 9},   {"two bombs", "B", "B", false, 49},
        {"two rockets", "-", "-", false, 17},     {"a rocket and a bomb", "-", "B", false, 45},
        {"two disco balls", "D", "D", false, 81},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(BoardWith(one.middle, one.right));
        // A lock on all slots: what is left hangs where it is and can be counted.
        Lock still{Flag::isSlotGravitySuspended | Flag::isSlotMatchingSuspended};
        if (one.isTap)
            ASSERT_TRUE(board.game->TapOnSlot({4, 4}));
        else
            ASSERT_TRUE(board.Swap(4, 4, IntVector2::right));
        board.game->AddLockToAllSlots(still);
        board.Run(6);
        const std::string left = board.Drawing();
        EXPECT_EQ(size_t(std::count(left.begin(), left.end(), '.')), one.destroyed) << left;
    }
}

TEST_F(ClassicPowerupsTest, ADiscoBallTakesOneColourAndTurnsItIntoPowerups) {
    ClassicBoard plain(BoardWith("D", "r"));
    ASSERT_TRUE(plain.Swap(4, 4, IntVector2::right));
    ASSERT_TRUE(plain.Settle());
    EXPECT_EQ(plain.Drawing().find('r'), std::string::npos) << plain.Drawing();

    // Every piece of the commonest colour becomes a bomb, and all of them go off.
    ClassicBoard mixed(BoardWith("D", "B"));
    ASSERT_TRUE(mixed.Swap(4, 4, IntVector2::right));
    ASSERT_TRUE(mixed.Settle());
    const std::string left = mixed.Drawing();
    EXPECT_GT(std::count(left.begin(), left.end(), '.'), 60) << left;
    EXPECT_EQ(left.find('B'), std::string::npos) << left;
}

TEST_F(ClassicPowerupsTest, ASwapWithoutAnyEffectGoesBackAndIsNoMove) {
    ClassicBoard board(BoardWith("r", "g"));
    const std::string before = board.Drawing();
    ASSERT_TRUE(board.Swap(0, 0, IntVector2::right));
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(board.Drawing(), before);
    EXPECT_EQ(board.board.userMovesCount, 0);
}

}  // namespace QzMatch3
