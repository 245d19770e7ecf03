#include <gtest/gtest.h>

#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/screen/PreGameDialog.h"
#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

struct ClassicGoalsTest : testing::Test {
    engine::Application app;
};

TEST_F(ClassicGoalsTest, AMissileFliesWhereItHelpsMost) {
    struct Case {
        const char* what;
        const char* board;
        std::vector<GoalConfig> goals;
        std::vector<IntVector2> targets;
    };
    const Case cases[] = {
        {"chips of the wanted colour",
         "r b r\n g y b",
         {{.itemColor = ItemColor::Blue, .collectCount = 5}},
         {{2, 0}, {1, 1}}},
        {"boxes rather than chips",
         "r bx r\n g y b",
         {{.itemColor = ItemColor::Blue, .collectCount = 5}, {.chipType = ChipType::Box}},
         {{1, 1}}},
        {"the way of a falling pickup", "f b\n r g\n y r!", {{.chipType = ChipType::FallingGingerbreadMan}}, {{0, 1}}},
        {"blockers when nothing is left to collect", "rx2 b\n yc g", {}, {{0, 1}}},
        {"nowhere", "r b\n y g", {}, {}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        static std::vector<GoalConfig> goals;
        goals = one.goals;
        ClassicBoard board(one.board, [](LevelDefinition& level) { level.goals.goals = goals; });
        std::vector<IntVector2> targets;
        for (const Slot* slot : board.game->goals.BestSlotsForSeekingMissle(*board.game, board.At(0, 0)))
            targets.push_back(slot->position);
        EXPECT_EQ(targets, one.targets);
    }
}

TEST_F(ClassicGoalsTest, CarpetIsWantedOnlyWhereItCanLie) {
    for (const auto& [drawing, cells] : {std::pair{"ra b g", 2},
                                         {"ra bx gi", 2},
                                         {"ra G b", 1},
                                         {"ra H b", 1},
                                         {"ra 1 b", 1},
                                         {"ra 1m2 b", 2},
                                         {"ra _ b", 1},
                                         {"ra bh g", 1}}) {
        ClassicBoard board(drawing,
                           [](LevelDefinition& level) { level.goals.goals = {{.chipType = ChipType::Carpet}}; });
        EXPECT_EQ(board.game->goals.goals[0]->CountAtStart(), cells) << drawing;
    }
}

TEST_F(ClassicGoalsTest, TheDialogBeforeAStageCountsWhatIsOnTheBoard) {
    LevelDefinition level;
    LevelDrawing::Draw(level, "rx gx2 b\n ra Rt1 bx");
    for (const ChipType kind : {ChipType::Box, ChipType::Carpet, ChipType::RockBlocker})
        level.goals.goals.push_back({.chipType = kind});
    PreGameDialog::StageGoalsConfig stage;
    stage.Add(level);
    std::vector<int> counts;
    for (const GoalConfig& goal : stage.goals) counts.push_back(goal.collectCount);
    EXPECT_EQ(counts, (std::vector{4, 5, 2}));
}

TEST_F(ClassicGoalsTest, TheLastPieceWinsAlsoWithTheLastMove) {
    for (const int needed : {3, 4}) {
        static int count;
        count = needed;
        ClassicBoard board("b r g\n r g r", [](LevelDefinition& level) {
            ClassicBoard::WithoutGravity(level);
            level.goals = {1, {{.itemColor = ItemColor::Red, .collectCount = count}}};
        });
        std::optional<bool> isWon;
        board.game->ended.Add([&](bool win) { isWon = win; });
        board.Swap(1, 1, IntVector2::down);
        board.Run(3);
        EXPECT_EQ(isWon, needed == 3);
        EXPECT_TRUE(board.game->isUserInteractionSuspended());
        board.game->ContinueGameAfterAddMoves(5);
        board.Step();
        EXPECT_EQ(board.game->isUserInteractionSuspended(), needed == 3);
    }
}

TEST_F(ClassicGoalsTest, ASlotHelpsAGoalByWhatLiesInItOrBesideIt) {
    ClassicBoard board("r g yx\n b g .", [](LevelDefinition& level) {
        level.monsterElements.elements.push_back({{2, 0}, {1, 1}, ItemColor::Blue, 2});
        level.goals.goals = {{.chipType = ChipType::Box},
                             {.chipType = ChipType::MonsterBlocker, .itemColor = ItemColor::Blue}};
    });
    Match3Goals& goals = board.game->goals;
    goals.FillSlotData(*board.game);
    EXPECT_TRUE(goals.IsDestroyingSlotCompleatingAGoal(&board.At(0, 0), false)) << "food for the monster";
    EXPECT_FALSE(goals.IsDestroyingSlotCompleatingAGoal(&board.At(0, 1), true));
    EXPECT_FALSE(goals.IsDestroyingSlotCompleatingAGoal(&board.At(1, 1), false));
    EXPECT_TRUE(goals.IsDestroyingSlotCompleatingAGoal(&board.At(1, 1), true)) << "the box beside it";
}

}  // namespace QzMatch3
