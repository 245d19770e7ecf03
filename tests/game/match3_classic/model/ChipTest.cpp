#include <gtest/gtest.h>

#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

struct ClassicChipTest : testing::Test {
    engine::Application app;
};

TEST_F(ClassicChipTest, WhatBecomesOfAPieceThatIsHit) {
    struct Case {
        const char* what;
        const char* piece;
        bool isNeighbourHit;  // not the piece itself
        int hits;             // until it is gone; 0 for never
    };
    const Case cases[] = {
        {"a chip goes", "r", false, 1},
        {"a chip does not feel its neighbour", "r", true, 0},
        {"a bunny loses its layers", "ut1", false, 2},
        {"also beside a match", "ut1", true, 2},
        {"more moves go at once", "+t2", false, 1},
        {"a falling pickup stays", "f", false, 0},
        {"a missile goes off", "M", false, 1},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(std::string(one.piece) + " b");
        int hits = 0;
        while (board.At(0, 0).chip() && hits < 5) {
            ++hits;
            SlotDestroyParams params;
            if (one.isNeighbourHit)
                board.At(0, 0).OnDestroyNeighbourSlot(board.At(1, 0), params);
            else
                board.At(0, 0).OnDestroySlot(params);
        }
        EXPECT_EQ(board.At(0, 0).chip() ? 0 : hits, one.hits);
    }
}

TEST_F(ClassicChipTest, MoreMovesAreGivenWhateverTheirLayers) {
    ClassicBoard board("+t2 b");
    const int before = board.game->MovesRemaining();
    board.At(0, 0).OnDestroySlot({});
    board.Settle();
    EXPECT_EQ(board.game->MovesRemaining(), before + 3);
}

TEST_F(ClassicChipTest, ACookieStopsARocketAndSparesWhatLiesBelow) {
    ClassicBoard board("kt1 b");
    SlotDestroyParams rocket{.isHitByBomb = true, .bombType = ChipType::HorizontalRocket, .isHavingCarpet = true};
    board.At(0, 0).OnDestroySlot(rocket);
    EXPECT_TRUE(rocket.isRocketStopped);
    EXPECT_TRUE(board.At(0, 0).chip());
}

TEST_F(ClassicChipTest, ARocketTurnsWhenOneOfItsOwnHitsIt) {
    ClassicBoard board("b g y\n r - p\n g y b", ClassicBoard::WithoutGravity);
    board.At(1, 1).OnDestroySlot({.isHitByBomb = true, .bombType = ChipType::HorizontalRocket});
    board.Settle();
    EXPECT_EQ(board.Drawing(), "b . y\nr . p\ng . b\n");
}

TEST_F(ClassicChipTest, AFallingPickupLeavesAtItsExit) {
    ClassicBoard board("f r\n . b\n .! g", [](LevelDefinition& level) {
        level.goals.goals = {{.chipType = ChipType::FallingGingerbreadMan},
                             {.chipType = ChipType::Chip, .collectCount = 50}};
    });
    EXPECT_EQ(board.game->goals.goals[0]->RemainingCount(), 1);
    ASSERT_TRUE(board.Settle());
    EXPECT_TRUE(board.game->goals.goals[0]->IsComplete());
    EXPECT_EQ(board.Drawing().find('f'), std::string::npos);
}

TEST_F(ClassicChipTest, MovesMakeMatchesAndPowerups) {
    struct Case {
        const char* what;
        const char* before;
        IntVector2 from, step;
        const char* after;  // empty slots stay empty
        int moves;
    };
    using V = IntVector2;
    const Case cases[] = {
        {"a match", "b r g\n r g r", {1, 1}, V::down, "b g g\n. . .\n", 1},
        {"no match: they change back", "b r g\n r g b", {1, 1}, V::down, "b r g\nr g b\n", 0},
        {"four make a rocket, where the chip was dropped",
         "b y r b\n r r g r",
         {2, 1},
         V::down,
         "b y g b\n. . | .\n",
         1},
        {"against a wall", "b r_ g\n r g r", {1, 1}, V::down, "b r g\nr g r\n", 0},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(one.before, ClassicBoard::WithoutGravity);
        board.Swap(one.from.x, one.from.y, one.step);
        ASSERT_TRUE(board.Settle());
        EXPECT_EQ(board.Drawing(), one.after);
        EXPECT_EQ(board.board.userMovesCount, one.moves);
    }
}

}  // namespace QzMatch3
