#include "game/Match3Core/element/ElementBehaviour.h"

#include <gtest/gtest.h>

#include "game/Match3Core/runtime/Rules.h"
#include "tests/game/Match3Core/runtime/BoardUnderTest.h"

namespace Match3Core {

namespace {
struct Behaviours : testing::Test {
    engine::Application app;
};
/// Takes up 2 x 2 cells and counts its hits.
struct Gadget : ElementBehaviour {
    int hits = 0;
    void Trigger(MatchState&) override { ++hits; }
};
}  // namespace

TEST_F(Behaviours, LevelsAndCodesGoTogether) {
    BoardUnderTest board(R"(34 g b
                            r  b g)");
    ElementBehaviour& box = *board.At(0, 1).element->behaviour;
    box.Downgrade(false);
    EXPECT_EQ(box.element->color, 33);
    EXPECT_EQ(box.elementLevel, 3);
    box.Upgrade(0);
    box.Upgrade(-2);
    EXPECT_EQ(box.elementLevel, 3);
    box.Downgrade(true);
    EXPECT_EQ(box.element->color, 30);
    EXPECT_TRUE(box.IsCanDestroy());
    box.MarkedForDestruction(false);
    box.Upgrade(2);
    EXPECT_TRUE(box.IsMarkedForDestruction());
}

TEST_F(Behaviours, AGadgetTakesTheHitsOfAllItsCells) {
    BoardUnderTest board(R"(r   g   b g
                            999 999 g b
                            999 999 b g)");
    const auto gadget = engine::Make<Gadget>();
    Cell& anchor = board.At(0, 1);
    anchor.topElement = engine::Make<Element>(board.board(), ElementType::Petard, 1, 0);
    anchor.topElement->behaviour = gadget;
    gadget->element = anchor.topElement.Get();
    ElementBehaviourExtensions::SetTopElementBlocked(*gadget);
    EXPECT_TRUE(board.At(1, 0).Blocked());
    EXPECT_FALSE(board.At(2, 0).Blocked());
    for (Cell* cell : {&anchor, &board.At(1, 1), &board.At(0, 0), &board.At(1, 0), &board.At(2, 0)})
        DealElementTool::RemoveElement(board.board(), {.cell = cell});
    EXPECT_EQ(gadget->hits, 4);
}

TEST_F(Behaviours, ACrateWearsDownCountsAndMakesRoom) {
    BoardUnderTest board(R"(g  b g b
                            32 r c r
                            b  g b g)",
                         [](LevelData& level) { level.targetList[18] = 1; });
    Cell& crate = board.At(0, 1);
    DealElementTool::RemoveElement(board.board(), {.cell = &crate});
    EXPECT_TRUE(board.Settle());
    EXPECT_EQ(crate.GetColor(), 31);
    EXPECT_FALSE(board.logic->isFinish);
    DealElementTool::RemoveElement(board.board(), {.cell = &crate});
    board.Run(1);
    EXPECT_TRUE(board.logic->isFinish);
    EXPECT_TRUE(crate.element && crate.element->IsStandard());  // what lay above came down
}

}  // namespace Match3Core
