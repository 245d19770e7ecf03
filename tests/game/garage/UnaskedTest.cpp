// What opens by itself at home waits until the player stands before the car, with nothing else going on.
#include "engine/services/LocalStore.h"
#include "engine/services/Services.h"
#include "game/garage/story/DialogSystem.h"
#include "game/garage/story/StoryDialogScreen.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/ui/LevelScreen.h"
#include "game/Match3Core/ui/PendingWin.h"
#include "game/Match3Core/ui/record/UserDataManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/store/purchase/IAPManager.h"
#include "tests/game/garage/GarageFixture.h"

using namespace engine;
using Match3Core::Match3Logic;

namespace {

ENUM(Moment, int, Story, EventDialog, TaskList, PartInWork, Level)

struct Unasked : GarageFixture {
    LocalStore& PlatformStore() { return Local<LocalStore>(game->services->store); }
    static bool IsOpen(UIType panel) { return GameModule::UI->IsOpen(panel); }

    void ComeHome(int level) {
        WorkOn(0);
        SetStars(50);
        Match3Core::UserDataManager::Instance()->GetService().level = level;
        ASSERT_TRUE(Boot() && Rests());
        game->Run(1);
        GameModule::UI->CloseAllPanels();
    }
    void StartLevel() {
        ASSERT_TRUE(Tap("PlayButton") && Tap("EnterGamePanel/Rect/Content/Play"));
        ASSERT_TRUE(
            game->RunUntil([] { return Match3Logic::Instance() && Match3Logic::Instance()->isUserCanPlay; }, 30));
    }
    /// Other panels may come first.
    bool OpensAtHome(UIType panel) {
        for (int i = 0; i < 40 && !game->RunUntil([&] { return IsOpen(panel); }, 1); ++i)
            GameModule::UI->CloseAllPanels();
        return IsOpen(panel) && AtHome();
    }

    void Enter(Moment moment) {
        switch (moment) {
            case Moment::Story: return Screen<StoryDialogScreen>().Tell("PipWay");
            case Moment::EventDialog:
                GameModelManager::GetGameModel().dialogModel->isFirstOpenRacingTime = false;
                return DialogSystem::Instance()->CheckRacingTimeDialog();
            case Moment::TaskList: ASSERT_TRUE(Tap("Left/Tasks") && Appears("TaskList")); return;
            case Moment::PartInWork:
                ASSERT_TRUE(Tap("Left/Tasks") && Tap("TaskList/Rect/Content/Tasks/Task/Buy"));
                game->Run(4);
                ASSERT_FALSE(Garage().IsAtRest());
                return;
            case Moment::Level: return StartLevel();
        }
    }
    void Leave(Moment moment) {
        switch (moment) {
            case Moment::Story: ASSERT_TRUE(Tap("StoryScreen/Screen/Skip")); return;
            case Moment::EventDialog:
                while (DialogSystem::Instance()->IsShowing()) {
                    ASSERT_TRUE(Tap("DialogPanel/Continue"));
                    game->Run(0.1f);
                }
                return;
            case Moment::TaskList: ASSERT_TRUE(Tap("TaskList/Rect/CloseBtn")); return;
            case Moment::PartInWork: ASSERT_TRUE(WorksToTheEnd()); return;
            case Moment::Level:
                Match3Core::LevelScreen::Instance()->WinNow();
                ASSERT_TRUE(Tap("GameWinDlg/Rect/Buttons/Collect", 60));
        }
    }
};

struct LatePayment : Unasked, testing::WithParamInterface<Moment> {};

}  // namespace

TEST_P(LatePayment, IsGrantedAtOnceAndShownWhenThePlayerIsFree) {
    ASSERT_NO_FATAL_FAILURE(ComeHome(3));
    PlatformStore().buyer = LocalStore::Buyer::PaysLater;
    IAPManager::instance()->BuyProduct("coins_1000_1.99");
    ASSERT_TRUE(Opens(UIType::IAPFailPopup)) << "it tells that the payment is on its way";
    GameModule::UI->CloseAllPanels();
    game->Run(1);

    ASSERT_NO_FATAL_FAILURE(Enter(GetParam()));
    const int64_t before = Coins();
    PlatformStore().SettleDeferred(true);
    EXPECT_FALSE(game->RunUntil([] { return IsOpen(UIType::RewardPopup); }, 3));
    EXPECT_EQ(Coins(), before + 1000);
    ASSERT_NO_FATAL_FAILURE(Leave(GetParam()));
    EXPECT_TRUE(OpensAtHome(UIType::RewardPopup));
}

INSTANTIATE_TEST_SUITE_P(During, LatePayment, testing::ValuesIn(MembersOf<Moment>()),
                         [](const auto& moment) { return std::string(NameOf(moment.param)); });

TEST_F(Unasked, AQuestsRewardWaitsUntilTheTaskListIsClosed) {
    ASSERT_NO_FATAL_FAILURE(ComeHome(30));
    QuestManager& quests = *GameModule::QuestManager.Get();
    quests.SetIsStart(true);
    GameModule::Event->FireNow(QuestEventArgs::Create(std::make_shared<QuestCollectData>(
        QuestCollectData{{{35, QzMatch3::ItemColor::Red, QzMatch3::ChipType::Chip}}})));
    ASSERT_TRUE(quests.HasUnsettledProgress());
    game->Run(0.5f);  // its bar begins to grow
    ASSERT_EQ(Touches::Tap(FindObject("Left/Tasks")), "");
    EXPECT_FALSE(game->RunUntil([] { return IsOpen(UIType::RewardPopup); }, 4));
    EXPECT_FALSE(quests.HasUnsettledProgress()) << "it is paid";
    ASSERT_TRUE(Tap("TaskList/Rect/CloseBtn"));
    EXPECT_TRUE(Opens(UIType::RewardPopup));
}

TEST_F(Unasked, ACardThatIsPaidDuringALevelShowsItsDaysAtHome) {
    ASSERT_NO_FATAL_FAILURE(ComeHome(3));
    PlatformStore().answerSeconds = 25;
    GameModule::UI->OpenPanel(UIType::WeekPurchasePopUp);
    ASSERT_TRUE(Tap("WeekPurchasePopUp/Rect/Content/Buy") && Tap("WeekPurchasePopUp/Rect/CloseBtn"));
    ASSERT_NO_FATAL_FAILURE(StartLevel());
    ASSERT_FALSE(GameModule::WeeklyMonthBonusManager->IsAtWeekTime()) << "the store answers later";
    ASSERT_TRUE(game->RunUntil([] { return GameModule::WeeklyMonthBonusManager->IsAtWeekTime(); }, 30));
    EXPECT_FALSE(game->RunUntil([] { return IsOpen(UIType::WeeklyBonusPanel); }, 3));
    ASSERT_NO_FATAL_FAILURE(Leave(Moment::Level));
    EXPECT_TRUE(OpensAtHome(UIType::WeeklyBonusPanel));
}

TEST_F(Unasked, WhatIsPaidWhileTheNextLevelsCurtainFallsIsShownAtHome) {
    ASSERT_NO_FATAL_FAILURE(ComeHome(3));
    ASSERT_NO_FATAL_FAILURE(StartLevel());
    Match3Logic::Instance()->OnGameLose();
    ASSERT_TRUE(Opens(UIType::EnterGamePanel));
    const int64_t before = Coins();
    PlatformStore().answerSeconds = 0.1f;
    IAPManager::instance()->BuyAndShow("coins_1000_1.99");
    FindObject("EnterGamePanel/Rect/Content/Play")->Get<Button>()->Click();
    ASSERT_TRUE(game->RunUntil([&] { return Coins() > before; }, 1));
    ASSERT_TRUE(IsOpen(UIType::EnterGamePanel)) << "it stays until the curtain has closed";
    EXPECT_FALSE(game->RunUntil([] { return IsOpen(UIType::RewardPopup); }, 5));
    ASSERT_NO_FATAL_FAILURE(Leave(Moment::Level));
    EXPECT_TRUE(OpensAtHome(UIType::RewardPopup));
}

TEST_F(Unasked, WhatFollowsALateWinWaitsForTheEndOfAStory) {
    WorkOn(0);
    Match3Core::UserDataManager::Instance()->GetService().level = 31;
    Match3Core::PendingWin{.coins = 10}.Store();
    ASSERT_TRUE(Boot());
    ASSERT_NO_FATAL_FAILURE(Enter(Moment::Story));
    game->Run(3);
    EXPECT_TRUE(GameModule::UI->OpenedPanels().empty());
    ASSERT_NO_FATAL_FAILURE(Leave(Moment::Story));
    EXPECT_TRUE(Opens(UIType::QuestTipsPanel));
}
