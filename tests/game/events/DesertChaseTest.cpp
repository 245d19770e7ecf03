#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/storage/Storage.h"
#include "engine/ui/Interface.h"
#include "game/events/desert_shooter/CarPartHP.h"
#include "game/events/desert_shooter/ChaseRewards.h"
#include "game/events/desert_shooter/LittleGameManager.h"
#include "game/events/desert_shooter/LittleGameUI.h"
#include "game/events/desert_shooter/MachinegunCtrl.h"
#include "game/events/desert_shooter/VirtualCameraCtrl.h"
#include "game/events/season_battle/combat/DamageUICtrl.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/settings/SaveManager.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

struct DesertChase : FrameworkTest {
    Ref<LittleGameManager> run;
    Ref<LittleGameUIManager> ui;
    Ref<LittleGamePlayer> player;

    DesertChase() {
        StartModules<SaveManager, DataTableManager, RewardManager, UIManager>();
        World::Current().LoadScene("Ashgully");
        app.RunUntil([] { return bool(LittleGameManager::Instance()); }, 10);
        run = LittleGameManager::Instance();
        ui = LittleGameUIManager::Instance();
        player = run->playerCarTrans;
        ui->EnterGame();
    }
    Preferences& Flags() { return app.storage->preferences; }
    static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }

    Ref<LittleGamePlayer> NextEnemy() {
        app.RunUntil([&] { return run->enemy && run->enemy->CurrentHealth() > 0; }, 10);
        return run->enemy;
    }
    void WaitForRam() {
        ASSERT_TRUE(app.RunUntil([&] { return run->enemy->sequence.IsAlive(); }, 10));
    }
    void LetGo() { Input::TapAt({960, 200}, 0.05f); }
};

TEST_F(DesertChase, ARamHurtsWhomTheMomentOfTheSwerveSays) {
    // A ram arrives about 0.55 s after it begins.
    struct Case {
        float releaseBeforeItBegins;
        bool hurtsPlayer, hurtsEnemy;
    };
    const Ref<LittleGamePlayer> enemy = NextEnemy();
    player->maxHealth = 1000;
    for (const Case& one : {Case{0.3f, false, true}, Case{0.8f, true, false}, Case{-0.3f, false, false}}) {
        SCOPED_TRACE(one.releaseBeforeItBegins);
        WaitForRam();
        app.Run(1.3f);
        enemy->KeepHit();  // the next one begins in three seconds
        player->SetCurrentHealth(1000);
        enemy->SetCurrentHealth(100);
        app.Run(3 - one.releaseBeforeItBegins);
        LetGo();
        app.Run(1.8f);
        EXPECT_EQ(enemy->CurrentHealth(), one.hurtsEnemy ? 70 : 100);
        EXPECT_NEAR(player->CurrentHealth(), one.hurtsPlayer ? 940.5f : 1000, one.hurtsPlayer ? 9.5f : 0);
    }
}

TEST_F(DesertChase, BulletsKnockPiecesOffWhereTheReticleIs) {
    const Ref<LittleGamePlayer> enemy = NextEnemy();
    const size_t pieces = enemy->carBody->Children().size();
    app.Run(2.5f);
    Input::Drag({960, 200}, {960, 200}, 3);
    app.Run(3.2f);
    EXPECT_LT(CarHPUICtrl::Instance()->enemyHp->fillAmount, 0.8f);
    EXPECT_LT(enemy->carBody->Children().size(), pieces);
    EXPECT_EQ(enemy->hull->Parent(), enemy->carBody.Get()) << "what carries the others stays";

    const Ref<AimCtrl> aim = FindFirst<AimCtrl>();
    Input::Drag({960, 500}, {100, 0});
    app.Run(0.5f);
    EXPECT_NEAR(glm::distance(Interface::WindowPosition(*aim->aimUIElement), Vec2(0, 540)), 0, 0.1f);
}

TEST_F(DesertChase, StripesGoWithTheBonnetTheyArePaintedOn) {
    for (const auto& one : run->enemyTemplates) one->model = {"Marlin"};
    const Ref<LittleGamePlayer> enemy = NextEnemy();
    const Ref<Object> bonnet = enemy->carBody->Find("BonnetLid"), stripes = enemy->carBody->Find("StripesNose");
    bonnet->Get<CarPartHP>()->SetCurrentHealth(0);
    EXPECT_EQ(stripes->Parent(), bonnet.Get());
}

TEST_F(DesertChase, ARunThatIsShotThroughEndsBehindTheGateAndPays) {
    Flags().SetInt("KilledEnemiesCount", 13);
    const int64_t before = Coins();
    for (int bursts = 0; bursts < 200 && !run->isWin && !run->IsLost(); ++bursts) {  // each ends in a swerve
        Input::Drag({960, 200}, {960, 200}, 0.6f);
        app.RunUntil([] { return !Input::IsPlaying(); });
    }
    ASSERT_TRUE(run->isWin);
    EXPECT_EQ(Coins(), before);
    ASSERT_TRUE(app.RunUntil([&] { return ui->winPanel->IsActive(); }, 10));
    EXPECT_TRUE(FindObject("Gate"));
    EXPECT_EQ(Coins() - before, 30);
    EXPECT_EQ(Flags().GetInt("GotNoADsCount"), 1);
    app.Run(1);
    EXPECT_FALSE(FindObject("WinPanel/Card")) << "the prize is seen first";
    GameModule::UI->ClosePanel(UIType::RewardPopup);
    app.Run(0.1f);
    EXPECT_TRUE(FindObject("WinPanel/Card"));
    EXPECT_THAT(problems, testing::IsEmpty());
}

TEST_F(DesertChase, ALostRunStaysLostWhenTheLastEnemyFallsToo) {
    run->enemyNum = 1;
    const int64_t before = Coins();
    ASSERT_TRUE(app.RunUntil([&] { return run->IsLost(); }, 20)) << "who does nothing is rammed";
    run->enemy->SetCurrentHealth(0);
    app.Run(12);
    EXPECT_TRUE(ui->endPanel->IsActive());
    EXPECT_FALSE(ui->winPanel->IsActive());
    EXPECT_EQ(Coins(), before);
    EXPECT_EQ(Flags().GetInt("KilledEnemiesCount"), 0);
}

TEST_F(DesertChase, ALossTakesTheCameraBackBehindTheCar) {
    const auto cameras = VirtualCameraCtrl::Instance();
    ASSERT_TRUE(cameras->inGamingCam->IsActive());
    run->PlayerLose();
    EXPECT_FALSE(cameras->inGamingCam->IsActive());
    EXPECT_TRUE(cameras->inGameStartAndOverCam->IsActive());
}

TEST_F(DesertChase, EverySixteenEnemiesPayATicketFiveTimes) {
    struct Case {
        int kills, tickets;
        size_t rewards;
        int killsAfter, ticketsAfter;
    };
    for (const Case& one : {Case{12, 0, 1, 15, 0}, Case{13, 0, 2, 0, 1}, Case{30, 4, 2, 17, 5}, Case{13, 5, 1, 0, 6}}) {
        Flags().SetInt("KilledEnemiesCount", one.kills);
        Flags().SetInt("GotNoADsCount", one.tickets);
        const std::vector<Reward> rewards = ChaseRewards::CountWonRun(3);
        EXPECT_EQ(rewards.size(), one.rewards) << one.kills;
        EXPECT_TRUE(GameModule::RewardManager->GetRewardIconByPath(rewards.back().IconPath));
        EXPECT_EQ(Flags().GetInt("KilledEnemiesCount"), one.killsAfter);
        EXPECT_EQ(Flags().GetInt("GotNoADsCount"), one.ticketsAfter);
    }
}

TEST_F(DesertChase, TheFirstRunSaysFiveTimesToPressAndLetGo) {
    app.Run(3.1f);
    const Ref<DesertCarGuideCtrl> guide = FindFirst<DesertCarGuideCtrl>();
    for (int i = 0; i < 5; ++i) {
        EXPECT_TRUE(guide->press->IsActive());
        Input::Drag({960, 200}, {960, 200}, 0.1f);
        app.Run(0.06f);
        EXPECT_TRUE(guide->release->IsActive());
        app.Run(0.2f);
    }
    LetGo();
    app.Run(0.2f);
    EXPECT_FALSE(guide->press->IsActive() || guide->release->IsActive());
    EXPECT_EQ(Flags().GetInt("DesertCarGuide"), 1);
}

TEST_F(DesertChase, TheDevelopersKeyWrecksEveryCarButNotAPlayers) {
    const Ref<LittleGamePlayer> enemy = NextEnemy();
    Input::Key("a");
    app.Run(0.3f);
    EXPECT_FALSE(player->IsWrecked());
    Single<Match3Core::TestConfig>()->isEnableDebug = true;
    Input::Key("a");
    app.Run(0.3f);
    EXPECT_TRUE(player->IsWrecked() && enemy->IsWrecked());
    app.Run(2);
    EXPECT_GT(player->hull->Get<Solid>()->Box().center.y, 0) << "it lies on the road";
    EXPECT_EQ(player->puppetCtrl->ragdoll->mode, RagdollMode::Active);
}

TEST_F(DesertChase, NumbersComeFromAPoolThatGrowsAndOnlyTheFirstDisplayStays) {
    const Ref<DamageUICtrl> numbers = DamageUICtrl::Instance();
    const Ref<DesertCar::PoolManager> pool = numbers->damageTextPoolManager;
    for (int i = 0; i <= pool->objectsCount; ++i) numbers->ShowDamageText(player->GetObject(), 42);
    EXPECT_EQ(int(pool->availableObjects.size()), pool->objectsCount - 1);
    const Ref<Object> number = FindObject("Numbers/Number");
    const float from = number->LocalPosition().y;
    app.Run(0.5f);
    EXPECT_NEAR(number->LocalPosition().y - from, 170, 0.01f);
    EXPECT_EQ(int(pool->availableObjects.size()), 2 * pool->objectsCount);

    EXPECT_FALSE(NewObject("Second")->Add<DamageUICtrl>());
    EXPECT_EQ(DamageUICtrl::Instance(), numbers);
}
