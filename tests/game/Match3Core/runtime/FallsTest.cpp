/*
 * Draws small boards as text, lets pieces fall and compares the result with a second drawing or
 * with the state of single pieces. Most cases go through Expect, whose optional function edits the
 * level's walls, paths, spawners or areas. Drawings start with the top row, while row 0 is the
 * bottom one, and At takes the column first. In the expected drawings here an s stands where a new
 * piece has come in.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

struct FallsTest : testing::Test {
    engine::Application app;

    static void Expect(const char* name, const char* before, const char* after, void (*change)(LevelData&) = nullptr) {
        // All cases fail on the same two lines, so the trace has to tell which one it was.
        SCOPED_TRACE(name);
        BoardUnderTest board(before, change);
        EXPECT_TRUE(board.Settle());
        // Tidy evens out the layout of the expected text, which lets a case be indented or written
        // on one line.
        EXPECT_EQ(board.Drawing(), board.Tidy(after));
    }
};

TEST_F(FallsTest, PiecesComeToRestWhereTheyShould) {
    Expect("a gap draws the column down",
           R"(r
              g
              .
              b)",
           R"(s
              r
              g
              b)");
    // The hole cuts the middle column off from above. Its lowest cell takes y from the upper
    // right, b moves down after it, and r on the left falls straight to the bottom.
    Expect("they slide below a hole from one side",
           R"(r g b
              . # y
              . . r)",
           R"(s g s
              s # b
              r y r)");
    Expect("an obstacle holds up its column like a hole",
           R"(r g b
              . x y
              . . r)",
           R"(s g s
              s x b
              r y r)");
    // The y could slide to the lower left, but all three cells there are filled from the top of
    // their own column.
    Expect("nobody slides into a column that is fed from above",
           R"(. g
              . y
              . r)",
           R"(s g
              s y
              s r)");
}

TEST_F(FallsTest, WallsStandBetweenTwoCells) {
    // Entered on the lower cell alone, the wall still holds the upper one.
    Expect("a wall below a piece", "r g \n b y \n . p", "r s \n b g \n y p",
           [](LevelData& level) { level.boardData[0].wallMap = {"1000", "", "", "", "", ""}; });
    // With the first wall alone, as in the case above, y slides into the gap. The second wall,
    // under index 2, keeps it out, so nothing changes.
    Expect("two walls in line also stop a slide", "r g \n b y \n . p", "r g \n b y \n . p",
           [](LevelData& level) { level.boardData[0].wallMap = {"1001", "", "0001", "", "", ""}; });
}

TEST_F(FallsTest, PathsLeadAnywhere) {
    Expect("to the left", ". r g b", "r g b s", [](LevelData& level) {
        // A path lists its cells from the entrance to the end, so the spawner belongs on the first
        // one, (3, 0).
        level.boardData[0].pathList = {{{{3, 0}, {2, 0}, {1, 0}, {0, 0}}}};
        level.boardData[0].createrList = {{6, 100, {3, 0}}};
    });
    Expect("through a portal", R"(r g
                                  b #
                                  # .
                                  # y)",
           R"(s g
                                            r #
                                            # b
                                            # y)",
           [](LevelData& level) {
               // The first path jumps from (0, 2) to (1, 1), which brings b out above y. The g has
               // a path of one cell to itself and stays.
               level.boardData[0].pathList = {{{{0, 3}, {0, 2}, {1, 1}, {1, 0}}}, {{{1, 3}}}};
               level.boardData[0].createrList = {{6, 100, {0, 3}}, {6, 100, {1, 3}}};
           });
}

TEST_F(FallsTest, OnSidewaysPathsPiecesSlideOnward) {
    const auto toTheLeft = [](LevelData& level) {
        level.boardData[0].pathList = {{{{2, 0}, {1, 0}, {0, 0}}}, {{{2, 1}, {1, 1}, {0, 1}}}};
        level.boardData[0].createrList = {{6, 100, {2, 0}}, {6, 100, {2, 1}}};
    };
    // The crate blocks the lower row, so g moves on diagonally from (1, 1) to (0, 0); b then
    // follows along the upper row and a new piece enters at the right.
    Expect("behind a crate", "r g b \n . x y", "r b s \n g x y", toTheLeft);
    // The gap at (1, 0) has crates on the side that pieces come from. To fill it, r would have to
    // move right and g straight across the path.
    Expect("never against the way", "r g x \n b . x", "r g x \n b . x", toTheLeft);
}

TEST_F(FallsTest, NobodyWaitsForAPieceThatHasGoneOff) {
    BoardUnderTest board("r g \n A b \n y y");
    board.Settle();
    // The A keeps its cell but counts as gone off, so b must slide in from the right instead of
    // waiting for A to drop.
    board.At(0, 1).element->exploded = true;
    board.At(0, 0).SetElement(nullptr);
    board.Run(0.5f);
    EXPECT_EQ(board.Drawing(), board.Tidy("r s \n A g \n b y"));
}

TEST_F(FallsTest, APieceThatComesToRestDipsTheWayItFell) {
    BoardUnderTest board(". r g b",
                         [](LevelData& level) { level.boardData[0].pathList = {{{{3, 0}, {2, 0}, {1, 0}, {0, 0}}}}; });
    board.Settle();
    EXPECT_GT(board.At(0, 0).element->landedAt, 0);
    EXPECT_EQ(board.At(0, 0).element->travel, Direction::Left);
}

TEST_F(FallsTest, APieceWithoutRoomIsSquashedWhereItIs) {
    BoardUnderTest board("g b");
    const engine::Ref<Element> piece = board.At(0, 0).element;
    // The target cell is taken by b, so the drop has nowhere to go.
    board.board().falls.NewDrop(board.At(0, 0), &board.At(1, 0));
    board.Run(0.12f);
    // The squash shows partway through: wider than 1.1 and sunk by more than 0.07. After another
    // 0.2 seconds the scale is exactly 1 again and the same piece is in the cell.
    EXPECT_GT(piece->scale.x, 1.1f);
    EXPECT_LT(piece->offset.y, -0.07f);
    board.Run(0.2f);
    EXPECT_EQ(piece->scale, engine::Vec3(1));
    EXPECT_EQ(board.At(0, 0).element, piece);
}

TEST_F(FallsTest, APieceThatMatchesDoesNotDip) {
    BoardUnderTest board(". r \n b . \n r r \n # r");
    const engine::Ref<Element> last = board.At(1, 2).element;
    board.Run(0.2f);
    // The r on top falls one cell onto two others and completes a run of three. It is removed at
    // once, and landedAt stays negative, as for a piece that has not landed.
    EXPECT_TRUE(last->removed);
    EXPECT_LT(last->landedAt, 0);
}

TEST_F(FallsTest, WhatLiesOutsideAllAreasEntersFirst) {
    Expect("a piece above the area", "y \n . \n . \n g", "y \n c \n y \n g", [](LevelData& level) {
        // One colour has all the weight, so the refill is sure to be c and can be told from y.
        level.probabilityList = {0, 0, 1};
        level.boardData[0].areaList = {{0, {0, 2}, {0, 0}}};
        level.boardData[0].pathList = {{{{0, 2}, {0, 1}, {0, 0}}}};
        // Without spawners the cells fill from above the area: first comes a y, as drawn there,
        // then the c.
        level.boardData[0].createrList.clear();
    });
}

TEST_F(FallsTest, AJewelOutsideTheAreaComesByItself) {
    BoardUnderTest board("J \n g \n g", [](LevelData& level) {
        // The jewel in row 2 is outside the first area and inside the second. It must not be
        // queued as a piece still to be dropped.
        level.boardData[0].areaList = {{0, {0, 1}, {0, 0}}, {1, {0, 2}, {0, 2}}};
    });
    EXPECT_TRUE(board.board().preDropElementTypes.empty());
}

TEST_F(FallsTest, APathThatBeginsOutsideAllAreasIsEnteredInside) {
    Expect("below two hidden cells", "y \n b \n . \n g", "y \n b \n s \n g", [](LevelData& level) {
        level.boardData[0].areaList = {{0, {0, 1}, {0, 0}}};
        // The spawner sits on the top cell of the area, (0, 1). The gap gets a new piece from
        // there, and the hidden y and b stay where they are.
        level.boardData[0].createrList[0].p = {0, 1};
    });
}

TEST_F(FallsTest, AColourGroupKeepsItsColour) {
    BoardUnderTest board("250 250 250 g p c b r y \n g p c b r y 251 251 251");
    for (int row : {0, 1})
        for (int col : {1, 2}) {
            // Row 0 is the lower line, where the 251s begin at column 6; the 250s of row 1 begin
            // at column 0. The next two cells must match that first one.
            const int first = row ? 0 : 6;
            EXPECT_EQ(board.At(first + col, row).GetColor(), board.At(first, row).GetColor());
        }
}

TEST_F(FallsTest, SpawnersGiveWhatTheirNumberSays) {
    // Maps a spawner's index to the kinds it may give.
    const std::map<int, std::set<int>> gifts{{2, {10}},     {3, {11, 12}},          {4, {13}},
                                             {5, {14}},     {7, {10, 21}},          {8, {10, 11, 12}},
                                             {9, {10, 13}}, {10, {14, 21}},         {11, {10, 11, 12, 13}},
                                             {13, {52}},    {12, {11, 12, 13, 21}}, {1, {1, 2, 3, 4, 5, 6}}};
    BoardUnderTest board("g");
    for (const auto& [index, kinds] : gifts) {
        board.logic->levelData.boardData[0].createrList[0].index = index;
        std::set<int> given;
        // Comparing whole sets asks for two things: no foreign kind appears, and each listed kind
        // turns up at least once in a hundred draws.
        for (int i = 0; i < 100; ++i)
            given.insert(GetHaveElementAndCellTool::RandomCreateElement(board.board(), &board.At(0, 0)));
        EXPECT_EQ(given, kinds) << index;
    }
}

TEST_F(FallsTest, AColumnFallsAsOne) {
    BoardUnderTest board(R"(r
                            g
                            r
                            g
                            r
                            .
                            .)");
    // The first pair measured replaces both values. If no pair were found, 9 and 0 would remain
    // and could not both pass.
    float least = 9, most = 0;
    for (int i = 0; i < 120; ++i) {
        board.logic->updates.Step();
        for (int row = 1; row < 7; ++row) {
            const auto &upper = board.At(0, row).element, &lower = board.At(0, row - 1).element;
            // Pairs with an empty cell are skipped, so the distance is between direct neighbours,
            // whether they move or rest.
            if (!upper || !lower) continue;
            const float distance = upper->position.y - lower->position.y;
            least = std::min(least, distance);
            most = std::max(most, distance);
        }
    }
    EXPECT_NEAR(least, Board::CellSize, 0.01f);
    EXPECT_NEAR(most, Board::CellSize, 0.01f);
}

}  // namespace Match3Core
