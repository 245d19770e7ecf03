#include <gmock/gmock.h>

#include "game/events/monopoly/MonopolyManager.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/persistence/settings/SaveManager.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

int passedLevels = 0;

/// Events hear of levels; nobody has to play them.
struct Events : FrameworkTest {
    Events() {
        StartModules<SaveManager, DataTableManager, RewardManager, UIManager>();
        Clock::Set(Date{2026, 5, 4, 12}.Ticks());
        Match3StagesDB::currentLevel = [] { return passedLevels + 1; };
    }

    static void Win(int times = 1) {
        while (times-- > 0) {
            ++passedLevels;
            GameModule::Event->FireNow(Match3GameSuccessEvent::Create());
        }
    }
    static void Lose() { GameModule::Event->FireNow(Match3GameFailedEvent::Create()); }
    static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }
    static void Pass(int64_t time) { Clock::Advance(double(time / Clock::second)); }
};

// --- the race ---

struct Racing : Events {
    RacingTimeGameManager& race = *RacingTimeGameManager::Instance();
    Racing() { race.Init(); }

    /// Racers who never move, unless a test says so.
    void Begin(int level, float speed = 0) {
        passedLevels = level;
        auto& config = race.config();
        config.unlockDataList = {{1, 5}, {2, 15}, {3, 30}};
        config.passLevelCount = 3;
        config.aiDifficultDataList = {
            {.id = 1, .generatorWeight = 2, .forwardTimeInterval = 60, .forwardProbability = speed, .endLevel = 99}};
        race.GeneratorAi();
        race.StartEvent(level);
    }
    std::vector<int> Places() {
        std::vector<int> places;
        for (const auto& racer : race.AiPlayerDataList()) places.push_back(racer.curRanking);
        return places;
    }
};

TEST_F(Racing, TheNextOneOpensAboveWhereTheLastBegan) {
    Begin(7);
    EXPECT_EQ(race.NextUnlockLevel(), 15);
    EXPECT_FALSE(race.IsReady());
    passedLevels = 15;
    EXPECT_TRUE(race.IsReady());
    race.StartEvent(31);
    EXPECT_EQ(race.NextUnlockLevel(), 999);
    EXPECT_EQ(race.config().GetUnlockInfo(race.config().IsUnlockEvent(15).value()), 15);
    EXPECT_FALSE(race.config().IsUnlockEvent(16));
}

TEST_F(Racing, RacersHaveDifferentNamesAndAStrengthOfTheirLevel) {
    RacingTimeGameConfig& config = race.config();
    config.aiDifficultDataList = {{.id = 1, .generatorWeight = 50, .endLevel = 10},
                                  {.id = 2, .generatorWeight = 50, .startLevel = 10, .endLevel = 20}};
    for (const auto& [level, strengths] : {std::pair(9, std::set{1}), {10, {1, 2}}, {20, {2}}, {21, {0}}}) {
        std::set<int> drawn;
        for (int i = 0; i < 10; ++i) {
            std::set<std::string> names;
            for (const AiPlayerData& racer : config.GeneratorAiPlayers(level)) {
                drawn.insert(racer.diffcultId);
                names.insert(racer.name);
            }
            EXPECT_EQ(names.size(), 4u);
        }
        EXPECT_EQ(drawn, strengths) << level;
    }
}

TEST_F(Racing, EachWonLevelIsAStepAndWhoArrivesTogetherWithOthersIsFirst) {
    Begin(7, 1);
    Pass(2 * Clock::minute);
    Win(2);
    EXPECT_THAT(Places(), ElementsAre(1, 2, 3, 4, 5));
    Pass(Clock::minute);  // all would arrive now
    Win();
    EXPECT_TRUE(race.IsWinner());
    EXPECT_EQ(race.AiPlayerDataList()[0].curRanking, 1);
}

TEST_F(Racing, WhoLooksOftenChangesNothing) {
    Begin(7, 1);
    race.config().passLevelCount = 100;
    for (int i = 0; i < 20; ++i) race.RefreshAiState();
    Pass(10 * Clock::minute);
    for (int i = 0; i < 20; ++i) race.RefreshAiState();
    EXPECT_EQ(race.AiPlayerDataList()[1].curForwardStep, 10);
}

TEST_F(Racing, NobodyIsBeyondTheFinishOfARaceThatAnUpdateMadeShorter) {
    Begin(7, 1);
    race.config().passLevelCount = 8;
    Pass(7 * Clock::minute);
    race.RefreshAiState();
    race.config().passLevelCount = 5;
    for (int64_t longer : {int64_t(0), race.config().eventDuration * Clock::minute}) {
        Pass(longer);
        for (const AiPlayerData& racer : race.AiPlayerDataList()) EXPECT_LE(racer.curForwardStep, 5) << racer.name;
    }
}

TEST_F(Racing, FourthPlaceWinsNothingAndAPrizeWaitsForItsWinner) {
    Begin(7, 1);
    Pass(5 * Clock::minute);
    race.RefreshAiState();
    Win(3);
    EXPECT_FALSE(race.IsWinner());
    EXPECT_FALSE(race.IsPrizeWaiting());

    Begin(7);
    Win(3);
    EXPECT_TRUE(race.IsWinner());
    Pass(race.config().eventDuration * Clock::minute);
    EXPECT_FALSE(race.IsWinner());
    EXPECT_EQ(race.EndEventTime(), 0);
    EXPECT_TRUE(race.IsPrizeWaiting());
    race.StartEvent(15);
    EXPECT_FALSE(race.IsPrizeWaiting()) << "the next race has begun";
}

TEST_F(Racing, ThePrizeIsTheOneThatWasShown) {
    Begin(7);
    race.config().boosterRewardList = {100003};
    race.config().powerupRewardList = {100005};
    race.StartEvent(7);
    const int64_t before = Coins();
    Win(3);
    EXPECT_EQ(race.ClaimReward(), race.FirstPlaceReward());
    EXPECT_EQ(Coins() - before, 300);
    EXPECT_TRUE(race.IsClaimedReward());
}

// --- the ice ---

struct Polar : Events {
    using State = PolarSurvivalManager::EventState;
    PolarSurvivalManager& event = *PolarSurvivalManager::Instance();

    Polar() {
        event.Init();
        event.config().unlockLevelList = {20, 40, 60};
        event.config().needPassedLevelCount = 3;
        event.config().totalCoinAmount = 1000;
    }
    void Begin(int level) {
        passedLevels = level;
        event.StartEvent();
    }
};

TEST_F(Polar, OpensWithAWonLevelAndStaysOpenForADay) {
    passedLevels = 18;
    Win();
    EXPECT_EQ(event.CurEventState(), State::End);
    Win();
    EXPECT_EQ(event.CurEventState(), State::Ready);
    Pass(event.config().eventDuration * Clock::hour);
    EXPECT_EQ(event.CurEventState(), State::End);
    Win();
    EXPECT_EQ(event.CurEventState(), State::Ready);
}

TEST_F(Polar, ThoseWhoAreLeftShareTheCoinsOnce) {
    Begin(20);
    Win(2);
    EXPECT_THAT(event.CurEventInfo().playerCount, testing::AllOf(testing::Ge(82), testing::Le(86)));
    Win();
    EXPECT_EQ(event.CurEventState(), State::Win);
    const int left = event.CurEventInfo().playerCount;
    EXPECT_THAT(left, testing::AllOf(testing::Ge(8), testing::Le(10)));
    Pass(3 * Clock::day);  // it waits for the player
    ASSERT_EQ(event.CurEventState(), State::Win);
    const int64_t before = Coins();
    event.ClaimReward();
    EXPECT_EQ(Coins() - before, 1000 / left);
    EXPECT_EQ(event.CurEventState(), State::End);
}

TEST_F(Polar, OneLostLevelEndsIt) {
    Begin(20);
    Win(2);
    Lose();
    Win();
    EXPECT_EQ(event.CurEventState(), State::Failed);
    event.PlayFailedAnim();
    EXPECT_EQ(event.CurEventState(), State::End);
}

TEST_F(Polar, TheNextRoundOpensAboveWhereTheLastBegan) {
    for (const auto& [began, ended, opens] : {std::tuple(25, 30, 40), std::tuple(25, 45, 60)}) {
        GameModelManager::GetGameModel().polarSurvivalModel = nullptr;
        Begin(began);
        passedLevels = ended;
        event.PlayFailedAnim();
        passedLevels = opens - 2;
        Win();
        EXPECT_EQ(event.CurEventState(), State::End) << ended;
        Win();
        EXPECT_EQ(event.CurEventState(), State::Ready) << ended;
    }
}

// --- the piggy bank ---

struct PiggyBank : Events {
    using State = PiggyBankState;
    PiggyBankManager& bank = *PiggyBankManager::Instance();
};

TEST_F(PiggyBank, FillsUpIsSoldOnceAndBeginsAnewAfterThreeDays) {
    passedLevels = bank.config().unlockLevel - 1;
    EXPECT_EQ(bank.config().GetNextUnlockLevel(passedLevels), passedLevels + 1);
    bank.CheckUnlock();
    EXPECT_FALSE(bank.model());
    ++passedLevels;
    EXPECT_EQ(bank.config().GetNextUnlockLevel(passedLevels), 999) << "it unlocks only once";
    bank.CheckUnlock();
    bank.AddCoins(bank.config().maxCoins - 50);
    EXPECT_EQ(bank.CurEventState(), State::Ongoing);
    bank.AddCoins(120);
    bank.AddCoins(120);
    EXPECT_EQ(bank.CurEventState(), State::Win);

    const int64_t before = Coins();
    EXPECT_EQ(bank.ClaimReward().size(), 1u);
    EXPECT_TRUE(bank.ClaimReward().empty());
    EXPECT_EQ(Coins() - before, bank.config().maxCoins);
    bank.AddCoins(120);
    EXPECT_TRUE(bank.IsCompleted());
    EXPECT_EQ(bank.GetCurrentCoins(), 0);
    EXPECT_EQ(bank.GetPurchaseCount(), 1);

    Pass(3 * Clock::day);
    app.Run(61, 0.1f);
    EXPECT_EQ(bank.CurEventState(), State::Ongoing);
    EXPECT_EQ(bank.model()->curCoins, 0);
}

TEST_F(PiggyBank, CanBeSetByHand) {
    passedLevels = bank.NextUnlockLevel();
    bank.CheckUnlock();
    bank.SetCoins(99999);
    EXPECT_TRUE(bank.CanPurchase());
    bank.SetCoins(1000);
    EXPECT_FALSE(bank.CanPurchase());
    EXPECT_FLOAT_EQ(bank.GetFillProgress(), 0.25f);
    bank.StartEvent();
    EXPECT_TRUE(bank.IsOpening());
    bank.PlayFailedAnim();
    EXPECT_EQ(bank.CurEventState(), State::Ready) << "its days are not over";
    bank.SetUnlockTime(Clock::Now());
    EXPECT_EQ(bank.CurEventState(), State::End);
    EXPECT_TRUE(bank.ShouldRefresh());

    --passedLevels;
    bank.CheckUnlock();
    EXPECT_FALSE(bank.model());
}

// --- the sale ---

struct Sale : Events {
    SpecialSaleManager& sale = *SpecialSaleManager::instance();
    Sale() { passedLevels = sale.config().unlockLevel; }
    int Left() { return int(sale.GetRemainingRewards().size()); }
};

TEST_F(Sale, OpensForThreeDaysOfSixAndThenBeginsAnew) {
    ASSERT_TRUE(sale.IsActivityOpen());
    const int all = Left();
    EXPECT_NEAR(sale.GetRemainingTime(), 3 * 24 * 3600, 1);
    ASSERT_TRUE(sale.ClaimFreeReward());
    EXPECT_EQ(Left(), all - 1);
    Pass(3 * Clock::day);
    EXPECT_FALSE(sale.IsActivityOpen());
    EXPECT_NEAR(sale.GetRemainingTime(), 3 * 24 * 3600, 1);
    Pass(3 * Clock::day);
    EXPECT_TRUE(sale.IsActivityOpen());
    EXPECT_EQ(Left(), all);
}

TEST_F(Sale, GoesOnWithWhatIsLeftUnderAClockThatWasSetBack) {
    ASSERT_TRUE(sale.ClaimFreeReward());
    const int64_t start = Clock::UtcNow();
    for (const int days : {1, 7, 3650}) {
        Clock::Set(start - days * Clock::day - Clock::hour);
        EXPECT_TRUE(sale.IsActivityOpen()) << days;
        EXPECT_LE(sale.GetRemainingTime(), 3 * 24 * 3600) << days;
        EXPECT_EQ(sale.GetCurrentClaimIndex(), 1) << days;
    }
    sale.ResetProgress();
    EXPECT_EQ(sale.GetCurrentClaimIndex(), 0);
    ASSERT_TRUE(sale.ClaimFreeReward());
    sale.ResetAll();
    EXPECT_TRUE(sale.CanClaimCurrent());
    EXPECT_EQ(sale.GetCurrentClaimIndex(), 0);
}

TEST_F(Sale, OffersComeInTheirOrder) {
    ASSERT_TRUE(sale.IsActivityOpen());
    bool refused = false;
    sale.ClaimPaidReward([] { FAIL() << "the first one is free"; }, [&] { refused = true; });
    EXPECT_TRUE(refused);
    EXPECT_TRUE(sale.ClaimFreeReward());
    EXPECT_FALSE(sale.ClaimFreeReward()) << "the second one costs something";
}

// --- the tour ---

struct Tour : Events {};

TEST_F(Tour, WonLevelsAreThrowsOnThreeDaysOfAWeek) {
    const auto spinsAfterAWin = [] {
        MonopolyManager::OnGameSuccess();
        return MonopolyManager::SpinCount();
    };
    EXPECT_EQ(spinsAfterAWin(), 3);
    for (const auto& [daysLater, spins] : {std::pair(0, 4), {2, 5}, {1, 5}, {3, 5}, {1, 6}}) {
        Pass(daysLater * Clock::day);
        MonopolyManager::CheckUnlock();
        EXPECT_EQ(spinsAfterAWin(), spins);
    }
    MonopolyManager::AddSpinCount();
    EXPECT_EQ(MonopolyManager::SpinCount(), 11);
    MonopolyManager::ClearModel();
    EXPECT_EQ(MonopolyManager::SpinCount(), 3);
}

TEST_F(Tour, IdsOutOfRangeMeanTheNearest) {
    const Ref<MonopolyMapData> maps = Assets::Get<MonopolyMapData>("MonopolyMapData");
    EXPECT_EQ(maps->GetMapUnlockRewardList(7).size(), 10u);
    EXPECT_EQ(maps->GetMapGridUnlockReward(0, 99).size(), 3u);
    EXPECT_THAT(maps->GetMapGridRepeatReward(1, -5).Amount, testing::AllOf(testing::Ge(25), testing::Lt(70)));
}

}  // namespace
