/*
 * Checks how possible moves are found, weighed and guaranteed on new boards. FindPotentialMatches
 * lists the swaps that make a match, while the powerup lists are filled separately with
 * activations and combinations. The automatic player picks from what was found according to the
 * level's goals, and a board that offers nothing is shuffled. Boards with random colours are tried
 * with many fixed seeds, so a failure can be repeated.
 */
#include <gtest/gtest.h>

#include "engine/core/ErrorWatch.h"
#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

struct ClassicMovesTest : testing::Test {
    engine::Application app;
};

TEST_F(ClassicMovesTest, EveryMoveThatMakesAMatchIsFoundOnce) {
    using enum ChipType;
    struct Move {
        // The slot that the match still lacks, and the slot whose chip is swiped into it.
        IntVector2 missing, swipe;
        ChipType makes;
        bool operator==(const Move&) const = default;
    };
    struct Case {
        const char* what;
        const char* board;
        std::vector<Move> moves;
    };
    // In the line of five, the gap at {2, 0} can be filled from above, which joins all five, or
    // from either side. A chip from the side leaves its own place, so just three in a row remain.
    // RandomChip marks a match that makes no powerup.
    const Case cases[] = {
        {"none", "r b g\n g r b", {}},
        {"a row, from above", "b r g\n r g r", {{{1, 0}, {1, 1}, RandomChip}}},
        {"a line of four, and a plain one",
         "y g r b\n r r b r",
         {{{2, 0}, {2, 1}, HorizontalRocket}, {{2, 0}, {3, 0}, RandomChip}}},
        {"a line of five",
         "y g r b p\n r r b r r",
         {{{2, 0}, {2, 1}, DiscoBall}, {{2, 0}, {3, 0}, RandomChip}, {{2, 0}, {1, 0}, RandomChip}}},
        {"a square, or a row", "r r #\n r b r", {{{1, 0}, {2, 0}, SeekingMissle}, {{1, 0}, {1, 1}, RandomChip}}},
        {"not through a wall", "b r_ g\n r g r", {}},
        {"not with a powerup in the line", "b r g\n r B r", {{{1, 0}, {1, 1}, RandomChip}}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(one.board);
        board.board.potentialMatches.FindPotentialMatches(*board.game);
        std::vector<Move> found;
        for (const auto& move : board.board.potentialMatches.matchesList)
            found.push_back({move.positionOfSlotMissingForMatch(), move.swipeSlot, move.createdPowerup()});
        // Equal counts together with finding each expected move prove that nothing is missing,
        // extra or doubled, whatever the order of the list.
        EXPECT_EQ(found.size(), one.moves.size());
        for (const Move& move : one.moves)
            EXPECT_TRUE(std::find(found.begin(), found.end(), move) != found.end())
                << move.missing.ToString() << move.swipe.ToString();
    }
}

TEST_F(ClassicMovesTest, PowerupsAreSetOffAndMixed) {
    struct Case {
        const char* what;
        const char* board;
        int activations, combines;
    };
    // A lone powerup has five activations: the tap and four swaps. Next to another powerup the
    // swap counts as a combination instead, so "- B" has two taps left. The disco ball has no
    // activation of its own, which leaves one for "D B", the tap on the bomb.
    const Case cases[] = {
        {"a tap and a swap to each side", "r b g\n y - p\n b g r", 5, 0},
        {"two of them: mixed in both orders, named from both sides", "- B", 2, 4},
        {"a disco ball only mixes", "r D b", 0, 2},
        {"a disco ball and a bomb", "D B", 1, 3},
        {"a wall between them", "-] B", 2, 0},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(one.board);
        board.board.powerupActivations.Fill(*board.game);
        board.board.powerupCombines.Fill(*board.game);
        EXPECT_EQ(board.board.powerupActivations.powerups.size(), size_t(one.activations));
        EXPECT_EQ(board.board.powerupCombines.combines.size(), size_t(one.combines));
    }
}

TEST_F(ClassicMovesTest, ThePlayerOfItsOwnServesTheGoalsFirst) {
    ClassicBoard board("b r g b y g\n r g r y b y", [](LevelDefinition& level) {
        level.goals.goals = {{.chipType = ChipType::Chip, .itemColor = ItemColor::Yellow, .collectCount = 9}};
        ClassicBoard::WithoutGravity(level);
    });
    board.Settle();
    board.game->aiPlayer.FindBestMove();
    board.Settle();
    // A red match was open on the left, but the yellow one serves the goal: y and b change places
    // in the fifth column, three yellow chips go, and 9 becomes 6.
    EXPECT_EQ(board.Drawing(), "b r g b b g\nr g r . . .\n");
    EXPECT_EQ(board.game->goals.goals[0]->RemainingCount(), 6);
}

TEST_F(ClassicMovesTest, NewBoardsOfferMovesAndNoMatch) {
    for (const char* drawing : {"? ? ? ? ? ? ?\n ? ? ? ? ? ? ?\n ? ? ? ? ? ? ?\n ? ? ? ? ? ? ?\n ? ? ? ? ? ? ?",
                                "? ? ?\n ? ? ?\n ? ? ?", "? r r ? ?\n ? ? g ? ?\n # g ? g #\n ? ? g ? ?"})
        for (int seed = 1; seed <= 50; ++seed) {
            ClassicBoard board(drawing, nullptr, {.isHudDissabled = true, .randomSeed = seed});
            SCOPED_TRACE(board.Drawing());
            EXPECT_EQ(board.board.findMatches.FindAllMatches().MatchesCount(), 0);
            board.board.potentialMatches.FindPotentialMatches(*board.game);
            EXPECT_GT(board.board.potentialMatches.MatchesCount(), 0);
        }
}

TEST_F(ClassicMovesTest, ALevelMayAskForMoreColoursThanThereAre) {
    ClassicBoard board("? ? ?\n ? ? ?",
                       [](LevelDefinition& level) { level.numChips = std::numeric_limits<int>::max(); });
    // However many colours a level asks for, the list ends with the last real one.
    EXPECT_EQ(board.board.availableColors.back(), ItemColor::Gray);
}

TEST_F(ClassicMovesTest, ABoardWithoutMovesGetsNewColours) {
    ClassicBoard board("r b g y\n g y r b\n r b g y\n g y r b");
    // The shuffle begins within a single step after the board is found to have no moves.
    board.game->isInputActive = false;
    board.Step();
    EXPECT_TRUE(board.board.isShufflingBoard);
    ASSERT_TRUE(board.Settle());
    EXPECT_GT(board.board.potentialMatches.MatchesCount(), 0);
}

TEST_F(ClassicMovesTest, EmptySlotsLendNoColourToANewBoard) {
    for (int seed = 1; seed <= 20; ++seed) {
        ClassicBoard board(". . r g\n # # b y", ClassicBoard::WithoutGravity,
                           {.isHudDissabled = true, .randomSeed = seed});
        board.game->RecolorBoard();
        // Slots without a chip are passed over; they have no colour, and none of the recoloured
        // chips may end up with Unknown because of them.
        for (const Slot* slot : board.game->GetAllPlayingSlots())
            if (slot->chip()) EXPECT_NE(slot->chip()->itemColor, ItemColor::Unknown) << "seed " << seed;
    }
}

TEST_F(ClassicMovesTest, AMoveOntoCarpetIsWorthTheCellsThatItCovers) {
    ClassicBoard board("b r g\n r ga r");
    board.game->FindMoves();
    // The slot data of the goals has to be filled before a move is scored against it.
    board.game->goals.FillSlotData(*board.game);
    const auto& move = board.board.potentialMatches.matchesList.at(0);
    // The match covers three cells, but the middle one already has carpet, so two count.
    EXPECT_EQ(move.GetActionScore(*board.game, board.game->goals).goalsCount, 2);
}

TEST_F(ClassicMovesTest, ThePlayerOfItsOwnTellsWhatItWeighedWhenAskedTo) {
    ClassicBoard board("b r g\n r g r", nullptr, {.isAIDebug = true, .isHudDissabled = true, .randomSeed = 1});
    engine::ErrorWatch errors;
    board.game->aiPlayer.FindBestMove();
    // The report arrives through the error channel as one message. The size is asserted first
    // because the next line reads element 0.
    ASSERT_EQ(errors.Unexpected().size(), 1u);
    EXPECT_TRUE(errors.Unexpected()[0].ends_with("DEBUG END 1"));
    // The level sets no goal, so the one possible move is counted as a turn without a useful move.
    EXPECT_EQ(board.board.gameStats.noUsefulMovesTurns, 1);
}

TEST_F(ClassicMovesTest, WithOneColourANewBoardBeginsWithAMatchAndSaysSo) {
    // The watch comes before the board, as the message is sent during construction. With a single
    // colour, three slots in a row cannot avoid a match, so the board is still built and the
    // failure is reported.
    engine::ErrorWatch errors;
    const ClassicBoard board("? ? ?", [](LevelDefinition& level) { level.numChips = 1; });
    EXPECT_EQ(board.Drawing(), "r r r\n");
    ASSERT_EQ(errors.Unexpected().size(), 1u);
    EXPECT_TRUE(errors.Unexpected()[0].ends_with("Can't generate slots that are free of matches"));
}

}  // namespace QzMatch3
