#pragma once
#include "game/events/common/EventBasics.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/guides/GuideManager.h"
#include "game/garage/story/DialogSystem.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "tests/game/garage/HomeFixture.h"

/// A player who has come some way, knows everything but the events, and plays real levels.
struct EventFixture : HomeFixture {
    void BootAt(int passedStages) {
        game->storage->preferences.SetInt("FirstUnlockBattlePass", 1);
        ASSERT_TRUE(Boot());
        GuideModel& seen = GuideManager::Model();
        seen.isOpenStreakGuide = seen.isOpenWeekGuide = seen.isOpenMonthGuide = seen.isOpenBattlePassGuide = true;
        seen.isOpenShopGuide = seen.IsOpenQuestGuide = seen.IsFisrtOutOfMoves = seen.IsShowMoneyGuide = true;
        seen.IsShowBattlePassPlayGuide = true;
        Match3Core::UserDataManager::Instance()->GetService().level = passedStages + 1;
        Match3Core::UserDataManager::Instance()->Save();
        GameModelManager::Save();
        AssembleCarScreen::Instance()->RefreshMainBtn();
    }
    static void KnowsTheEvents() {
        DialogModel& told = SavedPart(&GameModel::dialogModel);
        told.isFirstOpenRacingTime = told.isFirstOpenPolarSurvival = true;
    }
    static bool IsOpen(UIType panel) { return GameModule::UI->IsOpen(panel); }
    static bool Sees(const std::string& object) { return bool(engine::FindObject(object)); }
    static std::string Says(const std::string& object) {
        const auto found = engine::FindObject(object);
        return found ? found->GetInChildren<engine::Label>()->text : "(not shown)";
    }

    /// Waits for something, and meanwhile listens to stories and closes what other features open.
    bool Reaches(const std::function<bool()>& goal) {
        for (int i = 0; i < 60 && !game->RunUntil(goal, 0.7f); ++i) {
            if (DialogSystem::Instance()->IsShowing())
                DialogSystem::Instance()->ShowNewDialogNode();
            else if (!IsOpen(UIType::EnterGamePanel) && !IsOpen(UIType::HollowPanel))
                GameModule::UI->CloseAllPanels();
        }
        return goal();
    }
    bool Reaches(UIType panel) {
        return Reaches([panel] { return IsOpen(panel); });
    }

    /// From home, or from wherever the last level has left the player.
    void StartLevel() {
        ASSERT_TRUE(Reaches([] {
            return IsOpen(UIType::EnterGamePanel) || (AtHome() && GameModule::UI->IsClose(UIGroupType::Normal));
        }));
        if (!IsOpen(UIType::EnterGamePanel)) ASSERT_TRUE(Tap("Right/PlayButton"));
        const engine::Ref<Match3Core::Match3Logic> last(Match3Core::Match3Logic::Instance());
        ASSERT_TRUE(Tap("EnterGamePanel/Rect/Content/Play"));
        ASSERT_TRUE(game->RunUntil([&] {
            const auto logic = Match3Core::Match3Logic::Instance();
            return logic && !(last == logic) && logic->isUserCanPlay;
        }));
    }
    /// As far as the win dialog.
    void ReachWin() {
        ASSERT_NO_FATAL_FAILURE(StartLevel());
        Match3Core::LevelScreen::Instance()->WinNow();
        ASSERT_TRUE(game->RunUntil([] { return Sees("GameWinDlg/Rect/Buttons/Collect"); }));
    }
    void Collect() {
        ASSERT_TRUE(Tap("GameWinDlg/Rect/Buttons/Collect"));
        ASSERT_TRUE(game->RunUntil([] { return !Sees("GameWinDlg/Rect"); }));
    }
    void Win() {
        ASSERT_NO_FATAL_FAILURE(ReachWin());
        ASSERT_NO_FATAL_FAILURE(Collect());
    }
    /// As far as the offer of another try.
    void Lose() {
        ASSERT_NO_FATAL_FAILURE(StartLevel());
        Match3Core::LevelScreen::Instance()->LoseNow();
        for (int i = 0; i < 40 && !game->RunUntil([] { return IsOpen(UIType::EnterGamePanel); }, 1); ++i)
            if (IsOpen(UIType::GameLosePanel)) Tap("GameLosePanel/Rect/CloseBtn", 2);
        ASSERT_TRUE(IsOpen(UIType::EnterGamePanel));
    }
    void GoHome() {
        ASSERT_TRUE(Reaches([] { return AtHome() || IsOpen(UIType::EnterGamePanel); }));
        if (!AtHome()) ASSERT_TRUE(Tap("EnterGamePanel/Rect/CloseBtn"));
        ASSERT_TRUE(game->RunUntil(AtHome));
    }
    void RestAtHome() {
        ASSERT_NO_FATAL_FAILURE(GoHome());
        game->Run(3);
        GameModule::UI->CloseAllPanels();
    }
};

#define STEP ASSERT_NO_FATAL_FAILURE
