/*
 * Plays small drawn boards to check belts, falling pieces, goals, powerups, hats and player tools.
 * A test draws a board, often adjusting the level through a callback before the board is built,
 * and then acts by a swap, a tap, a tool or a direct OnDestroySlot. Run advances by a given time
 * to look at an animation half-way, while Settle plays on until the board rests and tells whether
 * it did. Results are read from Drawing, from the goals or from the slots' components.
 */
#include "engine/core/ErrorWatch.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/actions/PlayerPowerups.h"
#include "game/match3_classic/model/Blockers.h"
#include "game/match3_classic/model/ConveyorBelts.h"
#include "game/match3_classic/model/MagicHat.h"
#include "tests/engine/EngineTest.h"
#include "tests/game/match3_classic/ClassicBoard.h"

using namespace engine;

namespace QzMatch3 {

namespace {
using Belt = ConveyorBeltBoardComponent;

// Turns the whole bottom row into one belt that runs to the right and is open at both ends.
// Gravity is switched off, so a test that wants something to fall on the belt has to switch it on
// again for that slot.
void BeltAtTheBottom(LevelDefinition& level) {
    ClassicBoard::WithoutGravity(level);
    for (int x = 0; x < level.size.width; ++x) {
        level.GetSlot({x, 0})->isPartOfConveyor = true;
        level.GetSlot({x, 0})->conveyorDirection = IntVector2::right;
    }
}
// Belts move after a user move, so one is reported without any swap, and a single step sets the
// belt going. The cast to a reference throws if the first board component is not a belt.
Belt& StartBelt(ClassicBoard& board) {
    board.game->isInputActive = false;
    board.game->OnUserMadeMove();
    board.Step();
    return dynamic_cast<Belt&>(*board.board.boardComponents.front());
}
// ASSERT_TRUE leaves just this helper when the board does not settle; the calling test carries on.
void Use(ClassicBoard& board, PowerupType tool, Slot* slot) {
    board.board.actionManager.AddAction(PlayerPowerupAction::Create(*board.game, tool, slot));
    ASSERT_TRUE(board.Settle());
}
}  // namespace

using ClassicMechanics = EngineTest;

// --- belts ---

TEST_F(ClassicMechanics, TheEndOfAnOpenBeltGoesThroughThePipesAndHoldsOnlyItsOwnSlot) {
    ClassicBoard board("B g b y", BeltAtTheBottom);
    const Ref<Chip> last = board.At(3, 0).chip();
    Belt& belt = StartBelt(board);
    // The slots have their new chips from the first step, while the pictures are still travelling.
    EXPECT_EQ(board.Drawing(), "y B g b\n");
    EXPECT_NE(belt.color(), Belt::settings().colorWhenMoved);

    board.Run(Belt::settings().pipeDuration);  // half of its way
    // On a board four cells wide, {4, 0} is the cell just past the right end, where the exit lies.
    EXPECT_EQ(last->transform.localPosition, board.game->LocalPositionOfCenter({4, 0}));
    EXPECT_TRUE(belt.entrancePipe.isPassed);
    board.Run(Belt::settings().pipeDuration * 0.6f);
    // After 1.6 of the two pipe durations the chip is left of the first slot and on its way in.
    // That slot alone is still locked, so the others can already be used.
    EXPECT_LT(last->transform.localPosition.x, board.At(0, 0).localPositionOfCenter().x);
    EXPECT_EQ(board.At(0, 0).LockCount(), 1);
    EXPECT_EQ(board.At(1, 0).LockCount(), 0);

    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(last->transform.totalLocalScale(), Vec2(1));
    EXPECT_EQ(belt.color(), Belt::settings().colorWhenMoved);
    EXPECT_TRUE(board.At(0, 0).GetSlotComponent<ConveyorBeltPlate>());
}

TEST_F(ClassicMechanics, OrJumpsBackOverTheOthers) {
    // The setting is shared, not part of a board, and is changed before the belt starts.
    Belt::settings().shouldJump = true;
    ClassicBoard board("B g b y", BeltAtTheBottom);
    const Ref<Chip> last = board.At(3, 0).chip();
    StartBelt(board);
    board.Run(Belt::settings().pipeDuration * 1.5f);
    EXPECT_GT(last->transform.localPosition.y, 1);
    EXPECT_GT(last->transform.totalLocalScale().x, 1.2f);
    // While it jumps, the chip is drawn with the belt's own sorting; once it has landed, the
    // default must be back.
    EXPECT_EQ(last->transform.sorting, Belt::settings().sortingSettings);
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(last->transform.sorting, SpriteSortingSettings());
    EXPECT_EQ(last->transform.localPosition, board.At(0, 0).localPositionOfCenter());
}

TEST_F(ClassicMechanics, ABeltWaitsUntilAnEmptyBasketThatFellOnItHasLainStill) {
    ClassicBoard board(".k # #\n . B g", [](LevelDefinition& level) {
        BeltAtTheBottom(level);
        // Gravity comes back for the upper slot alone, which lets the basket drop onto the belt.
        level.GetSlot({0, 1})->gravitySettings.down = true;
    });
    const Belt& belt = StartBelt(board);
    while (board.game->isAnySlotMoving()) board.Step();
    board.Run(Belt::settings().minTimeNotMoveBeforeCanStartConveyor - 0.05f);
    EXPECT_FALSE(belt.isMoving());
    EXPECT_FALSE(board.board.isBoardSettled) << "nobody overtakes it";
    // The two runs add up to 0.05 more than the minimum, which is enough for the belt to start.
    board.Run(0.1f);
    EXPECT_TRUE(belt.isMoving());
    // The basket landed on {0, 0} and has been carried one slot to the right.
    EXPECT_TRUE(board.At(1, 0).GetSlotComponent<BasketBlocker>());
}

TEST_F(ClassicMechanics, ABeltOverAMissingCellIsReportedAndLeftOut) {
    // The watch has to exist before the board, as the error is reported while the board is being
    // built.
    ErrorWatch errors;
    ClassicBoard board("r # g", [](LevelDefinition& level) {
        BeltAtTheBottom(level);
        level.burriedElements.elements = {{{0, 0}}};
    });
    EXPECT_EQ(errors.Unexpected().size(), 1u);
    EXPECT_EQ(board.board.burriedElements.elementPieces().size(), 1u) << "it travels nowhere";
    // The gap takes the whole belt out, including the cells beside it that do exist.
    EXPECT_FALSE(board.game->level.GetConveyorBelts().IsPartOfConveyor({0, 0}));
    board.game->OnUserMadeMove();
    EXPECT_TRUE(board.Settle());
}

TEST_F(ClassicMechanics, ABombDigsOutWhatRidesOnTheBeltBelowIt) {
    ClassicBoard board("r B g", [](LevelDefinition& level) {
        BeltAtTheBottom(level);
        level.burriedElements.elements = {{{1, 0}}};
        level.goals.goals.push_back({.chipType = ChipType::BurriedElement, .collectCount = 5});
    });
    board.game->TapOnSlot({1, 0});
    ASSERT_TRUE(board.Settle());
    // The goal added last asked for 5, and the one element under the bomb brings it to 4.
    EXPECT_EQ(board.game->goals.goals.back()->RemainingCount(), 4);
}

// --- what falls ---

TEST_F(ClassicMechanics, ColoursThatAvoidMatchesDoNotFeedACascadeForEver) {
    // Settle gives up at its limit and returns false, so a cascade that keeps feeding itself fails
    // the test rather than hanging it.
    for (int seed = 1; seed <= 5; ++seed) {
        ClassicBoard board("y .* g\ng . H\ny . .\ng . .\ny . .\ng y g",
                           [](LevelDefinition& level) {
                               level.numChips = 4;
                               level.isPreventingGeneratorChipMatching = true;
                           },
                           {.isHudDissabled = true, .randomSeed = seed});
        EXPECT_TRUE(board.Settle(60)) << seed;
    }
}

TEST_F(ClassicMechanics, AFallingPickupTakesItsBasketOrIceAlong) {
    for (const char* drawing : {"fk\n.!", "fi\n.!"}) {
        ClassicBoard board(drawing);
        ASSERT_TRUE(board.Settle());
        EXPECT_TRUE(board.At(0, 0).components().empty()) << drawing;
    }
}

TEST_F(ClassicMechanics, EachBoardHasItsOwnChance) {
    const auto play = [](bool isDisturbed) {
        ClassicBoard board(".* .* .*\n. . .\n. . .");
        // The disturbance is a second board with another seed and a number drawn from the shared
        // source, both between the building and the playing of the first board. Neither may change
        // how that one ends.
        if (isDisturbed) ClassicBoard("? ? ?", nullptr, {.isHudDissabled = true, .randomSeed = 9});
        if (isDisturbed) Random::Play().Next();
        board.Settle();
        return board.Drawing();
    };
    EXPECT_EQ(play(true), play(false));
}

// --- what counts ---

TEST_F(ClassicMechanics, AllRocksAreThereUntilTheLastOneGoes) {
    ClassicBoard board("R Rt2 R",
                       [](LevelDefinition& level) { level.goals.goals = {{.chipType = ChipType::RockBlocker}}; });
    // The middle rock is given three hits and the outer ones one each. The goal is checked before
    // every hit, so it must stay open up to the fifth.
    for (const int x : {0, 1, 1, 1, 2}) {
        EXPECT_FALSE(board.game->goals.isAllGoalsComplete());
        board.At(x, 0).OnDestroySlot({.isHitByBomb = true});
    }
    EXPECT_TRUE(board.game->goals.isAllGoalsComplete());
}

TEST_F(ClassicMechanics, AGoalForAnyColourCountsAllAndLeavesTheOthersAlone) {
    ClassicBoard board("r g b r", [](LevelDefinition& level) {
        // The first goal names no count and takes it from the board, here 4 chips. The second has
        // its own count of 2, so the green chip lowers the first goal alone and a red one lowers
        // both.
        level.goals.goals = {{.itemColor = ItemColor::AnyColor}, {.itemColor = ItemColor::Red, .collectCount = 2}};
    });
    const auto remaining = [&] {
        board.Settle();
        return std::pair(board.game->goals.goals[0]->RemainingCount(), board.game->goals.goals[1]->RemainingCount());
    };
    EXPECT_EQ(remaining(), std::pair(4, 2));
    board.At(1, 0).OnDestroySlot({});
    EXPECT_EQ(remaining(), std::pair(3, 2));
    board.At(0, 0).OnDestroySlot({});
    EXPECT_EQ(remaining(), std::pair(2, 1));
}

TEST_F(ClassicMechanics, APlainMatchIsOneMatch) {
    ClassicBoard board("r g b\nb r r", &ClassicBoard::WithoutGravity);
    // The red chip comes down into the bottom row and completes r r r; without gravity nothing
    // follows from it.
    board.Swap(0, 1, IntVector2::down);
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(board.board.currentMoveMatches(), 2) << "the move itself is the first";
}

TEST_F(ClassicMechanics, MatchesSoundHigherUntilTheNextMoveAlsoWhenThatIsATap) {
    ClassicBoard board("r g b -\nb r r y", &ClassicBoard::WithoutGravity);
    // A reference, so the checks below see the counter as it is at that moment.
    const int& tone = board.board.matchCounter.eventCount;
    board.Swap(0, 1, IntVector2::down);
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(tone, 1);
    board.game->TapOnSlot({3, 1});
    // No step lies between the tap and this check: the tap itself resets the counter.
    EXPECT_EQ(tone, 0);
}

TEST_F(ClassicMechanics, TwoBombsHitTheSlotsWhereTheyMeet) {
    ClassicBoard board("Bl2 Bl2 rl2");
    board.Swap(0, 0, IntVector2::right);
    ASSERT_TRUE(board.Settle());
    // The third slot held no bomb, and its slate has to be gone as well.
    for (int x = 0; x < 3; ++x) EXPECT_FALSE(board.At(x, 0).GetSlotComponent<SlotColorSlate>()) << x;
}

TEST_F(ClassicMechanics, ADiscoBallCreditsWhatItTurnsAlsoWithoutAPreview) {
    ClassicBoard board("r g r b r\ng r b r g\nD - y p o",
                       [](LevelDefinition& level) { level.goals.goals = {{.collectCount = 50}}; });
    board.Swap(0, 0, IntVector2::right);
    ASSERT_TRUE(board.Settle());
    // The board holds five red chips, more than of any other colour, and the goal goes down by
    // five, from 50 to 45.
    EXPECT_EQ(board.game->goals.goals[0]->RemainingCount(), 45);
}

// --- hats and pots ---

TEST_F(ClassicMechanics, AHatJumpsAndItsBunnyComesUpAgain) {
    ClassicBoard board("H r");
    const MagicHat& hat = *board.At(0, 0).GetSlotComponent<MagicHat>();
    // Copied before the hit, to compare with the scale during the jump and after it.
    const Vec2 shown = hat.bunnyScale();
    board.At(0, 0).OnDestroySlot({});
    board.Run(0.15f);
    EXPECT_GT(hat.containerTransform.localPosition.y, 0.4f);
    EXPECT_LT(hat.bunnyScale().x, shown.x);
    EXPECT_TRUE(hat.isAnimationOn) << "no goal wants bunnies";
    board.Run(1);
    EXPECT_NEAR(hat.containerTransform.localPosition.y, 0, 1e-4);
    EXPECT_EQ(hat.bunnyScale(), shown);
}

// --- what is put on the board ---

TEST_F(ClassicMechanics, APlacedPowerupTakesNothingThatTheLevelNeeds) {
    // None of these boards has a slot that may be replaced, so they must stay as drawn. The
    // completion callback comes all the same, and is therefore no sign that something was placed.
    for (const char* drawing : {"f rc gc", "H rc gc", "G u .h"}) {
        ClassicBoard board(drawing);
        const std::string before = board.Drawing();
        bool isTold = false;
        board.board.actionManager.Add<PlacePowerupAction>(
            *board.game, PlacePowerupAction::Parameters{.onComplete = [&] { isTold = true; }});
        ASSERT_TRUE(board.Settle());
        EXPECT_EQ(board.Drawing(), before);
        EXPECT_TRUE(isTold);
    }
}

/// The chained chips take no powerup, and in a moment the pickup will lie where the free one is.
TEST_F(ClassicMechanics, APlacedPowerupKeepsOffASwapThatIsUnderWay) {
    ClassicBoard board("r f rc rc", &ClassicBoard::WithoutGravity);
    const auto chosen = [&] {
        return PlacePowerupAction::GetSlotThatCanBeReplacedWithPowerup(*board.game, ChipType::Bomb);
    };
    EXPECT_EQ(chosen(), &board.At(0, 0));
    // The swap gives f r rc rc, a line of three reds, and so it is accepted. One step later
    // neither of the two moving slots may be chosen.
    ASSERT_TRUE(board.Swap(0, 0, IntVector2::right));
    board.Step();
    EXPECT_EQ(chosen(), nullptr);
}

TEST_F(ClassicMechanics, ToolsStrikeWithoutAMove) {
    const auto after = [](PowerupType tool) {
        ClassicBoard board("r g b\ny u p\no r g", &ClassicBoard::WithoutGravity);
        Use(board, tool, &board.At(0, 1));
        // A tool costs no move and gives control back once the board has settled.
        EXPECT_EQ(board.board.userMovesCount, 0);
        EXPECT_FALSE(board.game->isUserInteractionSuspended());
        return board.Drawing();
    };
    EXPECT_EQ(after(PowerupType::Hammer), "r g b\n. u p\no r g\n") << "what stands beside feels nothing";
    EXPECT_EQ(after(PowerupType::Serrated), "r g b\n. . .\no r g\n");
    EXPECT_EQ(after(PowerupType::Spring), ". g b\n. u p\n. r g\n");
    const std::string rolled = after(PowerupType::Dice);
    EXPECT_NE(rolled, "r g b\ny u p\no r g\n");
    // The dice may rearrange the chips but must leave no empty slot and add no bomb.
    EXPECT_EQ(rolled.find_first_of(".B"), std::string::npos);
}

TEST_F(ClassicMechanics, TheHammerLaysCarpetAndRefusesWhatItCannotMark) {
    ClassicBoard carpeted("ra g b");
    // Carpet lies under the first slot alone at the start; the struck slot {2, 0} has it
    // afterwards.
    Use(carpeted, PowerupType::Hammer, &carpeted.At(2, 0));
    EXPECT_TRUE(carpeted.At(2, 0).hasCarpet());

    ClassicBoard board("r .x R H f .h . Rt2");
    // One letter for each slot, in board order. A plain R can be struck while Rt2 cannot, so the
    // answer depends on the state of a piece and not just on its kind.
    std::string can;
    for (const Slot* slot : board.game->GetAllPlayingSlots())
        can += PlayerPowerupAction::CanStrike(*board.game, PowerupType::Hammer, slot) ? 'y' : 'n';
    EXPECT_EQ(can, "yyyynnnn");
}

TEST_F(ClassicMechanics, AnotherMatchAtTheMomentOfASwapMakesItsPowerupAmongItsOwnChips) {
    ClassicBoard board("b b b b\n y r g y\n r f r g", ClassicBoard::WithoutGravity);
    // The swap completes r r r in the bottom row while the four blue chips wait in the top one.
    // Their rocket has to appear in the top row, not at the swapped slots.
    board.game->TrySwitchSlots({1, 1}, {1, 0}, true);  // before any step has seen the four
    ASSERT_TRUE(board.Settle());
    EXPECT_EQ(board.Drawing(), "| . . .\ny f g y\n. . . g\n");
}

}  // namespace QzMatch3
