#include <gtest/gtest.h>

#include "game/match3_classic/actions/ExplosionActions.h"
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

std::string WithBunnies(std::string board, const std::vector<IntVector2>& cells) {
    constexpr int kLine = 9 * 2 + 1;
    for (const IntVector2 cell : cells) board[size_t((8 - cell.y) * kLine + 2 * cell.x)] = 'u';
    return board;
}

void CollectBunnies(LevelDefinition& level) {
    ClassicBoard::WithoutGravity(level);
    level.goals = {10, {{.chipType = ChipType::BunnyChip, .collectCount = 9}}};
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

TEST_F(ClassicPowerupsTest, ABombsFirstPauseIsTheShortest) {
    ClassicBoard board(BoardWith("B", "r"), &ClassicBoard::WithoutGravity);
    board.Step();
    ASSERT_TRUE(board.game->TapOnSlot({4, 4}));
    EXPECT_FALSE(board.At(4, 4).chip());
    const auto stepsUntilGone = [&](int x) {
        int steps = 0;
        for (; board.At(x, 4).chip() && steps < 60; ++steps) board.Step();
        return steps;
    };
    const int first = stepsUntilGone(3), second = stepsUntilGone(2);
    EXPECT_EQ(first + 1, second);
    EXPECT_LT(second, 10);
}

TEST_F(ClassicPowerupsTest, ACrossAtTheEdgeKnowsItsSlotsBeforeItGoesOff) {
    ClassicBoard board("r g b\n b y r", &ClassicBoard::WithoutGravity);
    const auto cross = board.board.actionManager.Add<CrossExplosionAction>(
        *board.game, CrossExplosionAction::Parameters{.startPosition = {1, 0}});
    EXPECT_EQ(cross->GetAffectedSlots(), (Slots{&board.At(1, 0), &board.At(1, 1), &board.At(0, 0), &board.At(2, 0)}));
}

TEST_F(ClassicPowerupsTest, AMissileCarriesItsPartnerToTheGoal) {
    struct Case {
        const char *what, *partner;
        std::vector<IntVector2> gone, kept;
    };
    const Case cases[] = {
        {"a row rocket", "-", {{0, 1}, {8, 1}}, {{1, 8}, {0, 4}}},
        {"a column rocket", "|", {{1, 0}, {1, 8}}, {{8, 1}, {5, 8}, {4, 8}}},
        {"a bomb", "B", {{0, 0}, {2, 2}, {3, 1}}, {{8, 1}, {1, 8}}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(WithBunnies(BoardWith("M", one.partner), {{1, 1}}), CollectBunnies);
        ASSERT_TRUE(board.Swap(4, 4, IntVector2::right));
        ASSERT_TRUE(board.Settle());
        const std::string left = board.Drawing();
        EXPECT_EQ(left.find_first_of("uMB-|"), std::string::npos) << left;
        for (const IntVector2 cell : one.gone) EXPECT_FALSE(board.At(cell.x, cell.y).chip()) << left;
        for (const IntVector2 cell : one.kept) EXPECT_TRUE(board.At(cell.x, cell.y).chip()) << left;
    }
}

TEST_F(ClassicPowerupsTest, TwoMissilesBecomeThreeWithAGoalEach) {
    ClassicBoard board(WithBunnies(BoardWith("M", "M"), {{0, 0}, {8, 0}, {0, 8}, {8, 8}}), CollectBunnies);
    ASSERT_TRUE(board.Swap(4, 4, IntVector2::right));
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(std::ranges::count(board.Drawing(), 'u'), 1) << board.Drawing();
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
