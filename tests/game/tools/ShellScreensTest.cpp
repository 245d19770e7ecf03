#include "engine/services/LocalDevice.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/tools/CheatUI.h"
#include "game/tools/screens/InGameSettingsScreen.h"
#include "game/tools/screens/MessageDialog.h"
#include "game/tools/screens/RateCallerSettings.h"
#include "game/tools/screens/TesterScreens.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;
using QzMatch3::NavigationManager;

struct ShellScreens : HomeFixture {
    void SetUp() override {
        game->world->LoadScene("Testers");
        ASSERT_TRUE(Boot());
        const auto testers = FindFirst<CheatUI>();
        testers->doShow();  // its screens become known
        testers->CloseCheat();
    }
    template <class T> Ref<T> Open() {
        const Ref<T> screen = NavigationManager::instance()->GetObject<T>();
        NavigationManager::instance()->Push(screen, true);
        return screen;
    }
    void Press(const std::string& screen, const std::string& button) {
        ASSERT_TRUE(Tap(screen + "/Window/Rect/" + button));
        game->Run(0.2f);
    }
    static int PassedStages() { return Match3StagesDB::instance()->passedStages(); }
};

TEST_F(ShellScreens, ATesterGoesThroughTheStagesAndStartsOver) {
    const int64_t starsAtFirst = Stars();
    const auto settings = Open<SettingsScreen>();
    settings->ButtonCallback_ShowStageSelectionScreen();
    for (const char* arrow : {"Less", "More", "More", "More", "Less"})
        Press("StageSelectionScreen", std::string("Content/") + arrow);
    EXPECT_EQ(PassedStages(), 2);
    EXPECT_THAT(FindFirst<StageSelectionScreen>()->stageLabel->text, testing::StartsWith("2: "));
    Press("StageSelectionScreen", "CloseBtn");

    Press("SettingsScreen", "Content/Rows/Stars");
    Press("SettingsScreen", "Content/Rows/Rich");
    EXPECT_EQ(Stars(), starsAtFirst + 1000) << "those from before are gone";
    EXPECT_FALSE(settings->IsActive());
}

TEST_F(ShellScreens, AnExperimentBeginsUnderTheTestersName) {
    const auto screen = Open<ExperimentsScreen>();
    game->Run(0.5f);
    screen->label->Set("Ada");
    Press("ExperimentsScreen", "Content/Begin");
    EXPECT_EQ(QzPlayerSettings::instance()->GetName(), "Ada");
    EXPECT_FALSE(screen->IsActive());
}

TEST_F(ShellScreens, MusicAndSoundsAreSwitchedApart) {
    const auto screen = Open<InGameSettingsScreen>();
    const QzPlayerSettings& profile = *QzPlayerSettings::instance();
    Press("InGameSettingsScreen", "Content/Sounds/Music/On");
    EXPECT_TRUE(profile.isMusicOff());
    EXPECT_FALSE(profile.isSoundFXOff());
    Press("InGameSettingsScreen", "Content/Sounds/Effects/On");
    Press("InGameSettingsScreen", "Content/Sounds/Music/Off");
    EXPECT_FALSE(profile.isMusicOff());
    EXPECT_TRUE(profile.isSoundFXOff());
    Press("InGameSettingsScreen", "CloseBtn");
    EXPECT_FALSE(screen->IsActive());
}

TEST_F(ShellScreens, TheSettingsLeadToTheTermsThePolicyAndTheStoresReview) {
    LocalDevice& device = Local<LocalDevice>(game->services->device);
    Open<InGameSettingsScreen>();
    for (const char* button : {"Pages/Terms", "Pages/Privacy", "Sounds/Rate"})
        Press("InGameSettingsScreen", std::string("Content/") + button);
    EXPECT_THAT(device.openedLinks, testing::ElementsAre(testing::HasSubstr("terms"), testing::HasSubstr("privacy")));
    EXPECT_EQ(device.reviewsAsked, 1);

    EXPECT_TRUE(QzSupportMenu::instance().isNetworkConnected());
    device.network = Network::None;
    EXPECT_FALSE(QzSupportMenu::instance().isNetworkConnected());
}

TEST_F(ShellScreens, APlainDialogShowsTheButtonsOfItsKind) {
    std::vector<bool> answers;
    const auto hear = [&](bool answer) {
        answers.push_back(answer);
        Dialog::instance()->Close();
    };
    Dialog::instance()->Show("Really?", "Yes", "No", hear);
    Press("Screens/Dialog", "Content/Choice/No");
    Dialog::instance()->Show("Done.", "OK", hear);
    EXPECT_FALSE(Dialog::instance()->noLabel->IsActive());
    Press("Screens/Dialog", "Content/Ok");
    EXPECT_EQ(answers, (std::vector{false, true}));
}
