#include <gtest/gtest.h>

#include "game/match3_classic/model/Blockers.h"
#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

struct ClassicBlockersTest : testing::Test {
    engine::Application app;
};

/// What a slot still has after a hit of each kind.
TEST_F(ClassicBlockersTest, EachTakesItsOwnHits) {
    struct Case {
        const char* what;
        const char* slot;
        int match, blast, besideMatch, besideBlast, besideDisco;  // layers left after one hit
        bool isPieceSpared;                                       // by the first hit on the slot
    };
    const Case cases[] = {
        {"a box", "rx2", 1, 1, 1, 2, 1, true},
        {"a net, always of one layer", "rn3", 0, 0, 0, 1, 0, true},
        {"a chain feels nothing beside it", "rc2", 1, 1, 2, 2, 2, true},
        {"ice likewise", "ri2", 1, 1, 2, 2, 2, true},
        {"a basket", "rk2", 1, 1, 1, 2, 1, true},
        {"snow", "rs", 0, 0, 0, 1, 0, true},
        {"a bubble", "rw", 0, 0, 0, 1, 0, true},
        {"a rock wears down under blasts only", "Rt1", 2, 1, 2, 2, 2, false},
        {"its last layer goes beside a match", "R", 0, 0, 0, 1, 0, false},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        const SlotDestroyParams match, blast{.isHitByBomb = true, .bombType = ChipType::Bomb},
            disco{.isHitByBomb = true, .bombType = ChipType::DiscoBall, .isBombAllowingNeighbourDestroy = true};
        const auto left = [&](SlotDestroyParams params, bool isBeside) {
            ClassicBoard board(std::string(one.slot) + " b");
            Slot& slot = board.At(0, 0);
            if (isBeside)
                slot.OnDestroyNeighbourSlot(board.At(1, 0), params);
            else
                slot.OnDestroySlot(params);
            if (one.isPieceSpared) EXPECT_TRUE(slot.chip());
            return slot.totalBlockerLevel();
        };
        EXPECT_EQ(left(match, false), one.match);
        EXPECT_EQ(left(blast, false), one.blast);
        EXPECT_EQ(left(match, true), one.besideMatch);
        EXPECT_EQ(left(blast, true), one.besideBlast);
        EXPECT_EQ(left(disco, true), one.besideDisco);
    }
}

TEST_F(ClassicBlockersTest, TheLastLayerOfANetLetsTheHitThroughToAPickup) {
    for (const auto& [slot, isCollected] : {std::pair("un", true), {"uk", true}, {"ux", false}, {"uc", false}}) {
        SCOPED_TRACE(slot);
        ClassicBoard board(std::string(slot) + " b");
        board.At(0, 0).OnDestroySlot({});
        EXPECT_EQ(!board.At(0, 0).chip(), isCollected);
    }
}

TEST_F(ClassicBlockersTest, WhatTheyHoldStaysWhereItIs) {
    struct Case {
        const char* what;
        const char* before;
        const char* after;
    };
    const Case cases[] = {
        {"a box does not fall, and nothing falls in", "r\n bx\n .", "r\nb\n.\n"},
        {"ice falls with its chip", "ri\n .", ".\nr\n"},
        {"a basket falls with its chip", "rk\n .", ".\nr\n"},
        {"a rock is no place for others", "r\n R\n .", "r\n.\n.\n"},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        ClassicBoard board(one.before);
        ASSERT_TRUE(board.Settle());
        EXPECT_EQ(board.Drawing(), one.after);
        for (Slot* slot : board.game->GetAllPlayingSlots())
            for (const auto& component : slot->components())
                EXPECT_EQ(component->transform.localPosition, slot->localPositionOfCenter());
    }
}

TEST_F(ClassicBlockersTest, WhatTheyHoldIsDrawnSmaller) {
    const float held = Match3Game::settings().generalSettings.trapScaleMult;
    for (const auto& [drawing, scale] : {std::pair{"r", 1.f}, {"ri", held}, {"rk", held}, {"rn", held}}) {
        ClassicBoard board(drawing, nullptr, {.randomSeed = 1});
        board.Step();
        EXPECT_FLOAT_EQ(board.At(0, 0).chip()->transform.slotLocalScale.x, scale) << drawing;
    }
}

TEST_F(ClassicBlockersTest, AnEmptyBasketFallsAndGivesItsPlaceFreeWhenItBreaks) {
    ClassicBoard board("r\n .k\n .");
    EXPECT_EQ(board.At(0, 1).GetSlotComponent<BasketBlocker>()->transform.localPosition,
              board.At(0, 1).localPositionOfCenter());
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(board.At(0, 0).maxBlockerLevel(), 1);
    EXPECT_EQ(board.Drawing(), ".\nr\n.\n");
    board.At(0, 0).OnDestroySlot({});
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(board.Drawing(), ".\n.\nr\n");
}

TEST_F(ClassicBlockersTest, LayersCountForTheirGoal) {
    ClassicBoard board("Rt2 rx2 b", [](LevelDefinition& level) {
        level.goals.goals = {{.chipType = ChipType::RockBlocker}, {.chipType = ChipType::Box}};
    });
    const auto& goals = board.game->goals.goals;
    EXPECT_EQ(goals[0]->RemainingCount(), 3);
    EXPECT_EQ(goals[1]->RemainingCount(), 2);
    for (int i = 0; i < 3; ++i)
        for (int x : {0, 1}) board.At(x, 0).OnDestroySlot({.isHitByBomb = true, .bombType = ChipType::Bomb});
    EXPECT_TRUE(board.game->goals.isAllGoalsComplete());
}

TEST_F(ClassicBlockersTest, BuriedThingsAreDugOutWhenNothingCoversThem) {
    ClassicBoard board("r b g\n gl2 gl y", [](LevelDefinition& level) {
        level.burriedElements.elements = {{{0, 0}, {1, 2}, Orientation::Horizontal}};
        level.goals.goals = {{.chipType = ChipType::BurriedElement}};
    });
    GoalBase& goal = *board.game->goals.goals[0];
    EXPECT_EQ(goal.CountAtStart(), 2);
    board.At(1, 0).OnDestroySlot({});
    EXPECT_EQ(goal.RemainingCount(), 1);
    board.At(0, 0).OnDestroySlot({});
    EXPECT_EQ(goal.RemainingCount(), 1);
    board.At(0, 0).OnDestroySlot({});
    EXPECT_EQ(goal.RemainingCount(), 0);
}

TEST_F(ClassicBlockersTest, AMatchCarriesCarpetToAllItsSlots) {
    ClassicBoard board("b r g ?\n ra g r y", [](LevelDefinition& level) {
        level.goals.goals = {{.chipType = ChipType::Carpet}};
        ClassicBoard::WithoutGravity(level);
    });
    GoalBase& goal = *board.game->goals.goals[0];
    EXPECT_EQ(goal.CountAtStart(), 7);
    board.Swap(1, 1, IntVector2::down);
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(goal.RemainingCount(), 5);
    EXPECT_TRUE(board.At(2, 0).hasCarpet());
}

TEST_F(ClassicBlockersTest, BubblesSpreadAfterAMoveThatBurstNone) {
    const auto bubbles = [](ClassicBoard& board) {
        const Slots all = board.game->GetAllPlayingSlots();
        return std::count_if(all.begin(), all.end(),
                             [](const Slot* slot) { return slot->GetSlotComponent<BubblesPieceBlocker>(); });
    };
    ClassicBoard board("b r g y\n r g r y\n b y g bw\n y b y g", ClassicBoard::WithoutGravity);
    board.Swap(1, 3, IntVector2::down);
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(bubbles(board), 2);
    EXPECT_FALSE(board.game->isUserInteractionSuspended());

    ClassicBoard bursting("b r g y\n r g rw y\n r b y b", ClassicBoard::WithoutGravity);
    bursting.At(2, 1).OnDestroySlot({});
    bursting.game->OnUserMadeMove();
    ASSERT_TRUE(bursting.Settle());
    EXPECT_EQ(bubbles(bursting), 0);
}

TEST_F(ClassicBlockersTest, AMonsterEatsItsFillAndLeaves) {
    ClassicBoard board("r r b r\n . . g y", [](LevelDefinition& level) {
        level.monsterElements.elements = {{{0, 0}, {2, 1}, ItemColor::Red, 2}};
        level.goals.goals = {{.chipType = ChipType::MonsterBlocker, .itemColor = ItemColor::Red}};
        ClassicBoard::WithoutGravity(level);
    });
    EXPECT_TRUE(board.At(1, 0).isSlotSwapSuspended());
    for (int x : {0, 1, 3}) board.At(x, 1).OnDestroySlot({});
    ASSERT_TRUE(board.Settle());
    EXPECT_TRUE(board.game->goals.isAllGoalsComplete());
    EXPECT_TRUE(board.At(1, 0).components().empty());
}

TEST_F(ClassicBlockersTest, APotSendsFlowersAtItsThirdHit) {
    ClassicBoard board("r b g\n y G y\n g r b", ClassicBoard::WithoutGravity);
    const auto flowers = [&] {
        const Slots all = board.game->GetAllPlayingSlots();
        return std::count_if(all.begin(), all.end(),
                             [](const Slot* slot) { return slot->chip() && slot->chip()->hasGrowingElement; });
    };
    for (int hit = 1; hit <= 3; ++hit) {
        SlotDestroyParams match;
        board.At(1, 1).OnDestroyNeighbourSlot(board.At(0, 1), match);
        ASSERT_TRUE(board.Settle());
        EXPECT_EQ(flowers(), hit < 3 ? 0 : 3);
    }
}

TEST_F(ClassicBlockersTest, HatsBringOutWhatTheyHold) {
    ClassicBoard board("H b g\n 1m2 y r\n b g y", [](LevelDefinition& level) {
        level.goals.goals = {{.chipType = ChipType::BunnyChip, .collectCount = 2},
                             {.chipType = ChipType::Chip, .collectCount = 99}};
        ClassicBoard::WithoutGravity(level);
    });
    for (int i = 0; i < 2; ++i) {
        for (int y : {1, 2}) {
            SlotDestroyParams match;
            board.At(0, y).OnDestroyNeighbourSlot(board.At(1, y), match);
        }
        ASSERT_TRUE(board.Settle());
    }
    EXPECT_TRUE(board.game->goals.goals[0]->IsComplete());
    EXPECT_EQ(std::count_if(board.board.slots.begin(), board.board.slots.end(),
                            [](const auto& s) { return s->chip() && s->chip()->chipType == ChipType::Bomb; }),
              2);
    EXPECT_TRUE(board.At(0, 1).components().empty());
}

TEST_F(ClassicBlockersTest, ABeltMovesOnceAfterEachMove) {
    const auto belt = [](LevelDefinition& level) {
        for (int x = 0; x < 4; ++x) {
            auto& cell = *level.GetSlot({x, 0});
            cell.isPartOfConveyor = true;
            cell.conveyorDirection = IntVector2::right;
        }
        ClassicBoard::WithoutGravity(level);
    };
    ClassicBoard board("b r g y\n r g r y\n g y b _", belt);
    board.game->isInputActive = false;
    board.Run(1);
    EXPECT_EQ(board.Drawing(), "b r g y\nr g r y\ng y b .\n");
    board.game->OnUserMadeMove();
    board.Run(1);
    ASSERT_EQ(board.Drawing(), "b r g y\nr g r y\n. g y b\n");
    EXPECT_FALSE(board.At(0, 0).CanAcceptFallingChip());  // the gap has come round
    EXPECT_EQ(board.At(3, 0).chip()->transform.localPosition, board.At(3, 0).localPositionOfCenter());
}

TEST_F(ClassicBlockersTest, FurtherFallingPickupsComeForEachThatWasRescued) {
    ClassicBoard board("f*\n .\n .!", [](LevelDefinition& level) {
        level.extraFallingElements.fallingElementsList.resize(1);
        level.GetSlot({0, 2})->generatorSettings.maxFallingElementsToGenerate = 3;
        level.goals.goals = {{.chipType = ChipType::FallingGingerbreadMan}};
    });
    EXPECT_EQ(board.game->goals.goals[0]->CountAtStart(), 2);
    board.Run(3);
    EXPECT_EQ(board.At(0, 2).generatedFallingElements, 1);
}

}  // namespace QzMatch3
