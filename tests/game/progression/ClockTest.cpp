#include "game/persistence/economy/EnergyManager.h"
#include "game/progression/wheel/WheelRewardPanel.h"
#include "game/store/gifts/GiftsDefinitionDB.h"
#include "game/store/shop/BehaviourManager.h"
#include "tests/game/progression/ProgressionFixture.h"

using namespace engine;

namespace {

constexpr int64_t hour = Clock::hour, day = Clock::day, tenYears = 3652 * day;

/// A player who has begun everything that a date decides about, on a device that then shows other dates.
struct JumpingClock : ProgressionFixture {
    static BattlePassManager& Pass() { return *GameModule::BattlePassManager.Get(); }
    static WeeklyMonthBonusManager& Cards() { return *GameModule::WeeklyMonthBonusManager.Get(); }
    static QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
    static ShopManager& Shop() { return *GameModule::ShopManager.Get(); }
    static GiftsDefinitionDB::DailyGifts& Calendar() { return GiftsDefinitionDB::instance()->dailyGifts; }

    /// The date changes while the game runs.
    void Jump(int64_t time) {
        Clock::Set(Clock::UtcNow() + time);
        game->Run(0.2f, 0.1f);
    }
    /// The same while it is closed.
    void Return(int64_t time) {
        Restart();
        Clock::Set(Clock::UtcNow() + time);
        LogIn();
    }
    int Turns() {
        GameModule::UI->OpenPanel(UIType::WheelRewardPanel);
        game->Run(1, 0.1f);
        const auto panel = GameModule::UI->GetPanel<WheelRewardPanel>(UIType::WheelRewardPanel);
        const int turns = std::stoi(panel->progressText->text);
        panel->OnClickCloseBtn();
        game->Run(1, 0.1f);
        return turns;
    }
    /// Takes what the day gives without a video.
    void TakeAll() {
        if (Shop().GetCoinCardState().isFree) Shop().GetCoins({});
        if (Shop().GetBoxCardState().isFree) Shop().GetBox(Shop().GetBoxRewardList(), {});
        if (!Calendar().IsTakenToday()) Calendar().OnClaimedDailyCoins();
        Cards().UpdateUnlockState();
        for (BonusCard* card : {&Cards().Weekly, &Cards().Month})
            for (int number = 0; number < card->kind.days; ++number)
                if (card->IsToday(number)) card->ClaimReward(number, false, {});
        Pass().ClaimReward(0, true);
        Turns();
    }
    void BeginAll() {
        Quests().SetIsStart(true);
        Quests().AddProgress(7);
        GameModule::Event->FireNow(QuestEventArgs::Create(std::make_shared<QuestCollectData>()));
        Pass().GetKey(8);
        Pass().UnLockBattlePassTier();
        Pass().UnLockBattlePass();
        Cards().BuyWeekly(false);
        Cards().BuyMonth();
        BehaviourManager::instance()->TryActivateGift(GiftTriggerType::EnergyLack);
        EnergyManager::instance()->SetOwnedPlayCoins(2);
        TakeAll();
        Application::Current().storage->preferences.SetInt("WheelRemainTurnCount", 4);
    }
    /// What the player has, and what could be taken now.
    std::string Belongings() {
        const auto* season = Pass().currentBattlePassModel();
        return fmt::format(
            "quest {} {}, pass {} {} {} {}, cards {} {} {} {}, gifts {} {} {}, turns {}, pack {}, lives {}",
            Quests().GetCurQuestId(), Quests().GetCurrentProgress(), int(Pass().GetBattlePassState()),
            season->playerKeyCount, season->battlePassUnlockLevel, Pass().GetUnlockedRewardCount(),
            Cards().IsAtWeekTime(), Cards().GetWeekUnlockedRewardCount(), Cards().IsAtMonthTime(),
            Cards().GetMonthUnlockedRewardCount(), Shop().GetCoinTimes(), Shop().GetBoxTimes(),
            Calendar().IsTakenToday(), Turns(), BehaviourManager::instance()->IsActive(GiftTriggerType::EnergyLack),
            EnergyManager::instance()->ownedPlayCoins());
    }
    void ExpectNoMoreThanTheWholeTime() {
        EXPECT_LE(Quests().GetLeftTicks(), 3 * day);
        EXPECT_LE(Pass().GetRemainTime(), 25 * day);
        EXPECT_LE(Cards().GetWeekRemainTime(), 7 * day);
        EXPECT_LE(Cards().GetMonthRemainTime(), 30 * day);
        EXPECT_LE(Shop().GetIAPLimitRemainTime(), 6 * day);
        EXPECT_LE(BehaviourManager::instance()->TimeLeft(GiftTriggerType::EnergyLack), 8 * hour);
        EXPECT_LE(EnergyManager::instance()->secToNextCoin(), EnergyManager::instance()->secPerCoin());
    }
};

TEST_F(JumpingClock, AnOldDateForAMomentTakesAndGivesNothing) {
    BeginAll();
    const std::string before = Belongings();
    for (const int64_t behind : {2 * hour, 13 * hour, 3 * day, tenYears}) {
        for (const auto jump : {&JumpingClock::Jump, &JumpingClock::Return}) {
            SCOPED_TRACE(fmt::format("{} hours behind", behind / hour));
            (this->*jump)(-behind);
            EXPECT_EQ(Belongings(), before);
            ExpectNoMoreThanTheWholeTime();
            TakeAll();
            (this->*jump)(behind);
            EXPECT_EQ(Belongings(), before);
        }
    }
}

struct Ahead {
    int64_t time;
    int nextGifts;  // days until there are new ones: a day that was used ahead of its time is no new one when it comes
};
struct ClockAhead : JumpingClock, testing::WithParamInterface<Ahead> {};

/// Everything was begun and taken under a later date; then the right one is back, for good.
TEST_P(ClockAhead, TheDaysGoOnAsUsualAfterwards) {
    Return(GetParam().time);
    BeginAll();
    const std::string before = Belongings();
    const int quest = Quests().GetCurQuestId();
    Jump(-GetParam().time);
    EXPECT_EQ(Belongings(), before) << "nothing is given twice or lost";
    ExpectNoMoreThanTheWholeTime();

    Jump(9 * hour);
    EXPECT_FALSE(BehaviourManager::instance()->IsActive(GiftTriggerType::EnergyLack));
    EXPECT_TRUE(EnergyManager::instance()->isFullLives());
    Return(GetParam().nextGifts * day - 9 * hour);
    for (const int taken : {0, 1}) {  // once a day, then as well
        EXPECT_EQ(Shop().GetCoinTimes(), 5 - taken);
        EXPECT_EQ(Shop().GetBoxTimes(), 5 - taken);
        EXPECT_EQ(Calendar().IsTakenToday(), bool(taken));
        EXPECT_EQ(Turns(), 10);
        TakeAll();
    }

    Return(3 * day);
    EXPECT_EQ(Quests().GetCurQuestId(), quest + 1000);
    EXPECT_TRUE(Cards().IsAtWeekTime());
    EXPECT_GT(Cards().GetWeekUnlockedRewardCount(), 0);
    Return(5 * day);
    EXPECT_TRUE(Cards().CanBuyWeekly());
    EXPECT_EQ(Pass().GetBattlePassState(), BattlePassState::Purchased);
    Return(24 * day);
    EXPECT_TRUE(Cards().CanBuyMonth());
    EXPECT_NE(Pass().GetBattlePassState(), BattlePassState::Purchased) << "its season is over";
}

INSTANTIATE_TEST_SUITE_P(, ClockAhead, testing::Values(Ahead{day, 2}, Ahead{400 * day, 1}, Ahead{tenYears, 1}),
                         [](const auto& test) { return fmt::format("{}Days", test.param.time / day); });

/// Only a look at the wrong date: what ran before goes on.
TEST_F(JumpingClock, ALaterDateForAMomentKeepsWhatIsPaidAndTaken) {
    BeginAll();
    const auto paid = [&] {
        const auto* season = Pass().currentBattlePassModel();
        return fmt::format("pass {} {} {}, cards {} {}, coins {}, box {}, calendar {}",
                           int(Pass().GetBattlePassState()), season->playerKeyCount, season->battlePassUnlockLevel,
                           Cards().IsAtWeekTime(), Cards().IsAtMonthTime(), Shop().GetCoinTimes(), Shop().GetBoxTimes(),
                           Calendar().IsTakenToday());
    };
    const std::string before = paid();
    for (const int64_t ahead : {day, 400 * day}) {
        for (const auto jump : {&JumpingClock::Jump, &JumpingClock::Return}) {
            SCOPED_TRACE(fmt::format("{} days ahead", ahead / day));
            (this->*jump)(ahead);
            (this->*jump)(-ahead);
            EXPECT_EQ(paid(), before);
            ExpectNoMoreThanTheWholeTime();
        }
    }
}

}  // namespace
