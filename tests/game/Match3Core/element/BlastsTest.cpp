/*
 * Sets off special pieces on small drawn boards and checks which cells, walls and covers the
 * blasts reach. A test builds a board from a text drawing, triggers a piece by Explode, by a swap
 * or by a direct DealElementTool call, runs the board for a while, then compares its drawing or
 * looks at single cells. Short runs catch a blast halfway, long ones show what it leaves behind.
 * At and Swap take the column before the row, RemoveArea and FlyRemove the row before the column,
 * and row 0 is at the bottom.
 */
#include "game/Match3Core/element/Blasts.h"

#include <gtest/gtest.h>

#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

namespace {
/// Nothing falls on this board, so that its drawing shows what a blast reached.
struct StillBoard : BoardUnderTest {
    explicit StillBoard(std::string_view drawing) : BoardUnderTest(drawing) {
        for (Cell& cell : board().Cells()) cell.CanDoDrop = false;
        logic->isFinish = true;  // turns end without a shuffle
    }
};

struct Blasts : testing::Test {
    // As a fixture member it is built before a test's boards and destroyed after them.
    engine::Application app;

    static constexpr const char* field = R"(g p c b y g p c b
                                            c b y g p c b y g
                                            y g p c b y g p c
                                            p c b y g p c b y
                                            b y g p c b y g p
                                            g p c b y g p c b
                                            c b y g p c b y g)";
    // Rows count from the bottom but text from the top, hence 6 - row, which fits seven-row
    // drawings only. A tidied line of nine signs takes 9 + 8 spaces + 1 newline = 18 characters,
    // so column 4, row 3 is at 3 * 18 + 8 = 62. Indentation or a sign of several characters would
    // shift these offsets. Calls can be nested, as tidying a tidied drawing changes nothing.
    static std::string With(std::string drawing, int col, int row, char sign) {
        drawing = BoardUnderTest::Tidy(drawing);
        const size_t line = drawing.find('\n') + 1;
        drawing[(6 - row) * line + col * 2] = sign;
        return drawing;
    }
};
}  // namespace

// From (4, 3) a '-' clears row 3, a '|' clears column 4, and an 'A' reaches two cells each way:
// columns 2 to 6 and rows 1 to 5.
TEST_F(Blasts, EachSpecialPieceReachesItsCells) {
    struct Case {
        char sign;
        const char* after;
    };
    const Case table[] = {
        {'-', R"(g p c b y g p c b
                 c b y g p c b y g
                 y g p c b y g p c
                 . . . . . . . . .
                 b y g p c b y g p
                 g p c b y g p c b
                 c b y g p c b y g)"},
        {'|', R"(g p c b . g p c b
                 c b y g . c b y g
                 y g p c . y g p c
                 p c b y . p c b y
                 b y g p . b y g p
                 g p c b . g p c b
                 c b y g . c b y g)"},
        {'A', R"(g p c b y g p c b
                 c b . . . . . y g
                 y g . . . . . p c
                 p c . . . . . b y
                 b y . . . . . g p
                 g p . . . . . c b
                 c b y g p c b y g)"},
    };
    for (const Case& c : table) {
        SCOPED_TRACE(c.sign);
        StillBoard board(With(field, 4, 3, c.sign));
        board.At(4, 3).element->Explode(false, -1);
        board.Run(4);
        EXPECT_EQ(board.Drawing(), board.Tidy(c.after));
        // A finished blast has to leave both counters at 0; the names in the failure text tell
        // what still holds the first one.
        EXPECT_EQ(board.board().movingCount.Count() + board.logic->BlockCount.Count(), 0)
            << board.board().movingCount.Names();
    }
}

// The cell drawn as 43 is straight above the bomb. Checking it early keeps the bee's later hit out
// of the result, so only the burst itself is measured.
TEST_F(Blasts, AFlyingBombHitsWhatMindsBlastsBesideItOnce) {
    StillBoard board("g p c b y\nc b 43 y g\ny g F c b\nb c y g p\ng p c b y");
    board.At(2, 2).element->Explode(false, -1);
    board.Run(0.5f);  // its bee is still on its way
    EXPECT_EQ(board.At(2, 3).GetColor(), ElementType::Cloud_1);
}

// The '-' sweeps row 3 and meets the '|' at (1, 3), which then clears column 1 from its own cell.
// Column 4 keeps its other pieces.
TEST_F(Blasts, SpecialPiecesInTheWayGoOffToo) {
    StillBoard board(With(With(field, 1, 3, '|'), 4, 3, '-'));
    board.At(4, 3).element->Explode(false, -1);
    board.Run(4);
    EXPECT_EQ(board.Drawing(), board.Tidy(R"(g . c b y g p c b
                                             c . y g p c b y g
                                             y . p c b y g p c
                                             . . . . . . . . .
                                             b . g p c b y g p
                                             g . c b y g p c b
                                             c . y g p c b y g)"));
}

TEST_F(Blasts, AColourBombTakesTheColourItWasSwappedWith) {
    StillBoard board(With(field, 4, 3, 'C'));
    // The swap brings the blue piece from (4, 4) down to (4, 3) and the bomb up to (4, 4), so both
    // cells end up empty too.
    board.Swap(4, 3, Direction::Up);  // with a blue piece
    board.Run(5);
    EXPECT_EQ(board.Drawing(), board.Tidy(R"(g p c . y g p c .
                                             c . y g p c . y g
                                             y g p c . y g p c
                                             p c . y . p c . y
                                             . y g p c . y g p
                                             g p c . y g p c .
                                             c . y g p c . y g)"));
}

TEST_F(Blasts, ARocketOpensTheWallsAcrossItsWayOnly) {
    StillBoard board(With(field, 4, 3, '-'));
    board.At(6, 3).SetWall(Direction::Left, true);
    board.At(6, 3).SetWall(Direction::Up, true);
    board.At(4, 3).element->Explode(false, -1);
    board.Run(2);
    // The left wall of column 6 is also the right wall of column 5, so it has to be open when
    // asked from either cell. The upper wall runs along the rocket's way and stays.
    EXPECT_FALSE(board.At(6, 3).BlockByWall(Direction::Left));
    EXPECT_FALSE(board.At(5, 3).BlockByWall(Direction::Right));
    EXPECT_TRUE(board.At(6, 3).BlockByWall(Direction::Up));
}

TEST_F(Blasts, OnlyTwoAreaBombsOpenTheWallsAroundTheirSquare) {
    for (const auto& [size, rimStays] : {std::pair{5, true}, {7, false}}) {
        StillBoard board(With(field, 4, 3, 'A'));
        // Size 5 gives a reach of 2 and rim columns 2 and 6; size 7 gives 3 and columns 1 and 7.
        // Each rim cell gets a wall on both sides: the inner one lies within the square and opens
        // for both sizes, the outer one is the square's edge and opens only for 7.
        const int reach = size / 2;
        for (Direction side : {Direction::Left, Direction::Right}) {
            board.At(4 - reach, 3).SetWall(side, true);
            board.At(4 + reach, 3).SetWall(side, true);
        }
        DealElementTool::RemoveArea(board.board(), 3, 4, size, false);
        board.Run(1.1f);
        EXPECT_EQ(board.At(4 - reach, 3).BlockByWall(Direction::Left), rimStays);
        EXPECT_EQ(board.At(4 + reach, 3).BlockByWall(Direction::Right), rimStays);
        EXPECT_FALSE(board.At(4 - reach, 3).BlockByWall(Direction::Right));
        EXPECT_FALSE(board.At(4 + reach, 3).BlockByWall(Direction::Left));
    }
}

TEST_F(Blasts, TwoFlyingBombsOpenTheWallsOnEitherSideOfTheirBurst) {
    StillBoard board(field);
    // The burst is centred on (4, 3). Its left and right neighbours lose both side walls, even the
    // ones facing away from the centre, while the cell above it keeps its own.
    for (Direction side : {Direction::Left, Direction::Right}) {
        board.At(3, 3).SetWall(side, true);
        board.At(5, 3).SetWall(side, true);
        board.At(4, 4).SetWall(side, true);
    }
    DealElementTool::FlyRemove(board.board(), 3, 4, false);
    board.Run(0.2f);
    for (Direction side : {Direction::Left, Direction::Right}) {
        EXPECT_FALSE(board.At(3, 3).BlockByWall(side) || board.At(5, 3).BlockByWall(side));
        EXPECT_TRUE(board.At(4, 4).BlockByWall(side));
    }
}

TEST_F(Blasts, ABrambleTakesTheRayThatWouldChangeItsPiece) {
    StillBoard board("C g 110005 \n b g r");
    // The ray would turn pieces of this colour into flying bombs. The plain one at (2, 0) changes;
    // at (2, 1) the bramble on top takes the ray, so the piece below keeps its type. The run is
    // short enough to find the new bomb still on the board.
    DealElementTool::RemoveColor(board.board(), ElementType::Standard_4, board.At(0, 1), false, ElementType::FlyBomb);
    board.Run(0.4f);
    EXPECT_EQ(board.At(2, 1).topElement->color, ElementType::Bramble_0);
    EXPECT_EQ(board.At(2, 1).element->type, ElementType::Standard_4);
    EXPECT_EQ(board.At(2, 0).element->type, ElementType::FlyBomb);
}

TEST_F(Blasts, WhatSurvivesInTheMiddleOfABlastIsSeenAgain) {
    // The blasts take different arguments, so lambdas without captures bring them to one
    // signature. Each is centred on (1, 1), the covered cell.
    void (*const blasts[])(Board&) = {
        [](Board& board) { DealElementTool::FlyRemoveOneTarget(board, 1, 1, 1, ElementType::None, false); },
        [](Board& board) { DealElementTool::RemoveArea(board, 1, 1, 7, false); },
        [](Board& board) { DealElementTool::RemoveAll(board, 1, 1, false); },
    };
    for (const auto blast : blasts) {
        StillBoard board("c g b \n b 110005 r \n g c r");
        board.At(1, 1).topElement->behaviour->Upgrade(1);
        // Held from before the blast, so that the later checks are about this very piece and not
        // about whatever stands in the cell by then.
        const engine::Ref<Element> piece = board.At(1, 1).element;
        blast(board.board());
        board.Run(0.05f);
        EXPECT_TRUE(piece->hidden) << "its blast is seen in its place";
        board.Run(2);
        EXPECT_TRUE(piece && board.At(1, 1).topElement);
        EXPECT_FALSE(piece->hidden);
    }
}

TEST_F(Blasts, ARocketThatIsHitInFlightLeavesNoDud) {
    // The path of column 0 goes from row 3 straight to row 1, past the '#' at row 2, so the
    // falling rocket has to cross the gap.
    const auto portal = [](LevelData& level) { level.boardData[0].pathList[0].v = {{0, 4}, {0, 3}, {0, 1}, {0, 0}}; };
    int wentOff = 0;
    MessageDispatcher::RegisterMessageHandler(MessageDispatcherType::BombTrigger, [&](MatchRemoveInfo) { ++wentOff; });
    // Each round takes a fresh board and hits the rocket one step later than the round before,
    // from 1 to 23 steps, to catch it at many points of its fall. This needs a board where pieces
    // drop, hence no StillBoard.
    for (int steps = 1; steps < 24; ++steps) {
        BoardUnderTest board(R"(- b g
                                . g b
                                # b g
                                . g b
                                . b g)",
                             portal);
        for (int i = 0; i < steps; ++i) board.logic->updates.Step();
        for (Cell& cell : board.board().Cells())
            if (cell.element && cell.element->IsBomb())
                DealElementTool::RemoveElementList({.list = {{.cell = &cell}}, .board = &board.board()});
        EXPECT_TRUE(board.Settle());
        for (Cell& cell : board.board().Cells()) EXPECT_FALSE(cell.element && cell.element->exploded) << steps;
    }
    // Without this the loop could pass with no rocket ever having gone off.
    EXPECT_GT(wentOff, 3);
}

TEST_F(Blasts, FlyingBombsShareTheirTargets) {
    StillBoard board(field);
    const auto first = DealElementTool::GetFlyRemoveTarget(board.board(), 3, 4, 3, false);
    const auto second = DealElementTool::GetFlyRemoveTarget(board.board(), 3, 4, 3, false);
    ASSERT_EQ(first.size(), 3u);
    ASSERT_EQ(second.size(), 3u);
    for (const Cell* cell : first) EXPECT_EQ(std::count(second.begin(), second.end(), cell), 0);
    EXPECT_TRUE(DealElementTool::GetFlyRemoveTarget(board.board(), 3, 4, 0, false).empty());
    // The board remembers targets between calls, so the order of these calls matters. Of 9 * 7 =
    // 63 cells, 6 went to the first two calls and 1 more is left out, so asking for 99 yields 56.
    EXPECT_EQ(DealElementTool::GetFlyRemoveTarget(board.board(), 3, 4, 99, false).size(), 63u - 6 - 1);
}

}  // namespace Match3Core
