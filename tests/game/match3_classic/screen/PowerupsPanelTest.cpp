#include "engine/render/Camera.h"
#include "engine/storage/Storage.h"
#include "engine/ui/Touches.h"
#include "game/match3_classic/input/PlayerInput.h"
#include "game/match3_classic/model/LevelDB.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/screen/BuyDialogs.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/PowerupPlacement.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace QzMatch3 {

namespace {
int stageNumber = 1;

/// Nothing falls on it; a pickup waits at the upper left.
LevelDefinition QuietLevel() {
    LevelDefinition level;
    LevelDrawing::Draw(level, "f g b y\nr g r b\ng r y r");
    for (auto& slot : level.slots) slot.gravitySettings = {.down = false};
    level.goals = {20, {{.itemColor = ItemColor::Red, .collectCount = 30}}};
    return level;
}
}  // namespace

struct PowerupsOfAStage : FrameworkTest {
    Ref<GameScreen> screen;
    const PowerupsDB::PowerupDefinition* hammer = nullptr;

    PowerupsOfAStage() {
        Match3StagesDB::currentLevel = [] { return stageNumber; };
    }

    void Play(int number, const LevelDefinition& level = QuietLevel()) {
        stageNumber = number;
        if (!screen) app.world->BuildLayout(*Layout::Parse("Level : TestStage", "test"), nullptr);
        screen = GameScreen::Instance();
        hammer = PowerupsDB::instance()->Powerup(PowerupType::Hammer);
        screen->Show({.levelsList = {level}});
        app.Run(5);
    }
    PowerupsPanelPowerup& ButtonOf(PowerupType type) { return *screen->powerupsPanel->powerups[size_t(type)]; }
    void Press(PowerupType type) {
        EXPECT_EQ(Touches::Tap(&screen->powerupsPanel->GetPowerUpButton(type)->GetObject()), "");
        app.Run(0.5f);
    }
    void Touch(IntVector2 cell) {
        const Match3Game& game = *screen->CurrentGame();
        Input::TapAt(Camera::Main()->ToScreen(game.LocalToWorldPosition(game.LocalPositionOfCenter(cell))));
        app.Run(2.5f);
    }
    bool IsPlacing() { return screen->powerupPlacement->IsActive(); }
    bool HasChip(IntVector2 cell) { return screen->CurrentGame()->GetSlot(cell)->chip(); }
};

TEST_F(PowerupsOfAStage, ALockedOneDoesNothingAndOneThatHasRunOutIsOffered) {
    Play(11);
    EXPECT_TRUE(ButtonOf(PowerupType::Serrated).numberImages[PowerupsPanelPowerup::Lock]->IsActive());
    Press(PowerupType::Serrated);
    EXPECT_FALSE(IsPlacing() || screen->buyPowerupDialog->IsActive());
    Press(PowerupType::Hammer);
    EXPECT_FALSE(IsPlacing());
    EXPECT_TRUE(screen->buyPowerupDialog->IsActive());
}

TEST_F(PowerupsOfAStage, ButtonsHaveTheirPlacesFromTheStart) {
    app.world->BuildLayout(*Layout::Parse("Level : TestStage", "test"), nullptr);
    GameScreen::Instance()->Show({.levelsList = {QuietLevel()}});
    const PowerupsPanel& panel = *GameScreen::Instance()->powerupsPanel;
    EXPECT_GT(panel.GetPowerUpWordPostion(PowerupType::Hammer).y, panel.GetPowerUpWordPostion(PowerupType::Dice).y);
}

TEST_F(PowerupsOfAStage, TheGiftIsToppedUpOnceForEachVisit) {
    Play(10);
    const PowerupsPanelPowerup& button = ButtonOf(PowerupType::Hammer);
    EXPECT_EQ(hammer->ownedCount(), 3);
    EXPECT_TRUE(button.freeImage->IsActive());
    EXPECT_FALSE(button.countLabel->IsActive());
    EXPECT_EQ(screen->powerupsPanel->normalStyle->unlockedNum, 1);
    for (const int x : {0, 3}) {
        Press(PowerupType::Hammer);
        Touch({x, 0});
    }
    screen->powerupsPanel->SetActive(false);
    screen->powerupsPanel->SetActive(true);
    EXPECT_EQ(hammer->ownedCount(), 1);
    EXPECT_EQ(hammer->usedCount(), 2);
    EXPECT_FALSE(button.freeImage->IsActive());

    Play(10);
    EXPECT_EQ(hammer->ownedCount(), 3);
    EXPECT_EQ(screen->powerupsPanel->normalStyle->unlockedNum, 1);
}

TEST_F(PowerupsOfAStage, OnlyAStrikeThatDoesSomethingIsPaid) {
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 2);
    Play(50);
    const Ref<Object> pressed = ButtonOf(PowerupType::Hammer).backgroundImages[PowerupsPanelPowerup::Pressed];
    Press(PowerupType::Hammer);
    EXPECT_TRUE(pressed->IsActive());
    Touch({0, 2});
    EXPECT_TRUE(IsPlacing()) << "a pickup cannot be hit";
    Touch({-1, 1});
    EXPECT_FALSE(IsPlacing() || pressed->IsActive() || screen->CurrentGame()->board->isPowerupSelectionActive);
    EXPECT_EQ(hammer->ownedCount(), 2);
    EXPECT_EQ(hammer->usedCount(), 0);

    Press(PowerupType::Hammer);
    Touch({3, 0});
    EXPECT_FALSE(HasChip({3, 0}));
    EXPECT_EQ(hammer->ownedCount(), 1);

    Press(PowerupType::Hammer);
    screen->CurrentGame()->QuitGame();
    Touch({0, 0});
    EXPECT_FALSE(IsPlacing());
    EXPECT_EQ(hammer->ownedCount(), 1);
}

TEST_F(PowerupsOfAStage, NightLiftsGentlyAndFallsAgainForWhoChoosesAnewMeanwhile) {
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 1);
    Play(50);
    const Ref<Visual> night = screen->CurrentGame()->goMask->Get<Visual>();
    for (int i = 0; i < 2; ++i) {
        Press(PowerupType::Hammer);
        EXPECT_TRUE(night->IsActive());
        EXPECT_FLOAT_EQ(night->color.a, 0.5f);
        EXPECT_TRUE(screen->powerupPlacement->TryGoBack());
        app.Run(0.05f);
        EXPECT_GT(night->color.a, 0.1f);
    }
    app.Run(0.3f);
    EXPECT_FALSE(night->IsActive());
}

TEST_F(PowerupsOfAStage, TheDiceAreThrownByTheirOwnButton) {
    PlayerInventory::instance()->SetOwned(PowerupType::Dice, 1);
    Play(50);
    Press(PowerupType::Dice);
    Touch({1, 1});
    EXPECT_FALSE(IsPlacing());
    Press(PowerupType::Dice);
    ASSERT_EQ(Touches::Tap(screen->powerupPlacement->btnDice), "");
    app.Run(3);
    EXPECT_EQ(PlayerInventory::instance()->OwnedCount(PowerupType::Dice), 0);
    EXPECT_EQ(PlayerInventory::instance()->UsedCount(PowerupType::Dice), 1);
}

TEST_F(PowerupsOfAStage, ALessonAllowsOnlyItsPowerupAndItsSlot) {
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 2);
    PlayerInventory::instance()->SetOwned(PowerupType::Spring, 1);
    Play(50, *LevelDB::instance()->Get("Lesson_Hammer"));
    const Match3Game& game = *screen->CurrentGame();
    ASSERT_TRUE(game.isPowerUpTutorialActive());
    ButtonOf(PowerupType::Spring).ButtonCallback_OnPressed();
    EXPECT_FALSE(IsPlacing());

    Press(PowerupType::Hammer);
    Touch({2, 3});
    Touch({-1, 3});
    EXPECT_TRUE(IsPlacing());
    std::vector<bool> reports;
    auto& onComplete = screen->powerupPlacement->initArguments.onComplete;
    onComplete = [&, tell = onComplete](const PlacementCompleteArguments& result) {
        reports.push_back(result.isSuccess);
        tell(result);
    };
    Touch({3, 0});
    EXPECT_EQ(reports, (std::vector<bool>{false, true})) << "the lesson's own choice ends before it strikes";
    app.Run(4);
    EXPECT_EQ(hammer->ownedCount(), 1);
    EXPECT_FALSE(game.isTutorialActive() || game.isUserInteractionSuspended());

    Press(PowerupType::Hammer);
    Touch({2, 3});
    EXPECT_EQ(hammer->ownedCount(), 0) << "after the lesson any slot will do";
}

TEST_F(PowerupsOfAStage, OneLessonFollowsAnotherAtAnyFrameRate) {
    LevelDefinition level = QuietLevel();
    const LevelDefinition::TutorialMatch press{
        .isEnabled = true, .powerupTutorial = {.buttonType = ButtonType::PowerUpButton}, .isPowerUp = true};
    LevelDefinition::TutorialMatch strike{.isEnabled = true, .isPowerUp = true};
    for (const IntVector2 cell : {IntVector2{1, 0}, {2, 1}}) {
        strike.slotToSwipe = strike.exchangeSlot = cell;
        level.tutorialMatches.insert(level.tutorialMatches.end(), {press, strike});
    }
    for (const float frame : {1 / 60.f, 0.1f}) {
        SCOPED_TRACE(frame);
        PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 2);
        Play(50, level);
        const Match3Game& game = *screen->CurrentGame();
        for (const IntVector2 cell : {IntVector2{1, 0}, {2, 1}}) {
            ButtonOf(PowerupType::Hammer).ButtonCallback_OnPressed();
            app.Run(2, frame);
            Touch(cell);
            EXPECT_FALSE(HasChip(cell));
            app.Run(4, frame);
        }
        EXPECT_FALSE(game.isTutorialActive() || game.isUserInteractionSuspended());
    }
}

TEST_F(PowerupsOfAStage, ALessonAboutAToolMayFollowOneAboutAMove) {
    LevelDefinition level = QuietLevel();
    level.tutorialMatches = {
        {.isEnabled = true, .matchingSlots = {{0, 1}, {1, 1}, {2, 1}}, .slotToSwipe = {1, 0}, .exchangeSlot = {1, 1}},
        {.isEnabled = true, .powerupTutorial = {.buttonType = ButtonType::PowerUpButton}, .isPowerUp = true}};
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 1);
    Play(50, level);
    Match3Game& game = *screen->CurrentGame();
    ASSERT_TRUE(game.TrySwitchSlots({1, 0}, {1, 1}, false));
    app.Run(3);
    ASSERT_TRUE(game.isPowerUpTutorialActive());
    Press(PowerupType::Hammer);
    Touch({3, 2});
    EXPECT_FALSE(HasChip({3, 2}));
    EXPECT_FALSE(game.isTutorialActive());
}

TEST_F(PowerupsOfAStage, LeavingThePlacementByTheExitFreesItsButton) {
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 1);
    Play(50);
    Press(PowerupType::Hammer);
    ASSERT_TRUE(ButtonOf(PowerupType::Hammer).greenBackgroundIsShow);
    screen->ButtonCallback_OnExitButtonPressed();
    app.Run(0.1f);
    EXPECT_FALSE(ButtonOf(PowerupType::Hammer).greenBackgroundIsShow);
}

TEST_F(PowerupsOfAStage, AnotherFingerThatRestsOnTheBoardMakesNoMoveWhenAToolIsPutAway) {
    LevelDefinition level = QuietLevel();
    LevelDrawing::Draw(level, "f g b y\nr - r b\ng r y r");
    for (auto& slot : level.slots) slot.gravitySettings = {.down = false};
    PlayerInventory::instance()->SetOwned(PowerupType::Hammer, 1);
    Play(50, level);
    const Match3Game& game = *screen->CurrentGame();
    const Vec2 rocket(Camera::Main()->ToScreen(game.LocalToWorldPosition(game.LocalPositionOfCenter({1, 1}))));
    game.input->input->OnTouchDown({.id = 5, .position = rocket});
    app.Run(0.3f);
    EXPECT_TRUE(game.isInputActive);
    Press(PowerupType::Hammer);
    EXPECT_TRUE(IsPlacing());
    Touch({-1, 1});
    EXPECT_FALSE(IsPlacing());
    EXPECT_EQ(game.board->userMovesCount, 0);
}

TEST_F(PowerupsOfAStage, BoostersAreCountedInTheInventoryAndNeverBelowNone) {
    const BoostersDB::BoosterDefinition& bomb = *BoostersDB::instance()->GetBoosterDefinition(BoosterType::BombBooster);
    bomb.SetOwnedCount(-2);
    bomb.SetUsedCount(bomb.usedCount() + 1);
    EXPECT_EQ(bomb.ownedCount(), 0);
    EXPECT_EQ(PlayerInventory::instance()->UsedCount(BoosterType::BombBooster), 1);
}

}  // namespace QzMatch3
