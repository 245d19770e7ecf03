#include "game/Match3Core/levels/tutorial/GuideConfig.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/ui/LevelFixture.h"

namespace Match3Core {

struct ShownObstacles : LevelFixture, testing::WithParamInterface<int> {};

/// Views report what they miss as errors, which fail the test.
TEST_P(ShownObstacles, AreExplainedAndBearEveryHit) {
    ASSERT_TRUE(Enter(GetParam()));
    const LevelGuide* guide = GuideConfig::Instance().GetLevelGuide(GetParam());
    ASSERT_TRUE(guide);
    EXPECT_FALSE(guide->pictures.empty());

    for (int round = 0; round < 8 && !Logic().isFinish; ++round) {
        Board& board = *Logic().currentBoard;
        RemoveElementListMessage hits{.board = &board};
        board.EachInArea([&](Cell& cell) {
            hits.list.push_back({.cell = &cell, .isCollect = true, .dealType = ElementDealType::AreaBomb});
        });
        DealElementTool::RemoveElementList(std::move(hits));
        game->Run(2);
    }
}
INSTANTIATE_TEST_SUITE_P(Levels, ShownObstacles,
                         testing::Values(23, 26, 29, 34, 35, 36, 38, 41, 42, 44, 47, 49, 52, 54, 55, 57));

}  // namespace Match3Core
