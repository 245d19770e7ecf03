#include "game/Match3Core/levels/PotentialMatches.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/Match3Core/levels/AIPlayer.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

struct PotentialMatchesTest : testing::Test {
    engine::Application app;

    /// Each swap as from->to:kind.
    static std::vector<std::string> SwapsIn(Board& board) {
        PotentialMatches search;
        search.FindPotentialMatches(board);
        std::vector<std::string> swaps;
        for (const CompoundSlotsSet& match : search.matchesList) {
            constexpr const char* kinds[] = {"match", "colour", "area", "rocket", "fly"};
            swaps.push_back(match.swipeSlot.ToString() + "->" + match.positionOfSlotMissingForMatch.ToString() + ":" +
                            kinds[int(match.matchType())]);
        }
        return swaps;
    }
};

TEST_F(PotentialMatchesTest, FindsEverySwapAndWhatItMakes) {
    struct Case {
        const char* board;
        std::vector<std::string> swaps;
    };
    const Case table[] = {
        // A gap between two pairs may also be filled from within its line.
        {R"(y b r c b
            r r p r r
            b y c p y)",
         {"(3,1)->(2,1):match", "(2,2)->(2,1):colour", "(1,1)->(2,1):match"}},
        {R"(b p r y c
            r r c r p
            p b y b y)",
         {"(3,1)->(2,1):match", "(2,2)->(2,1):rocket"}},
        {R"(p g c y b
            b r y c p
            r c r r y
            y r b y c)",
         {"(1,2)->(1,1):rocket", "(1,0)->(1,1):rocket", "(0,1)->(1,1):area", "(2,1)->(1,1):match"}},
        {R"(c y p b
            r r g p
            r c r b
            y p b c)",
         {"(1,2)->(1,1):match", "(2,1)->(2,2):match", "(2,1)->(1,1):fly"}},
        {R"(b p y b
            r r c r
            p y b p)",
         {"(3,1)->(2,1):match"}},
    };
    for (const Case& c : table) {
        SCOPED_TRACE(c.board);
        BoardUnderTest board(c.board);
        EXPECT_THAT(SwapsIn(board.board()), testing::ElementsAreArray(c.swaps));
    }
}

TEST_F(PotentialMatchesTest, WallsAndOtherAreasTakeNoPart) {
    constexpr const char* drawing = R"(b p y b
                                       r r c r
                                       p y b p)";
    BoardUnderTest walled(drawing);
    walled.At(3, 1).SetWall(Direction::Left, true);
    EXPECT_TRUE(SwapsIn(walled.board()).empty());

    BoardUnderTest elsewhere(drawing);
    elsewhere.board().levelRowStart = 2;
    EXPECT_TRUE(SwapsIn(elsewhere.board()).empty());
}

TEST_F(PotentialMatchesTest, TellsWhatItHasSearched) {
    PotentialMatches search;
    EXPECT_EQ(search.ToString(), "Empty Board");
    BoardUnderTest board("g A c\nr r p\nb y r");
    search.FindPotentialMatches(board.board());
    EXPECT_EQ(search.MatchesCount(), 1);
    EXPECT_EQ(search.ToString(), "Board Size: 3x3\n  1  -  3\n  5  5  2\n  4  6  5\n");
    EXPECT_THAT(search.board.ToString(), testing::StartsWith("(0, 0\n(1, 0\n"));

    PowerUpActivations bombs;
    bombs.Fill(board.board());
    EXPECT_EQ(std::ranges::count_if(bombs.powerups, &PowerUpActivation::isSwipe), 3);
    EXPECT_TRUE(bombs.powerups.front().isTap());

    AIPlayer player;
    player.isAIDebug = true;  // listing the moves sorts them, and must not lose the chosen one
    EXPECT_TRUE(player.FindBestMove(board.board()));
    board.Run(1);
    EXPECT_EQ(board.logic->TotleMoveCount(), 1);
}

TEST_F(PotentialMatchesTest, AHintNamesThePiecesOfTheBestMove) {
    BoardUnderTest plain(R"(b p y b
                            r r c r
                            p y b p)");
    PotentialMatchSelector selector;
    RemoveCheckInfo hint = selector.GetTargetMatchList(plain.board());
    ASSERT_TRUE(hint);
    EXPECT_EQ(hint.list.size(), 3u);
    EXPECT_EQ(hint.owner, plain.At(3, 1).element);
    ASSERT_EQ(hint.otherList.size(), 1u);
    EXPECT_EQ(hint.otherList.front(), plain.At(2, 1).element);

    // Two special pieces side by side come before everything else.
    BoardUnderTest special(R"(b p y b
                              r r c r
                              p A - p)");
    hint = selector.GetTargetMatchList(special.board());
    ASSERT_TRUE(hint);
    EXPECT_THAT(hint.list, testing::UnorderedElementsAre(special.At(1, 0).element, special.At(2, 0).element));
}

}  // namespace Match3Core
