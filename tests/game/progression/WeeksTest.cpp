#include "engine/app/Script.h"
#include "game/garage/guides/GuideSystem.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/progression/battle_pass/BattlePassGuide.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;

namespace {

struct Weeks : HomeFixture {
    /// Starts the game and plays a script in it.
    void Play(std::string_view steps) {
        ASSERT_TRUE(Boot());
        auto& seen = GameModelManager::GetGameModel().dialogModel;  // other features' introductions would come between
        if (!seen) seen = std::make_shared<DialogModel>();
        seen->isFirstOpenRacingTime = seen->isFirstOpenPolarSurvival = true;
        Script script(steps);
        Tasks::Run(script.Run());
        ASSERT_TRUE(game->RunUntil([&] { return game->QuitRequested(); }, 600));
        EXPECT_FALSE(script.Failed());
    }
};

TEST_F(Weeks, AWonLevelOpensTheQuestsAndACardPaysDayAfterDay) {
    Play(R"(
        tap PlayButton
        tap EnterGamePanel/Rect/Content/Play
        says LevelText Lv.1
        call LevelScreen SetLevel:22
        call LevelScreen WinNow
        tap GameWinDlg/Rect/Buttons/Collect 20
        expect QuestTipsPanel 30
        wait 2
        tap QuestTipsPanel/Rect/Content/Start
        wait 1
        tap QuestPanel/Rect/CloseBtn
        expect PlayButton 20
        wait 3
        tap WeeklyCard
        wait 1
        tap WeekPurchasePopUp/Rect/Content/Buy
        expect WeeklyBonusPanel
        wait 1
        tap WeeklyBonusPanel/Rect/Content/Claim
        wait 1)");
    Clock::Advance(2 * 24 * 3600);
    Restart();
    Play(R"(
        wait 3
        expect WeeklyCard/Face/Badge
        tap WeeklyCard
        wait 1
        tap WeeklyBonusPanel/Rect/Content/Claim
        wait 1
        tap WeeklyBonusPanel/Rect/CloseBtn
        expect WeeklyCard/Face/Badge
        tap Quests
        expect QuestPanel
        tap QuestPanel/Rect/CloseBtn
        wait 1
        later 24
        tap Quests
        expect QuestTipsPanel)");
    EXPECT_EQ(Coins(), 50 + 500) << "the level and the card's first day";
}

TEST_F(Weeks, AGuideShowsThePassWhenItOpens) {
    Play(R"(
        tap PlayButton
        tap EnterGamePanel/Rect/Content/Play
        says LevelText Lv.1
        call LevelScreen SetLevel:36
        call LevelScreen WinNow
        tap GameWinDlg/Rect/Buttons/Collect 20
        wait 10
        tap BattlePassActiveOpenPopup/Rect/Content/Open
        wait 4
        tap NotOwnedGroup/Activate
        wait 3
        tap BattlePassPurchasePopUp/Rect/CloseBtn
        wait 3
        tap Content/Tip
        wait 2
        tap BattlePassPanel/Rect/CloseBtn)");
}

TEST_F(Weeks, WhoClosesTheNewPassIsNotLedToItAgain) {
    ASSERT_TRUE(Boot());
    for (const char* closed : {"BattlePassActiveOpenPopup/Rect/CloseBtn", "BattlePassPanel/Rect/CloseBtn"}) {
        BattlePassGuide::Instance()->StartGuide();
        ASSERT_TRUE(Opens(UIType::BattlePassActiveOpenPopup));
        if (!FindObject(closed)) ASSERT_TRUE(Tap("BattlePassActiveOpenPopup/Rect/Content/Open"));
        ASSERT_TRUE(Tap(closed));
        EXPECT_TRUE(game->RunUntil([] { return !GuideSystem::Instance()->IsPlaying(); }, 0.5f)) << closed;
        game->Run(3);
        EXPECT_TRUE(GameModule::UI->OpenedPanels().empty()) << closed;
    }
}

}  // namespace
