// The back key at every moment of every change of scene.
#include "game/events/season_battle/SeasonLevelGameManager.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "tests/game/garage/GarageFixture.h"
#include "tests/Reach.h"

using namespace engine;
using Match3Core::Match3Logic;

namespace {

/// The parameter is the frame of the first press. The key is down in every other frame, so 0 and 1 leave none out; a
/// later one finds a change that no earlier press has disturbed.
struct BackKey : GarageFixture, testing::WithParamInterface<int> {
    // Set before any test boots, since each test starts the game by itself.
    void SetUp() override { Match3Core::UserDataManager::Instance()->GetService().level = 3; }

    // Before the state machine exists, the game counts as changing. The order matters: Flow() is
    // asked only once the machine is known to be there.
    static bool IsChanging() {
        return !GameModule::Fsm || !GameModule::Fsm->GetFsm<ProcedureManager>() ||
               ProcedureManager::Flow().IsIn<ProcedureChangeScene>();
    }
    // A loaded room alone is not enough; the garage must also have come to rest.
    static bool IsHome() { return AtHome() && Garage().isRoomLoaded() && Garage().IsAtRest(); }
    // An empty answer from Tap means that the touch went through; otherwise it holds the reason
    // why not.
    static bool TryTap(const char* name) { return FindObject(name) && Touches::Tap(FindObject(name)).empty(); }

    /// From now until the change that has been asked for is over.
    testing::AssertionResult PressesThroughChange() {
        // Without this, the loop would end at once if the change that was asked for had not
        // started yet.
        bool hasBegun = false;
        for (int frame = 0; !hasBegun || IsChanging(); ++frame) {
            // The 3000 frames cover both the wait for the beginning and the change itself, and the
            // message tells which of them ran out.
            if (frame > 3000) return testing::AssertionFailure() << (hasBegun ? "it never ends" : "it never begins");
            // Stricter than IsChanging alone: a missing state machine does not count as a
            // beginning. Otherwise the loop could stop as soon as the machine appears, before the
            // first change of scene.
            hasBegun |= GameModule::Fsm && GameModule::Fsm->GetFsm<ProcedureManager>() && IsChanging();
            // A new press waits until the last one has been played out. With a parameter of 45,
            // the first 45 frames pass undisturbed.
            if (frame >= GetParam() && !Input::IsPlaying()) Input::Key("back");
            game->Step();
        }
        return testing::AssertionSuccess();
    }

    /// By whatever the screens offer. An empty one offers nothing.
    testing::AssertionResult FindsHome() {
        // Up to 40 tries, a second apart. Being at home counts only with no normal panel open, and
        // the final tap proves that the garage still reacts.
        for (int step = 0; step < 40; ++step) {
            game->Run(1);
            if (IsHome() && GameModule::UI->IsClose(UIGroupType::Normal)) return Tap("Left/Cars");
            const auto waysOut = {"Content/Quit", "Screen/Skip", "RewardPopup", "Buttons/Collect"};
            // The ways out are tried in order and the search stops at the first that takes a tap,
            // so there is one action per step. The key is pressed only when none of them does.
            if (std::ranges::none_of(waysOut, TryTap)) Input::Key("back");
        }
        return testing::AssertionFailure() << Offered();
    }
    // Lists what can be reached, for the message of a failed test. The fixed seed keeps it the
    // same from run to run.
    static std::string Offered() {
        Random random(1);
        std::string all = "the player is left with:";
        for (const Reach::Target& target : Reach::Targets(random)) all += " " + target.path;
        return all;
    }

    bool Plays() {
        // Outside a level there may be no logic at all, so the instance is checked first.
        return game->RunUntil([] { return Match3Logic::Instance() && Match3Logic::Instance()->isUserCanPlay; }, 30);
    }
    bool StartsLevel() { return Tap("PlayButton") && Tap("EnterGamePanel/Rect/Content/Play"); }
};

}  // namespace

TEST_P(BackKey, AtTheStart) {
    game->storage->preferences.SetInt(Car(0).name + "_play_init", 1);
    // The scene is loaded directly and not through Boot(), so that the presses fall into the start
    // itself.
    game->world->LoadScene("Boot");
    ASSERT_TRUE(PressesThroughChange());
    EXPECT_TRUE(FindsHome());
}

TEST_P(BackKey, IntoALevelAndBackFromItsWin) {
    ASSERT_TRUE(Boot() && StartsLevel());
    ASSERT_TRUE(PressesThroughChange());
    game->Run(1);
    // A press at the end of the change may have brought up the question about quitting, which
    // would stand in the way of playing.
    GameModule::UI->ClosePanel(UIType::QuitLevelPanel);
    ASSERT_TRUE(Plays());
    Match3Core::LevelScreen::Instance()->WinNow();
    ASSERT_TRUE(Tap("GameWinDlg/Rect/Buttons/Collect", 60));
    ASSERT_TRUE(PressesThroughChange());
    EXPECT_TRUE(FindsHome());
}

TEST_P(BackKey, IntoAnotherTryAndBackFromIt) {
    Match3Core::UserDataManager::Instance()->GetService().level = 9;  // nobody teaches here
    ASSERT_TRUE(Boot() && StartsLevel());
    // The first choice starts the level anew, the second gives up and leads home. Both pass
    // through a change of scene.
    for (const char* choice : {"EnterGamePanel/Rect/Content/Play", "EnterGamePanel/Rect/CloseBtn"}) {
        ASSERT_TRUE(Plays());
        Match3Logic::Instance()->OnGameLose();
        ASSERT_TRUE(Tap(choice));
        // Gives the change half a second to begin, so the first press does not hit the panel
        // instead. The result is not needed: the next line reports a change that never begins.
        game->RunUntil(IsChanging, 0.5f);
        ASSERT_TRUE(PressesThroughChange()) << choice;
        game->Run(1);
        GameModule::UI->ClosePanel(UIType::QuitLevelPanel);
    }
    EXPECT_TRUE(FindsHome());
}

TEST_P(BackKey, IntoTheDuelAndBack) {
    ASSERT_TRUE(Boot() && Rests());
    SeasonLevelGameManager::Model().passedLevel = 1;  // no lesson
    RoadToLevels::Instance()->StartSeasonGame();
    ASSERT_TRUE(PressesThroughChange());
    ASSERT_TRUE(Tap("SkillCards/Plain/Pick")) << Offered();
    game->Run(3);
    // Earlier presses may have opened the question already, and one more could close it again.
    if (!GameModule::UI->IsOpen(UIType::SeasonExitConfirmPanel)) Input::Key("back");
    ASSERT_TRUE(Tap("Content/Quit")) << Offered();
    ASSERT_TRUE(PressesThroughChange());
    EXPECT_TRUE(FindsHome());
}

TEST_P(BackKey, OntoTheRideAndBack) {
    // Every part in a group below 99 is owned, so the first car is ready for its ride.
    WorkOn(0, 99);
    ASSERT_TRUE(Boot() && Tap("CarSummaryPanel/Go") && Tap("StoryScreen/Screen/Skip"));
    ASSERT_TRUE(PressesThroughChange());
    ASSERT_TRUE(Opens(UIType::RewardPopup));
    game->Run(2);
    ASSERT_TRUE(Tap("RewardPopup"));
    ASSERT_TRUE(PressesThroughChange());
    EXPECT_TRUE(FindsHome());
}

TEST_P(BackKey, BackToTheCarInWork) {
    WorkOn(1);
    ASSERT_TRUE(Boot() && Rests());
    // The player looks at the first car while the second is in work; Init brings the garage to the
    // chosen room.
    RoomsBackend::instance()->SetSelectedRoomIndex(0);
    Garage().Init();
    ASSERT_TRUE(Rests() && Tap("Left/Tasks") && Tap("TaskList/Rect/Content/ReturnToCurrentCar/Next"));
    // Returning to the car is not awaited as a change of scene here, so a fixed 150 frames are
    // pressed through. Even a first press at frame 45 leaves 105 of them.
    for (int frame = 0; frame < 150; ++frame) {
        if (frame >= GetParam() && !Input::IsPlaying()) Input::Key("back");
        game->Step();
    }
    EXPECT_TRUE(FindsHome());
    // Getting home is not enough: it must be the car in work that was loaded.
    EXPECT_TRUE(Car(1).isSceneLoaded());
}

INSTANTIATE_TEST_SUITE_P(From, BackKey, testing::Values(0, 1, 45));
