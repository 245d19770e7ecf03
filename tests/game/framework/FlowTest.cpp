#include "engine/services/LocalAds.h"
#include "engine/services/LocalDevice.h"
#include "engine/services/RemoteValues.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "engine/ui/Touches.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/procedure/LevelProcedures.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/resource/ResourceManager.h"
#include "game/framework/ui/common/ForceUpdatePopup.h"
#include "game/framework/ui/launch/SplashScreen.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace {

/// The whole game from its boot scene on.
class FlowTest : public FrameworkTest {
protected:
    void Boot() {
        app.storage->preferences.SetInt("Pip_play_init", 1);  // the first car's story has been told
        app.world->LoadScene("Boot");
    }
    template <class Procedure> bool Reaches(float seconds = 30) {
        return app.RunUntil(
            [] {
                return GameModule::Fsm && GameModule::Fsm->GetFsm<ProcedureManager>() &&
                       ProcedureManager::Flow().IsIn<Procedure>();
            },
            seconds);
    }
    void Ask(SceneType from, SceneType to, std::function<void()> callback = {}) {
        ProcedureManager::Flow().SetData(ProcedureData::ChangeScene, ChangeSceneData{from, to, std::move(callback)});
    }
    /// As the garage does on the way into a level and back.
    static void ShowGarage(bool shown) { AssembleCarScreen::Instance()->SetActive(shown); }
    LocalAds& ads = Local<LocalAds>(app.services->ads);
    LocalRemoteValues& remote = Local<LocalRemoteValues>(app.services->remoteValues);
    LocalDevice& device = Local<LocalDevice>(app.services->device);
};

TEST_F(FlowTest, FromLaunchToTheGarageToALevelAndBack) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureLaunch>());
    ASSERT_TRUE(Reaches<ProcedureLogin>());
    ASSERT_TRUE(Reaches<ProcedureChangeScene>());
    ASSERT_TRUE(Reaches<ProcedureMain>());
    EXPECT_FALSE(SplashScreen::Instance()->parent->IsActive());
    EXPECT_FALSE(app.world->FindScene("SplashScene"));
    EXPECT_TRUE(app.world->FindScene("Wrenchvale"));
    EXPECT_FALSE(MaskPanel::IsShown());

    bool wentIn = false, cameBack = false;
    Ask(SceneType::Main, SceneType::MatchGame, [&] {
        wentIn = true;
        ShowGarage(false);
    });
    ASSERT_TRUE(Reaches<ProcedureMatch>());
    EXPECT_TRUE(wentIn);
    app.Step();
    EXPECT_TRUE(ProcedureManager::Flow().IsIn<ProcedureMatch>()) << "the request was used up";
    const ProcedureManager& procedures = *FindFirst<ProcedureManager>();
    EXPECT_EQ(procedures.CurrentProcedure(), procedures.GetProcedure<ProcedureMatch>());
    EXPECT_TRUE(procedures.HasProcedure<ProcedureWin>());
    const float since = procedures.CurrentProcedureTime();
    app.Step(0.05f);
    EXPECT_NEAR(procedures.CurrentProcedureTime(), since + 0.05f, 0.001f);
    Ask(SceneType::MatchGame, SceneType::Main, [&] {
        cameBack = true;
        ShowGarage(true);
    });
    ASSERT_TRUE(Reaches<ProcedureMain>());
    EXPECT_TRUE(cameBack);
    EXPECT_THAT(problems, testing::IsEmpty());
}

TEST_F(FlowTest, ASceneAskedForDuringAChangeComesNext) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureMain>());
    bool wentIn = false, cameBack = false;
    Ask(SceneType::Main, SceneType::MatchGame, [&] {
        wentIn = true;
        ShowGarage(false);
    });
    ASSERT_TRUE(app.RunUntil([&] { return wentIn; }));
    Ask(SceneType::MatchGame, SceneType::Main, [&] {
        cameBack = true;
        ShowGarage(true);
    });
    EXPECT_TRUE(Reaches<ProcedureMatch>());
    EXPECT_TRUE(Reaches<ProcedureMain>());
    EXPECT_TRUE(cameBack);
    app.Step();
    EXPECT_FALSE(ProcedureManager::Flow().HasData(ProcedureData::ChangeScene));
}

TEST_F(FlowTest, ALevelThatIsSettledKeepsItsRequestForAScene) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureMain>());
    Ask(SceneType::Main, SceneType::MatchGame, [] { ShowGarage(false); });
    ASSERT_TRUE(Reaches<ProcedureMatch>());
    ProcedureManager::Flow().SetData(ProcedureData::Settle, SettleData{});
    Ask(SceneType::MatchGame, SceneType::Main, [] { ShowGarage(true); });
    ASSERT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, AStageIsStartedSettledAndWonOnItsWayHome) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureMain>());
    ProcedureFsm& flow = ProcedureManager::Flow();
    std::string told;
    flow.SetData(ProcedureData::GameStart, GameStartData{[&] { told += "start "; }});
    Ask(SceneType::Main, SceneType::MatchGame, [] { ShowGarage(false); });
    ASSERT_TRUE(Reaches<ProcedureMatch>());

    flow.SetData(ProcedureData::Settle, SettleData{[&] { told += "settle "; }});
    ASSERT_TRUE(Reaches<ProcedureSettle>());
    flow.SetData(ProcedureData::Win, WinData{[&] { told += "win"; }});
    ASSERT_TRUE(Reaches<ProcedureWin>());
    Ask(SceneType::MatchGame, SceneType::Main, [] { ShowGarage(true); });
    ASSERT_TRUE(Reaches<ProcedureMain>());

    EXPECT_EQ(told, "start settle win");
    for (const char* slot : {ProcedureData::GameStart, ProcedureData::Settle, ProcedureData::Win})
        EXPECT_FALSE(flow.HasData(slot)) << "it would come again with the next level: " << slot;
}

TEST_F(FlowTest, AnErrorBehindTheCurtainUncoversTheScreen) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureMain>());
    Ask(SceneType::MatchGame, SceneType::MatchGame);  // nobody asks for that here
    app.Run(1);
    EXPECT_TRUE(ProcedureManager::Flow().IsIn<ProcedureMain>());
    Ask(SceneType::Main, SceneType::SeasonBattle, [] { throw std::runtime_error("no road"); });
    ASSERT_TRUE(Reaches<ProcedureSeasonBattle>());
    EXPECT_THAT(problems, testing::ElementsAre("Behind the curtain: no road"));
    Ask(SceneType::SeasonBattle, SceneType::Main, [] { throw std::runtime_error("no way back"); });
    ASSERT_TRUE(Reaches<ProcedureMain>());
    EXPECT_FALSE(LoadingPanel::Instance()->parent->IsActive());
}

TEST_F(FlowTest, SilentAdsDoNotHoldTheLaunch) {
    ads.answers = false;
    Boot();
    EXPECT_TRUE(Reaches<ProcedureMain>(60));
}

TEST_F(FlowTest, WithoutANetworkThePlayerIsAskedUntilThereIsOne) {
    device.network = Network::None;
    remote.answers = false;  // they would allow playing without one
    QzPlayerSettings::instance()->model.language = "German";
    QzPlayerSettings::instance()->Save();
    Boot();
    EXPECT_FALSE(Reaches<ProcedureLogin>(5));
    const Ref<NoNetworkPopup> popup = SplashScreen::Instance()->noNetworkPopup;
    ASSERT_TRUE(popup->IsActive());
    EXPECT_EQ(FindObject("RetryBtn")->GetInChildren<Label>()->text, "Noch einmal") << "nobody has logged in yet";
    EXPECT_EQ(Touches::Tap(FindObject("RetryBtn")), "");
    app.Run(0.5f);
    EXPECT_FALSE(popup->IsActive());
    app.Run(1);
    EXPECT_TRUE(popup->IsActive()) << "still none";
    device.network = Network::Carrier;
    popup->closeBtn->Click();
    EXPECT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, TheSplashTakesReportsOrFillsByTimeAndAsksForTheGarage) {
    ads.answers = false;  // which holds the launch for ten seconds
    Boot();
    ASSERT_TRUE(Reaches<ProcedureLaunch>());
    SplashScreen& splash = *SplashScreen::Instance();
    splash.SetProgress(0.6f, SplashScreen::ProgressType::Equal);
    splash.SetProgress(0.3f, SplashScreen::ProgressType::Equal);
    splash.SetProgress(0.5f, SplashScreen::ProgressType::Percent);
    EXPECT_FLOAT_EQ(splash.Progress(), 0.8f);

    splash.Start(splash.Loading(1, true));
    app.Run(4.5f);
    EXPECT_FALSE(ProcedureManager::Flow().HasData(ProcedureData::ChangeScene)) << "the way into the game takes five";
    app.Run(1);
    EXPECT_TRUE(ProcedureManager::Flow().HasData(ProcedureData::ChangeScene));
    EXPECT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, IncompleteDataIsNoReadyData) {
    Boot();
    ASSERT_TRUE(app.RunUntil([] { return bool(GameModule::Resource); }));
    GameModule::Resource->needed.push_back("no/such.file");
    EXPECT_FALSE(Reaches<ProcedureLogin>(5));
    ASSERT_TRUE(SplashScreen::Instance()->noNetworkPopup->IsActive());
    GameModule::Resource->needed.pop_back();
    SplashScreen::Instance()->noNetworkPopup->Hide();
    EXPECT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, TwoThingsThatAreMissingAreBothTriedAgain) {
    device.network = Network::None;
    remote.answers = false;
    Boot();
    ASSERT_TRUE(app.RunUntil([] { return bool(GameModule::Resource); }));
    GameModule::Resource->needed.push_back("no/such.file");
    app.Run(5);
    GameModule::Resource->needed.pop_back();
    device.network = Network::Carrier;
    SplashScreen::Instance()->noNetworkPopup->Hide();
    EXPECT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, AnUpdateIsOfferedOrInsistedOnAndBadRemoteValuesHoldNothingUp) {
    remote.values = {{"ADD_MOVES", "many"}, {"LIVES_COUNTDOWN", "12"}, {"FORCE_UPDATE", "1"}};
    Boot();
    ASSERT_TRUE(app.RunUntil([&] { return GameModule::UI && GameModule::UI->IsOpen(UIType::ForceUpdatePopup); }));
    EXPECT_EQ(int(ABTestConfig::AddMovesFreeCont), 1);
    EXPECT_EQ(int(ABTestConfig::LivesCountdown), 12);
    app.Run(2);
    EXPECT_TRUE(ProcedureManager::Flow().IsIn<ProcedureLogin>());
    Input::Key("back");
    EXPECT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, AnUpdateThatIsInsistedOnCannotBeClosed) {
    remote.values = {{"FORCE_UPDATE", "2"}};
    Boot();
    ASSERT_TRUE(app.RunUntil([&] { return GameModule::UI && GameModule::UI->IsOpen(UIType::ForceUpdatePopup); }));
    app.Run(1);
    Input::Key("back");
    EXPECT_FALSE(Reaches<ProcedureMain>(3));
    EXPECT_EQ(Touches::Tap(FindObject("ContinueBtn")), "") << "nothing covers it, the splash neither";
    app.Run(0.5f);
    EXPECT_THAT(device.openedLinks, testing::ElementsAre("market://details?id=" + device.Package()));
    ForceUpdatePopup::JumpAndroidMarketShop("a.game", "a.store");
    EXPECT_THAT(device.openedLinks.back(),
                testing::AllOf(testing::HasSubstr("id=a.game#"), testing::HasSubstr("package=a.store;")));
}

TEST_F(FlowTest, WhatALevelHasQueuedPlaysBeforeTheGarageIsFree) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureMain>());
    Ask(SceneType::Main, SceneType::MatchGame, [] { ShowGarage(false); });
    ASSERT_TRUE(Reaches<ProcedureMatch>());
    ProcedureFsm& flow = ProcedureManager::Flow();
    bool played = false;
    flow.SetData(ProcedureData::AnimQueue,
                 AnimQueueData{{{[&] { played = true; }, 0.5f, AnimDataPriority::PiggyBank}}});
    flow.SetData(ProcedureData::PopupQueue, PopupQueueData{{{UIType::LanguagePanel, {}}}});
    Ask(SceneType::MatchGame, SceneType::Main, [] { ShowGarage(true); });
    ASSERT_TRUE(Reaches<ProcedurePopup>());
    EXPECT_TRUE(played);
    app.Run(1);
    ASSERT_TRUE(GameModule::UI->IsOpen(UIType::LanguagePanel));
    GameModule::UI->ClosePanel(UIType::LanguagePanel);
    EXPECT_TRUE(Reaches<ProcedureMain>());
}

TEST_F(FlowTest, APanelIsQueuedOnceButEveryAnimationIs) {
    PopupQueueData popups;
    for (const int data : {1, 2}) {
        popups.AddData({UIType::LanguagePanel, data});
        AnimQueueData::AddAnimData({[] {}, 1, AnimDataPriority::PiggyBank});
    }
    ASSERT_EQ(popups.GetDataList().size(), 1u);
    EXPECT_EQ(popups.GetDataList()[0].UserData.Get<int>(), 1);
    EXPECT_EQ(AnimQueueData::AfterLevel().GetDataList().size(), 2u);
}

TEST_F(FlowTest, QueuesPlayByPriorityAndPopupsWaitForEachOther) {
    Boot();
    ASSERT_TRUE(Reaches<ProcedureMain>());
    std::string played;
    AnimQueueData queue{{{[&] { played += "late "; }, 0.5f, AnimDataPriority::PiggyBank},
                         {[&] { played += "early "; }, 0.5f, AnimDataPriority::GiftAndCoin}}};
    Tasks::Run(queue.Play());
    app.Run(0.3f);
    EXPECT_EQ(played, "early ");
    EXPECT_TRUE(MaskPanel::IsShown());
    app.Run(1);
    EXPECT_EQ(played, "early late ");
    EXPECT_FALSE(MaskPanel::IsShown());
    Tasks::Run(PopupQueueData{{{UIType::SettingsPanel, {}}, {UIType::LanguagePanel, {}}}}.Play());
    app.Run(1);
    EXPECT_TRUE(GameModule::UI->IsOpen(UIType::SettingsPanel) && GameModule::UI->IsClose(UIType::LanguagePanel));
    GameModule::UI->ClosePanel(UIType::SettingsPanel);
    app.Run(1);
    EXPECT_TRUE(GameModule::UI->IsOpen(UIType::LanguagePanel));
}

}  // namespace
