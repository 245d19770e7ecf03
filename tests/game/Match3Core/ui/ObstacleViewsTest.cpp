#include "engine/render/SpriteRenderer.h"
#include "game/Match3Core/levels/tutorial/GuideConfig.h"
#include "game/Match3Core/runtime/BoardView.h"
#include "game/Match3Core/runtime/PieceView.h"
#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/ShownBoard.h"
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

TEST(ShownObstacle, WhatIsLeftOfItFliesToItsGoal) {
    for (const ElementType kind : {ElementType::Stone_0, ElementType::Pinata_Sugar}) {
        engine::Application app;
        LevelData level = BoardUnderTest::LevelOf(fmt::format("g b g\nb g b\n{0} c {0}", int(kind)));
        level.targetList.assign(66, 9);
        const ShownBoard shown(level);
        ASSERT_TRUE(shown.Settle());
        DealElementTool::RemoveElement(shown.board(), {.cell = &shown.At(0, 0), .dealType = ElementDealType::AreaBomb});
        shown.Run(0.6f);
        const auto flies = [&](const engine::Ref<engine::SpriteRenderer>& picture) {
            return picture->sprite == BoardView::Picture(kind) && !picture->GetInParents<PieceView>();
        };
        EXPECT_TRUE(std::ranges::any_of(engine::FindAll<engine::SpriteRenderer>(), flies)) << int(kind);
    }
}

}  // namespace Match3Core
