#include "engine/input/Input.h"
#include "game/events/monopoly/MonopolyManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/PartFitting.h"
#include "game/garage/story/DialogSystem.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/tools/CheatPanel.h"
#include "game/tools/CheatUI.h"
#include "game/tools/DebugToScreen.h"
#include "game/tools/Match3Cheater.h"
#include "game/tools/screens/TesterScreens.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;
using namespace Match3Core;

/// The whole game, started with --developer.
struct TestersRoad : HomeFixture {
    TestersRoad() {
        Single<TestConfig>()->isEnableDebug = Single<TestConfig>()->isShowBugWindow = true;
        game->world->LoadScene("Testers");
    }
};

TEST_F(TestersRoad, TheCheatPanelChangesFeaturesAndOpensPanelsWithoutTouchingTheSave) {
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(Tap("Testers/Open"));
    game->Run(0.5f);
    const auto panel = FindFirst<CheatPanel>();
    panel->field->Set("30");
    ASSERT_TRUE(Tap("GroupBasic/SetPowerupBtn"));
    ASSERT_TRUE(Tap("GroupBasic/SetBoosterBtn"));
    ASSERT_TRUE(Tap("GroupBasic/SetDiamond"));
    ASSERT_TRUE(Tap("GroupBasic/Jump"));
    game->Run(0.5f);
    EXPECT_EQ(PlayerInventory::instance()->OwnedCount(PowerupType::Hammer), 30);
    EXPECT_EQ(PlayerInventory::instance()->OwnedCount(BoosterType::BombBooster), 30);
    EXPECT_EQ(QzPlayerSettings::instance()->model.stars, 30);
    panel->groupDropdown->Set(1);
    panel->OnGroupDropdownChanged();
    EXPECT_EQ(UserDataManager::Instance()->GetService().level, 30);
    EXPECT_EQ(AssembleCarScreen::Instance()->levelCountLabel->text, "30");
    EXPECT_TRUE(FindObject("LeftEntries/Quests")) << "it has opened on the way there";

    const int throws = MonopolyManager::SpinCount();
    ASSERT_TRUE(Tap("GroupFunctions/AddMonopolySetup"));
    for (const char* button : {"AddDouble", "AddQuestProgress", "SetQuestTimeBtn", "AddBattlePassKeyBtn",
                               "ClearCloudSave", "CarModel", "PlayerModel"})
        ASSERT_TRUE(Tap(std::string("GroupFunctions/") + button));
    game->Run(0.5f);
    EXPECT_EQ(MonopolyManager::SpinCount(), throws + 5);
    ASSERT_TRUE(Tap("GroupFunctions/ClearMonopoly"));
    game->Run(0.5f);
    EXPECT_EQ(MonopolyManager::SpinCount(), throws);

    const std::string save = GameModelManager::GetModelToSave();
    const auto& names = panel->dropdown->options;
    panel->dropdown->Set(int(std::ranges::find(names, "SettingsPanel") - names.begin()));
    ASSERT_TRUE(Tap("GroupFunctions/ShowUI"));
    EXPECT_TRUE(Opens(UIType::SettingsPanel));
    EXPECT_EQ(GameModelManager::GetModelToSave(), save);
}

TEST_F(TestersRoad, TheCheatPanelForgetsPurchasesHastensFittingAndEndsTheRun) {
    ASSERT_TRUE(Boot());
    const auto press = [&](const char* button) {
        EXPECT_TRUE(Tap(button));
        game->Run(0.3f);
    };
    press("Testers/Open");
    const auto panel = FindFirst<CheatPanel>();
    panel->groupDropdown->Set(1);
    panel->OnGroupDropdownChanged();
    auto& shop = IAPShopManager::model();
    shop.isPurchasedNoAds = shop.newStarterIsPurchased = true;
    press("GroupFunctions/ResetVIP");
    EXPECT_FALSE(shop.isPurchasedNoAds || shop.newStarterIsPurchased);

    for (const bool isOn : {true, false}) {
        press("FastFix");
        EXPECT_EQ(PartFitting::Instance()->isFastFixInEditor, isOn);
    }
    press("Screens/Quit");
    EXPECT_TRUE(game->QuitRequested());
}

TEST_F(TestersRoad, InALevelTheAutomaticPlayerCanBeMadeToCombineBombs) {
    ASSERT_TRUE(Boot());
    UserDataManager::Instance()->GetService().level = 9;  // no lesson waits there
    game->storage->preferences.SetString("AutoTestLevel", R"({"levels":[9,10,11]})");
    ASSERT_TRUE(Tap("PlayButton"));
    ASSERT_TRUE(Tap("EnterGamePanel/Rect/Content/Play"));
    ASSERT_TRUE(Tap("Match3Cheater/Fold"));
    ASSERT_TRUE(Tap("Strategy/Combos") && Tap("List/IsAutoSP"));
    ASSERT_TRUE(Tap("Buttons/Auto"));
    EXPECT_TRUE(game->RunUntil([] { return Single<TestConfig>()->comboTriggerCount > 0; }, 30));
    const auto panelOf = [] { return FindFirst<Match3Cheater>(true); };
    const Ref<Match3Cheater> first = panelOf();
    ASSERT_TRUE(game->RunUntil([&] { return !first && panelOf(); }, 300));
    game->Run(0.1f);
    EXPECT_EQ(panelOf()->autoTxt->text, "Auto: On") << "in the next level, too";
    EXPECT_TRUE(panelOf()->combos->isOn && panelOf()->isAutoSP->isOn);
}

TEST_F(TestersRoad, TheBackKeyClosesAScreenAndLeavesThePanelThatOpenedIt) {
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(Tap("Testers/Open"));
    for (const char* screen : {"Rating", "Terms", "Message", "Question", "InLevel", "Start", "Name", "Stage"}) {
        SCOPED_TRACE(screen);
        ASSERT_TRUE(Tap(std::string("Cheats/Rect/Screens/") + screen));
        game->Run(0.5f);
        EXPECT_TRUE(FindFirst<ShellScreen>());
        Input::Key("back");
        game->Run(0.5f);
        EXPECT_FALSE(FindFirst<ShellScreen>());
        EXPECT_TRUE(FindFirst<CheatPanel>());
    }
}

TEST_F(TestersRoad, ErrorsAreListedOverAnyScreen) {
    ASSERT_TRUE(Boot());
    DebugToScreen::PostException("a wheel came off");
    game->Run(0.2f);
    EXPECT_TRUE(FindFirst<DebugToScreen>()->windowRect->IsActive());
}

TEST_F(TestersRoad, ATesterSkipsToTheNextCarAndBuysItsFirstPartByAKey) {
    ASSERT_TRUE(Boot());
    ASSERT_TRUE(Tap("Testers/Open"));
    ASSERT_TRUE(Tap("Screens/Switches"));
    game->Run(0.5f);
    EXPECT_TRUE(FindFirst<CheatABTestShow>()->abText->text.find("AdsConfigV26 : ") != std::string::npos);
    ASSERT_TRUE(Tap("Paper/Content/Close"));

    ASSERT_TRUE(Tap("GroupBasic/SetMaxDiamond"));
    const int car = RoomsBackend::instance()->selectedRoomIndex();
    ASSERT_TRUE(Tap("GroupBasic/NextCar"));
    ASSERT_TRUE(Tap("Cheats/Rect/Close"));
    game->Run(0.5f);
    EXPECT_EQ(RoomsBackend::instance()->selectedRoomIndex(), car + 1);

    const int stars = QzPlayerSettings::instance()->model.stars;
    const auto isBought = [&] { return QzPlayerSettings::instance()->model.stars < stars; };
    const auto press = [&] {
        for (int i = 0; i < 40 && !game->RunUntil(isBought, 1); ++i) {
            if (DialogSystem::Instance()->IsShowing()) DialogSystem::Instance()->ShowNewDialogNode();
            Input::Key("f");
        }
    };
    const auto field = FindFirst<CheatPanel>(true)->field;
    field->Focus(true);
    press();
    EXPECT_FALSE(isBought()) << "it was a letter";
    field->Focus(false);
    press();
    EXPECT_TRUE(isBought());
}

TEST_F(TestersRoad, WhoStartsOverSeesTheCarAsItWas) {
    ASSERT_TRUE(Boot());
    const auto home = AssembleCarScreen::Instance();
    ASSERT_TRUE(game->RunUntil([&] { return home->isRoomLoaded(); }, 20));
    const auto& parts = home->scene()->carModel->parts;
    const auto part = *std::ranges::find(parts, false, [](const auto& one) { return one->partInfo.isDefault; });
    part->partInfo.SetOwned(true);
    home->InitScene(true);
    EXPECT_TRUE(part->IsActive());
    SettingsScreen::ResetGameProgress();
    EXPECT_FALSE(part->IsActive());
}

TEST_F(TestersRoad, InALevelATesterTakesMovesChoosesTheNextLevelAndLeaves) {
    ASSERT_TRUE(Boot());
    UserDataManager::Instance()->GetService().level = 9;
    ASSERT_TRUE(Tap("PlayButton"));
    ASSERT_TRUE(Tap("EnterGamePanel/Rect/Content/Play"));
    ASSERT_TRUE(Tap("Match3Cheater/Fold"));
    const auto cheater = FindFirst<Match3Cheater>();
    const auto press = [&](const char* button) {
        EXPECT_TRUE(Tap(button));
        game->Run(0.3f);
        return cheater->levelTxt->text;
    };
    Match3Logic::Instance()->SetTotleMoveCount(3);
    press("Buttons/More");
    EXPECT_EQ(Match3Logic::Instance()->TotleMoveCount(), 0);
    for (const char* button : {"Testers/Open", "SubStepBtn", "SubStepBtn", "AddStepBtn", "Cheats/Rect/Close"})
        press(button);
    EXPECT_EQ(Match3Logic::Instance()->TotleMoveCount(), 5);
    EXPECT_EQ(press("Steps/Next"), "Level_10");
    EXPECT_EQ(press("Steps/Previous"), "Level_9");
    cheater->levelNum->Set("25");
    EXPECT_EQ(press("Jump/Enter"), "Level_25");
    for (int i = 0; i < 2; ++i) EXPECT_EQ(press("List/IsAutoSP"), "Level_25") << "no list was saved";
    game->storage->preferences.SetString("AutoTestLevel", R"({"levels":[12,13,14]})");
    EXPECT_EQ(press("List/IsAutoSP"), "Level_12");
    ASSERT_TRUE(Tap("Buttons/Exit"));
    EXPECT_TRUE(game->RunUntil([] { return AtHome() || GameModule::UI->IsOpen(UIType::EnterGamePanel); }, 20));
}
