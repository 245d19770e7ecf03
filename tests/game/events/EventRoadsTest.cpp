#include "game/events/common/Outing.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/framework/scene/SceneLoader.h"
#include "game/garage/AssembleCarScreen.h"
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
    game->Run(5);
    EXPECT_EQ(Coins(), before + SeasonLevelGameManager::prize);
    GameModule::UI->ClosePanel(UIType::RewardPopup);
    ASSERT_TRUE(Tap("Won/Home"));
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
