// The back key belongs to what lies on top, and to nothing else.
#include "engine/core/Layout.h"
#include "engine/ui/InputField.h"
#include "game/framework/ads/AdsManager.h"
#include "game/framework/ui/LoadingPanel.h"
#include "game/framework/ui/MaskPanel.h"
#include "game/garage/story/DialogSystem.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/store/legacy/CurrencyPurchaseDialog.h"
#include "game/store/PurchaseScreen.h"
#include "tests/game/garage/GarageFixture.h"
#include "tests/game/Match3Core/ui/LevelFixture.h"

using namespace engine;

namespace {

struct LevelVideo : Match3Core::LevelFixture {};

TEST_F(LevelVideo, TheBackKeyTakesNoVideoAndNoLevelAway) {
    // Losing and choosing the video come first; the presses start only once the video really runs.
    ASSERT_TRUE(Enter(7));
    Level().LoseNow();
    ASSERT_TRUE(Tap("GameLosePanel/Rect/Content/Choice/Video"));
    const auto isRunning = [] { return GameModule::Ads->IsVideoRunning(); };
    ASSERT_TRUE(game->RunUntil(isRunning, 5));
    // Eight presses, 0.4 seconds apart, cover 3.2 seconds. The number of the press is printed on
    // failure, to show when the video or the panel was lost.
    for (int presses = 0; presses < 8; ++presses) {
        Input::Key("back");
        game->Run(0.4f);
        ASSERT_TRUE(isRunning()) << presses;
        ASSERT_TRUE(GameModule::UI->IsOpen(UIType::GameLosePanel)) << presses;
    }
    ASSERT_TRUE(Plays());
    // The video was watched to its end and paid out: the lost level is open again, with five
    // moves.
    EXPECT_EQ(Logic().MovesLeft(), 5);
    EXPECT_EQ(Logic().outcome, Match3Core::Match3Logic::Outcome::Open);
}

struct BackKeyOnTop : GarageFixture {
    void SetUp() override {
        // Progress is set before the boot so that the garage comes up with it. Panels that open by
        // themselves at the start are closed, or the first press of a test would go to them.
        WorkOn(1);
        Match3Core::UserDataManager::Instance()->GetService().level = 3;  // nobody teaches the task list
        ASSERT_TRUE(Boot() && Rests());
        GameModule::UI->CloseAllPanels();
        game->Run(1);
    }
    // The second that follows gives whatever closes the time to disappear before a test looks.
    void Back() {
        Input::Key("back");
        game->Run(1);
    }
    static bool Sees(std::string_view object) { return bool(FindObject(object)); }
};

TEST_F(BackKeyOnTop, RefusesAPurchaseAndLeavesTheShopOpen) {
    // From here on a purchase puts a question to the player, which is what the first press
    // refuses.
    FindFirst<PurchaseScreen>()->AskPlayer();
    ASSERT_TRUE(Tap("Top/Coins/Plus") && Tap("Coins1/Body/Buy"));
    ASSERT_TRUE(Appears("PurchaseScreen/Parent"));
    const int64_t coins = Coins();
    // Three presses take away one layer each: the question, the message that the purchase failed,
    // and the shop. The coins must be untouched at the end.
    Back();
    EXPECT_FALSE(Sees("PurchaseScreen/Parent"));
    EXPECT_TRUE(GameModule::UI->IsOpen(UIType::IAPShopPanel));
    ASSERT_TRUE(Opens(UIType::IAPFailPopup));
    // Lets the popup settle before the next press, which is meant for it alone.
    game->Run(1);
    Back();
    EXPECT_FALSE(GameModule::UI->IsOpen(UIType::IAPFailPopup));
    EXPECT_TRUE(GameModule::UI->IsOpen(UIType::IAPShopPanel));
    Back();
    EXPECT_FALSE(GameModule::UI->IsOpen(UIType::IAPShopPanel));
    EXPECT_EQ(Coins(), coins);
}

/// One thing lies on another. The key closes the upper one, or does nothing; the lower one stays.
TEST_F(BackKeyOnTop, LeavesWhatLiesBelow) {
    struct Case {
        const char *below, *top;
        // False for things that swallow the key and stay open.
        bool closes;
        // The end removes a top that the key cannot close, so that the second press reaches the
        // lower one. It does nothing by default, because the key has then closed the top already.
        std::function<void()> openBelow, openTop, end = [] {};
    };
    // Returns a function and opens nothing itself, so building the table leaves the screen as it
    // is.
    const auto panel = [](UIType type) { return [type] { GameModule::UI->OpenSample(NameOf(type)); }; };
    const auto tasks = [this] { EXPECT_TRUE(Tap("Left/Tasks")); };
    // Calls up the choice of paint directly, without working on the car until it is offered.
    const auto looks = [] {
        Garage().OnChangeVariant(*Garage().scene()->carModel->modelInfo.GetVariantGroup("Paint"), {});
    };
    // The layout is not part of the garage, so it is made only when its case runs.
    const auto testers = [this] {
        MakeFromLayout("scenes/Testers");
        game->Run(1);
        EXPECT_TRUE(Tap("Testers/Open"));
    };
    const Case cases[] = {
        {"SettingsPanel", "LogoutPanel", true, panel(UIType::SettingsPanel), panel(UIType::LogoutPanel)},
        {"SettingsPanel", "RewardPopup", true, panel(UIType::SettingsPanel), panel(UIType::RewardPopup)},
        {"TaskList", "SettingsPanel", true, tasks, panel(UIType::SettingsPanel)},
        {"VariationPanel", "SettingsPanel", true, looks, panel(UIType::SettingsPanel)},
        {"SettingsPanel", "CurrencyPurchaseDialog", true, panel(UIType::SettingsPanel),
         [] { Screen<CurrencyPurchaseDialog>().Show(OffersDB::instance()); }},
        {"SettingsPanel", "MaskPanel", false, panel(UIType::SettingsPanel), &MaskPanel::Show, &MaskPanel::Hide},
        {"SettingsPanel", "LoadingPanel/TutorialLoading", false, panel(UIType::SettingsPanel),
         [] { LoadingPanel::Instance()->PlayTutorialLoading(4); }, [this] { game->Run(4); }},
        {"TaskList", "StoryScreen/Screen", false, tasks, [] { FindFirst<StoryDialogScreen>()->Tell("PipWay"); },
         [this] { EXPECT_TRUE(Tap("StoryScreen/Screen/Skip")); }},
        {"TaskList", "EventDialogs/DialogPanel", false, tasks,
         [] { DialogSystem::Instance()->StartShowDialog(DialogNodeType::RacingTime); },
         [] { DialogSystem::Instance()->dialogPanel->SetActive(false); }},
        {"SettingsPanel", "Testers/Cheats", true, panel(UIType::SettingsPanel), testers},
    };
    // The cases share one running game. Each has to close its lower thing again, or the next would
    // start on top of it.
    for (const Case& one : cases) {
        SCOPED_TRACE(fmt::format("{} on {}", one.top, one.below));
        one.openBelow();
        game->Run(1);
        one.openTop();
        game->Run(1.5f);
        // Both must be there before the press; otherwise a top that never opened would pass for
        // one that was closed.
        ASSERT_TRUE(Sees(one.below) && Sees(one.top));
        Back();
        EXPECT_TRUE(Sees(one.below));
        // With closes set, the top must be gone; without it, it must still be there.
        EXPECT_EQ(Sees(one.top), !one.closes);
        // The tutorial loading, for one, is asked to last four seconds. The press and the checks
        // come after 1.5 and 2.5 of them, and its end waits out the rest.
        one.end();
        game->Run(1);
        // The lower thing must still answer the key, so the first press has not been lost on it
        // for good.
        Back();
        EXPECT_FALSE(Sees(one.below)) << "now it is its turn";
    }
}

TEST_F(BackKeyOnTop, EndsTheWritingBeforeItClosesTheWindow) {
    MakeFromLayout("scenes/Testers");
    game->Run(1);
    ASSERT_TRUE(Tap("Testers/Open") && Tap("Cheats/Rect/Top/Field"));
    game->Run(1);
    // The field is held on to, so the same one can be asked about its focus after the press.
    const Ref<InputField> field = FindObject("Cheats/Rect/Top/Field")->Get<InputField>();
    ASSERT_TRUE(field->IsFocused());
    // The first press only ends the writing. The window goes with the second, when no field has
    // the focus any more.
    Back();
    EXPECT_FALSE(field->IsFocused());
    EXPECT_TRUE(Sees("Testers/Cheats"));
    Back();
    EXPECT_FALSE(Sees("Testers/Cheats"));
}

}  // namespace
