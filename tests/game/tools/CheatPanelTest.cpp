#include "engine/services/LocalDevice.h"
#include "engine/services/Services.h"
#include "engine/storage/Storage.h"
#include "game/tools/CheatPanel.h"

#include <SDL.h>

#include "engine/input/Input.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/tools/CheatUI.h"
#include "game/tools/screens/InGameSettingsScreen.h"
#include "game/tools/screens/MessageDialog.h"
#include "game/tools/screens/RateCallerSettings.h"
#include "game/tools/screens/RatingScreen.h"
#include "game/tools/screens/TesterScreens.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;
using QzMatch3::NavigationManager;

struct TestersPanelTest : FrameworkTest {
    Ref<CheatUI> testers;
    Ref<CheatPanel> panel;

    TestersPanelTest() {
        app.world->BuildLayout(*Layout::Parse("Main\n  .NavigationManager", "test"), nullptr);
        testers = MakeFromLayout("scenes/Testers")->Get<CheatUI>();
        testers->doShow();
        panel = testers->cheat->Get<CheatPanel>();
        app.Step();
    }
    static const ProtoModels::PlayerModel& Player() { return QzPlayerSettings::instance()->model; }
    static int Open() { return int(NavigationManager::instance()->history.size()); }
};

TEST_F(TestersPanelTest, BalancesAreSetAsTypedAndKept) {
    panel->field->Set("1234");
    panel->SetCoins();
    EXPECT_EQ(panel->logText->text, "") << "nobody has played yet";
    EXPECT_NE(Player().coins, 1234);
    panel->SetCoins();
    EXPECT_EQ(Player().coins, 1234);
    for (const char* rubbish : {"", "12x", "99999999999"}) {
        panel->field->Set(rubbish);
        panel->SetCoins();
        panel->SetPowerup();
    }
    EXPECT_EQ(Player().coins, 1234);
    panel->SetMaxCoins();
    panel->SetMaxDiamond();
    QzPlayerSettings::instance()->ReloadModel();
    EXPECT_EQ(Player().coins, 99'999'999);
    EXPECT_EQ(Player().stars, 999'999) << "more than players can have";
    CheatPanel::ModifyCurrency(CurrencyType::qzdollars, 5, true);
    CheatPanel::ModifyCurrency(CurrencyType(9), 7, true);
    EXPECT_EQ(Player().velmoraDollars, 5) << "there is no such currency";
}

TEST_F(TestersPanelTest, ArrowKeysBringBackWhatWasTyped) {
    for (int i = 0; i <= 20; ++i) panel->OnInputEndEdit(std::to_string(i));
    panel->OnInputEndEdit("20");
    panel->field->Focus(true);
    const auto press = [&](const char* key) {
        Input::Key(key);
        app.Run(0.2f);
        return panel->field->Text();
    };
    EXPECT_EQ(press("up"), "20");
    EXPECT_EQ(press("up"), "19") << "the same twice is kept once";
    press("down");
    EXPECT_EQ(press("down"), "") << "after the newest comes a new one";
    for (int i = 0; i < 25; ++i) press("up");
    EXPECT_EQ(panel->field->Text(), "1") << "twenty are kept";
}

TEST_F(TestersPanelTest, TheLogGoesToTheClipboard) {
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "dummy", SDL_HINT_OVERRIDE);  // whose clipboard is this process's own
    ASSERT_EQ(SDL_InitSubSystem(SDL_INIT_VIDEO), 0);
    testers->SetLogText("金币 12");
    panel->CopyLogToClipboard();
    char* pasted = SDL_GetClipboardText();
    EXPECT_STREQ(pasted, "金币 12");
    SDL_free(pasted);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
}

TEST_F(TestersPanelTest, EveryFifthCallHidesOrShows) {
    std::string shown;
    for (int call = 1; call <= 10; ++call) {
        testers->HideUI();
        shown += testers->openButton->IsActiveSelf() ? '1' : '0';
        EXPECT_EQ(panel->field->GetObject().IsActiveSelf(), testers->openButton->IsActiveSelf());
    }
    EXPECT_EQ(shown, "1111000001");
}

TEST_F(TestersPanelTest, ADialogWaitsForWhoeverHearsTheAnswer) {
    const auto dialog = MessageDialog::instance();
    dialog->ShowOk("Title", "Text", "OK");
    EXPECT_FALSE(dialog->noLabel->IsActive());
    dialog->Callback_OnOk();
    EXPECT_EQ(Open(), 0) << "nobody listens, so it closes itself";
    std::optional<bool> answer;
    dialog->ShowYesNo("Title", "Text", "Yes", "No", [&](bool yes) { answer = yes; });
    dialog->Callback_OnNo();
    EXPECT_EQ(answer, false);
    dialog->Callback_OnYes();
    EXPECT_EQ(answer, true);
    EXPECT_EQ(Open(), 1);
}

TEST_F(TestersPanelTest, TheTermsStayOpenAfterAnAnswer) {
    const auto terms = NavigationManager::instance()->GetObject<TermsOfServiceDialog>();
    std::vector<bool> answers;
    terms->Show([&](bool agreed) { answers.push_back(agreed); });
    terms->ButtonCallback_OnTermsOfService();
    terms->ButtonCallback_OnPrivacyPolicy();
    EXPECT_THAT(Local<LocalDevice>(app.services->device).openedLinks,
                testing::ElementsAre(testing::HasSubstr("terms"), testing::HasSubstr("privacy")));
    terms->ButtonCallback_OnCancel();
    terms->ButtonCallback_OnOK();
    EXPECT_EQ(answers, (std::vector{false, true}));
    EXPECT_EQ(Open(), 1);
}

TEST_F(TestersPanelTest, ATesterStartsOverFromTheSettings) {
    const auto settings = NavigationManager::instance()->GetObject<SettingsScreen>();
    const int stars = Player().stars;
    settings->ButtonCallback_GiveStars();
    EXPECT_EQ(Player().stars, stars + 1000);
    NavigationManager::instance()->Push(settings);
    settings->ButtonCallback_ShowExperimentsScreen();
    app.Run(0.1f);
    const auto experiments = NavigationManager::instance()->GetObject<ExperimentsScreen>();
    EXPECT_EQ(experiments->label->Text(), "You");
    experiments->label->Set("Wren");
    experiments->ButtonCallback_StartExperiment();
    EXPECT_EQ(Player().name, "Wren");
    settings->ButtonCallback_ResetGameProgress();
    EXPECT_EQ(Player().name, "");
    EXPECT_EQ(Player().stars, stars);
    EXPECT_EQ(Open(), 0);
}

TEST_F(TestersPanelTest, ClearingTheCacheRemovesDownloadedCars) {
    app.storage->files.Write("cars/Wisp.tar", "as it came");
    app.storage->files.Write("player.bytes", "stays");
    NavigationManager::instance()->GetObject<SettingsScreen>()->ButtonCallback_ClearCache();
    EXPECT_FALSE(app.storage->files.Exists("cars/Wisp.tar"));
    EXPECT_TRUE(app.storage->files.Exists("player.bytes"));
}

TEST_F(TestersPanelTest, ThePanelThatIsOfferedFirstCanBeOpened) {
    EXPECT_NE(Assets::FindFile("panels/" + panel->dropdown->options[size_t(panel->dropdown->value)] + ".layout"), "");
}

TEST_F(TestersPanelTest, WhoEnjoysTheGameIsAskedForARating) {
    const auto screen = NavigationManager::instance()->GetObject<RatingScreen>();
    screen->minTimeBeforeClick = 0.5f;
    NavigationManager::instance()->Push(screen);
    app.Run(0.1f);
    screen->ButtonCallback_OnNo();  // too soon
    for (int message = 0; message < 3; ++message) {
        app.Run(1);
        EXPECT_EQ(Open(), 1);
        screen->ButtonCallback_OnYes();
    }
    app.Run(1);
    EXPECT_EQ(Open(), 0);
    EXPECT_TRUE(RateCallerSettings::instance()->model.userRatedApp);
}

TEST_F(TestersPanelTest, WhoDoesNotEnjoyItIsLeftAloneAndStaysKnown) {
    const auto screen = NavigationManager::instance()->GetObject<RatingScreen>();
    NavigationManager::instance()->Push(screen);
    app.Run(2);
    screen->ButtonCallback_OnNo();
    app.Run(1);
    EXPECT_EQ(Open(), 0);
    RateCallerSettings::instance()->Reset();
    EXPECT_TRUE(RateCallerSettings::instance()->model.userDoesNotLikeApp);
}

TEST_F(TestersPanelTest, ElevenQuickTapsMakeATester) {
    const auto screen = NavigationManager::instance()->GetObject<InGameSettingsScreen>();
    NavigationManager::instance()->Push(screen);
    const auto tap = [&](int times) {
        for (int i = 0; i < times; ++i) screen->ButtonCallback_OnTesterClick();
    };
    app.Run(2);
    tap(10);
    EXPECT_FALSE(Player().isTestUser);
    app.Run(1.5f);  // too long a pause
    tap(10);
    EXPECT_FALSE(Player().isTestUser);
    tap(1);
    EXPECT_TRUE(Player().isTestUser);
}

TEST_F(TestersPanelTest, TheSupportMenuKnowsWhenTheNetworkIsGone) {
    EXPECT_TRUE(QzSupportMenu::instance().isNetworkConnected());
    Local<LocalDevice>(app.services->device).network = Network::None;
    EXPECT_FALSE(QzSupportMenu::instance().isNetworkConnected());
}

TEST_F(TestersPanelTest, PlayersAreAskedForARatingOnceForEachThreshold) {
    RateCallerSettings policy;
    policy.checkIntervals = {{10}, {30}};
    const auto asksAt = [&](int passed) { return policy.ShouldShow(passed); };
    EXPECT_FALSE(asksAt(9));
    EXPECT_TRUE(asksAt(10));
    const int64_t before = Clock::Now();
    policy.OnDialogShow();
    EXPECT_EQ(policy.timesShown(), 1);
    EXPECT_GE(policy.lastShownTime(), before);
    policy.model.stagesPassedSinceLastRate = 10;
    EXPECT_FALSE(asksAt(29));
    EXPECT_TRUE(asksAt(30));
    policy.model.stagesPassedSinceLastRate = 28;
    EXPECT_FALSE(asksAt(30)) << "too soon after the last time";
    policy.OnDialogShow();
    EXPECT_FALSE(asksAt(1000));
    EXPECT_EQ(policy.timesShown(), 2);
    EXPECT_EQ(policy.lastShownTime(), Clock::Now());
    policy.Reset();
    EXPECT_TRUE(asksAt(10));
    policy.OnUserRated();
    EXPECT_FALSE(asksAt(10));
}
