/*
 * Swaps pairs of special pieces and checks what the pair clears and how its pieces are counted for
 * quests. The first test puts each ordered pair into one fixed drawing, lets After play the swap,
 * and compares the resulting drawing with a table. The second plays short two-row boards and reads
 * the totals from the quest adapter. In both, drops are switched off and the logic is marked
 * finished before the move, so that only the pair's own effect shows.
 */
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "game/Match3Core/ui/Match3Entry.h"
#include "game/Match3Core/ui/Match3QuestAdapter.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

namespace {

struct Effect {
    std::vector<const char*> pairs;  // the piece that is swapped and, to its right, its partner
    const char* after;
};

/// Nothing falls, so that a drawing shows what the pair reached. There are few pieces of a colour among the crates.
constexpr const char* before = R"(x x x x x x x x x x x
                                  x x r x x x x x x x x
                                  x x x x x x x x r x x
                                  x x x x 1 2 x x x x x
                                  x x x x x x x x x x x
                                  x r x x x x x x x x x
                                  x x x x x x x x x x x)";

// Plays one swap and returns the drawing it leaves. The application, the seed and the board are
// set up anew on each call, so one pair cannot influence the next.
std::string After(const char* signs) {
    engine::Application app;
    // Flying bombs pick their targets with chance involved, and the expected drawings hold for
    // this seed. With it a carried piece goes off at the bottom left cell: a rocket clears row 0
    // or column 0, and of an area bomb's 5 by 5 square only the 3 by 3 corner lies on the board.
    engine::Random::Play().Seed(7);
    std::string drawing = before;
    // The digits mark columns 4 and 5 of row 3 and occur nowhere else in the drawing. The first
    // sign is the piece that moves.
    drawing[drawing.find('1')] = signs[0];
    drawing[drawing.find('2')] = signs[1];
    BoardUnderTest board(drawing);
    for (Cell& cell : board.board().Cells()) cell.CanDoDrop = false;
    board.logic->isFinish = true;
    // The moved piece lands on column 5, so crosses and squares made by two pieces are centred
    // there and not on column 4.
    board.Swap(4, 3, Direction::Right);
    board.Run(12);
    EXPECT_EQ(board.board().movingCount.Count() + board.logic->BlockCount.Count(), 0)
        << signs << board.board().movingCount.Names();
    // The whole combination costs the player a single move, however many pieces go off in it.
    EXPECT_EQ(board.logic->TotleMoveCount(), 1) << signs;
    return board.Drawing();
}

}  // namespace

TEST(Combinations, EveryPairHasItsEffect) {
    // Pairs that end alike in both orders share an entry. A colour bomb with a rocket or an area
    // bomb needs one for each order, because the partner or the colour bomb stands elsewhere after
    // the swap. In "AC" the area bomb lands on column 5 and reaches columns 3 to 7, in "CA" on
    // column 4 and reaches 2 to 6, so (7, 1) is cleared only in the first.
    const Effect effects[] = {
        {{"FF"}, R"(x x x x x x x x x x x
                x x r x x x . . x . x
                x x x x x . x x r x x
                x x x x . . . x x x x
                x x x x x . x x x x x
                x r x x x x x x x x x
                x x x x x x x x x x x)"},  // two flying bombs burst and hit three cells
        {{"F-", "-F"}, R"(x x x x x x x x x x x
                x x r x x x x x x x x
                x x x x x . x x r x x
                x x x x . . . x x x x
                x x x x x . x x x x x
                x r x x x x x x x x x
                . . . . . . . . . . .)"},  // a flying bomb carries the rocket
        {{"F|", "|F"}, R"(. x x x x x x x x x x
                . x r x x x x x x x x
                . x x x x . x x r x x
                . x x x . . . x x x x
                . x x x x . x x x x x
                . r x x x x x x x x x
                . x x x x x x x x x x)"},
        {{"FA", "AF"}, R"(x x x x x x x x x x x
                x x r x x x x x x x x
                x x x x x . x x r x x
                x x x x . . . x x x x
                . . . x x . x x x x x
                . . . x x x x x x x x
                . . . x x x x x x x x)"},  // ... or the area bomb
        {{"FC", "CF"}, R"(x x . x x x x x x x x
                x . . . x x x x . . x
                x x . x . . x . . . x
                x x x . . . . x . x x
                x . x x . . x x x x x
                . . . x x x x x x . x
                x . x . x x x x x . x)"},  // a colour turns into flying bombs
        {{"--", "-|", "|-", "||"}, R"(x x x x x . x x x x x
                x x r x x . x x x x x
                x x x x x . x x r x x
                . . . . . . . . . . .
                x x x x x . x x x x x
                x r x x x . x x x x x
                x x x x x . x x x x x)"},  // rockets cross
        {{"-A", "|A", "A-", "A|"}, R"(x x x x . . . x x x x
                x x r x . . . x x x x
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                x r x x . . . x x x x
                x x x x . . . x x x x)"},  // three rows and three columns
        {{"-C", "|C"}, R"(x x . x x x x x . x x
                x x . x x x x x . x x
                x x . x . x x x . x x
                . . . . . . . . . . .
                x x . x . x x x . x x
                . . . . . . . . . . .
                x x . x x x x x . x x)"},  // a colour turns into rockets
        {{"AA"}, R"(x x . . . . . . . x x
                x x . . . . . . . x x
                x x . . . . . . . x x
                x x . . . . . . . x x
                x x . . . . . . . x x
                x r . . . . . . . x x
                x x . . . . . . . x x)"},  // a wider square
        {{"AC"}, R"(. . . . . x . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . x x x
                . . . . x x x x x x x)"},  // a colour turns into area bombs
        {{"C-", "C|"}, R"(x x . x x x x x . x x
                x x . x x x x x . x x
                x x . x x . x x . x x
                . . . . . . . . . . .
                x x . x x . x x . x x
                . . . . . . . . . . .
                x x . x x x x x . x x)"},
        {{"CA"}, R"(. . . . . x . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . x x x x
                . . . . x x x x x x x)"},
        {{"CC"}, R"(. . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .
                . . . . . . . . . . .)"},  // everything
    };
    size_t pairs = 0;
    for (const Effect& effect : effects)
        for (const char* pair : effect.pairs) {
            EXPECT_EQ(After(pair), BoardUnderTest::Tidy(effect.after)) << pair;
            ++pairs;
        }
    // Five special pieces in either place make 5 * 5 = 25 ordered pairs, so a pair dropped from
    // the table fails here.
    EXPECT_EQ(pairs, 25u);
}

TEST(Combinations, EachSpecialPieceCountsOnceForQuestsHoweverItGoesOff) {
    // The expected counts cover special pieces only. For "C A" the two red pieces in the top row
    // become area bombs and join the one in the pair, which makes 3.
    const std::pair<const char*, std::map<int, int>> cases[] = {
        {"- x", {{ElementType::HorizontalBomb, 1}}},
        {"- |", {{ElementType::HorizontalBomb, 1}, {ElementType::VerticalBomb, 1}}},
        {"F A", {{ElementType::FlyBomb, 1}, {ElementType::AreaBomb, 1}}},
        {"C C", {{ElementType::ColorBomb, 2}}},
        {"C A", {{ElementType::AreaBomb, 3}, {ElementType::ColorBomb, 1}}},  // the red pieces turn into area bombs
    };
    for (const auto& [pair, expected] : cases)
        for (const bool madeByMatch : {true, false}) {
            engine::Application app;
            // Created within the round and before the board, so that the adapter is there when the
            // pieces go off and holds no counts from another case.
            const auto quests = engine::NewObject("Entry")->Add<Match3Entry>()->Get<Match3QuestAdapter>();
            BoardUnderTest board(fmt::format("r x x x x x r \n x x {} x x x", pair));
            for (Cell& cell : board.board().Cells()) {
                cell.CanDoDrop = false;
                // A colour of -1 stands for a piece made by a match; the others keep what the
                // level gave them. Both kinds must be counted alike.
                if (cell.element->IsBomb() && madeByMatch) cell.element->color = -1;
            }
            board.logic->isFinish = true;
            // The pair fills columns 2 and 3 of the bottom row. Two special pieces are swapped
            // with each other; a lone one, as in "- x", is set off by a double click.
            if (board.At(3, 0).element->IsBomb())
                board.Swap(2, 0, Direction::Right);
            else
                board.At(2, 0).element->ProcessDoubleClick();
            board.Run(12);
            std::map<int, int> counted = quests->Collected();
            // Ordinary pieces and crates hit by the blasts are counted as well. Dropping the kinds
            // below FlyBomb relies on the special pieces having values from FlyBomb upwards.
            std::erase_if(counted, [](const auto& kind) { return kind.first < ElementType::FlyBomb; });
            EXPECT_EQ(counted, expected) << pair << (madeByMatch ? ", made by matches" : ", given by the level");
        }
}

}  // namespace Match3Core
