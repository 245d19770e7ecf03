#include "game/events/common/Outing.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/match3_classic/screen/GameScreen.h"
#include "game/match3_classic/screen/OutOfMovesDialog.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;

struct EventRoads : HomeFixture {};

TEST_F(EventRoads, LeadIntoTheDuelAndBack) {
    ASSERT_TRUE(Boot());
    GameModule::UI->OpenPanel(UIType::SeasonPregamePanel);
    ASSERT_TRUE(Tap("Content/PlayBtn"));
    ASSERT_TRUE(game->RunUntil([] { return bool(SeasonLevelGameManager::Instance()); }, 30));
    game->Run(4);
    EXPECT_FALSE(AssembleCarScreen::Instance()->GetObject().IsActive());
    ASSERT_TRUE(QzMatch3::GameScreen::Instance()->CurrentGame());
    const int64_t before = Coins();
    QzMatch3::GameScreen::Instance()->PlayItself();
    game->Run(5);
    SeasonLevelGameManager::Instance()->enemyCarCtrl->BeHit(1000);
    auto& boards = QzMatch3::GameScreen::Instance()->stageState.gameProgressList;
    for (auto& board : boards) board.isDone = board.isWin = true;  // boards that are won meanwhile do not end the show
    game->Run(float(boards.size()) + 5);
    EXPECT_EQ(Coins(), before + SeasonUIManager::prize);
    GameModule::UI->ClosePanel(UIType::RewardPopup);
    ASSERT_TRUE(Tap("Won/Card/Home"));
    ASSERT_TRUE(game->RunUntil([] { return AtHome() && !SeasonLevelGameManager::Instance(); }, 30));
    EXPECT_TRUE(Opens(UIType::SeasonPregamePanel));
    GameModule::UI->ClosePanel(UIType::SeasonPregamePanel);
    EXPECT_TRUE(Tap("Right/PlayButton"));  // the garage is as it was
    EXPECT_TRUE(Opens(UIType::EnterGamePanel));
}

TEST_F(EventRoads, LeadToTheMiniGamesAndBack) {
    ASSERT_TRUE(Boot());
    for (const char* scene : {"Monopoly", "Ashgully"}) {
        SCOPED_TRACE(scene);
        Outing::Go(scene);
        ASSERT_TRUE(game->RunUntil([&] { return GameModule::Scene->SceneIsLoaded(scene); }, 20));
        game->Run(3);
        EXPECT_FALSE(AssembleCarScreen::Instance()->GetObject().IsActive());
        Outing::Return(scene);
        ASSERT_TRUE(game->RunUntil([&] { return !GameModule::Scene->SceneIsLoaded(scene); }, 20));
        EXPECT_TRUE(Tap("Right/PlayButton"));
        EXPECT_TRUE(Opens(UIType::EnterGamePanel));
        GameModule::UI->ClosePanel(UIType::EnterGamePanel);
    }
}

TEST_F(EventRoads, ADuelWithoutMovesGoesOnForCoinsOrEnds) {
    ASSERT_TRUE(Boot());
    QzPlayerSettings::instance()->walletManager.SetCurrency(CurrencyType::coins, 700);
    AssembleCarScreen::Instance()->StartSeasonGame();
    ASSERT_TRUE(game->RunUntil([] { return bool(SeasonLevelGameManager::Instance()); }, 30));
    game->Run(1);
    QzMatch3::GameScreen& screen = *QzMatch3::GameScreen::Instance();
    const auto makeTheLastMove = [&] {
        game->RunUntil(
            [&] {
                return screen.CurrentGame()->board->isBoardSettled &&
                       !screen.CurrentGame()->isUserInteractionSuspended();
            },
            20);
        screen.EndMoves();
        screen.PlayItself();
        return game->RunUntil([&] { return screen.outOfMovesDialog->GetObject().IsActive(); }, 20);
    };
    ASSERT_TRUE(makeTheLastMove());
    ASSERT_TRUE(Tap("OutOfMoves/Window/Rect/Content/Choice/Buy"));
    game->Run(1);
    EXPECT_EQ(Coins(), 100);
    EXPECT_EQ(screen.stageState.MovesRemaining(), 5);
    EXPECT_FALSE(screen.CurrentGame()->isUserInteractionSuspended());

    ASSERT_TRUE(makeTheLastMove());
    ASSERT_TRUE(Tap("OutOfMoves/Window/Rect/CloseBtn"));
    EXPECT_TRUE(game->RunUntil([] { return AtHome(); }, 30));
}

TEST_F(EventRoads, ATutorialEndsQuietlyWhenThePlayerGoesAnotherWay) {
    ASSERT_TRUE(Boot());
    for (const auto& [startGuide, panel] : {std::pair{&RacingTimeGameManager::StartGuide, UIType::RacingTimeStartPanel},
                                            {&PolarSurvivalManager::StartGuide, UIType::PolarSurvivalStartPanel}}) {
        startGuide();
        for (int taps = 0; taps < 100 && !GameModule::UI->IsOpen(panel); ++taps) {  // through the story
            Input::TapAt({960, 540});
            game->RunUntil([&] { return GameModule::UI->IsOpen(panel); }, 0.5f);
        }
        ASSERT_TRUE(GameModule::UI->IsOpen(panel));
        GameModule::UI->ClosePanel(panel);
        EXPECT_TRUE(game->RunUntil([] { return !GuideSystem::Instance()->IsPlaying(); }, 30));
        EXPECT_THAT(errors.Unexpected(), testing::IsEmpty());
    }
}
