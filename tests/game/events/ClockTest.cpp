// The phone shows a wrong date, for a moment or for good, while every event runs.
#include "game/events/monopoly/MonopolyManager.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/events/polar_survival/PolarSurvivalManager.h"
#include "game/events/racing/RacingTimeGameManager.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "tests/game/events/EventFixture.h"

using namespace engine;

namespace {

constexpr int64_t hour = Clock::hour, day = Clock::day;

struct WrongDates : EventFixture {
    static RacingTimeGameManager& Race() { return *RacingTimeGameManager::Instance(); }
    static PolarSurvivalManager& Ice() { return *PolarSurvivalManager::Instance(); }
    static PiggyBankManager& Bank() { return *PiggyBankManager::Instance(); }
    static SpecialSaleManager& Sale() { return *SpecialSaleManager::Instance(); }

    void Begin() {
        STEP(BootAt(64));
        KnowsTheEvents();
        CarsDB::instance()->carsList.front().roomAccessor().SetPassed(true);
        AssembleCarScreen::Instance()->RefreshMainBtn();
        Race().GeneratorAi();
        Race().StartEvent(62);
        Ice().StartEvent();
        Bank().AddCoins(2000);
        ASSERT_TRUE(Sale().ClaimFreeReward());
        MonopolyManager::AddSpinCount();
        game->Run(1);
        GameModule::UI->CloseAllPanels();
    }

    /// The phone sleeps, and shows another time as it wakes.
    void WakeAt(int64_t time) {
        game->Pause(true);
        Clock::Set(time);
        game->Pause(false);
        game->Run(0.5f);
    }

    static std::string Standing() {
        return fmt::format(
            "race {} with {} steps, ice {} with {} cars, bank {}, offers taken {}, tour {} with {} throws",
            Race().IsOpening(), Race().PlayerCurStep(), NameOfState(), Ice().CurEventInfo().playerCount,
            Bank().GetCurrentCoins(), Sale().GetCurrentClaimIndex(), MonopolyManager::IsUnlock(),
            MonopolyManager::SpinCount());
    }
    static const char* NameOfState() {
        return Ice().CurEventState() == PolarSurvivalManager::EventState::Ongoing ? "goes on" : "is over";
    }

    static void NothingLastsLongerThanItsLength() {
        const int64_t now = Clock::Now();
        EXPECT_LE(Race().EndEventTime() - now, hour);
        EXPECT_LE(Ice().EndEventTime() - now, 24 * hour);
        EXPECT_LE(Bank().EndUnlockTime() - now, 3 * day);
        EXPECT_LE(Sale().GetRemainingTime(), 3 * 24 * 3600);
        EXPECT_LE(MonopolyManager::EndUnlockTime() - now, 3 * day);
    }
};

TEST_F(WrongDates, ForAMomentTakeNothingAway) {
    STEP(Begin());
    const std::string before = Standing();
    EXPECT_EQ(before,
              "race true with 2 steps, ice goes on with 100 cars, bank 2000, offers taken 1, tour true with 8 throws");
    for (const int64_t wrongBy : {-2 * hour, -3 * day, -3650 * day, day, 400 * day}) {
        SCOPED_TRACE(fmt::format("{} hours", wrongBy / hour));
        const int64_t now = Clock::UtcNow();
        WakeAt(now + wrongBy);
        NothingLastsLongerThanItsLength();
        WakeAt(now + Clock::minute);
        EXPECT_EQ(Standing(), before);
        NothingLastsLongerThanItsLength();
    }
}

TEST_F(WrongDates, AreNotSeenInAPanelThatStaysOpen) {
    STEP(Begin());
    GameModule::UI->OpenPanel(UIType::PiggyBankStratPanel);
    game->Run(1);
    EXPECT_EQ(Says("PiggyBankStratPanel/Rect/Content/Time"), "2d 23h");
    WakeAt(Clock::UtcNow() - 3650 * day);
    EXPECT_EQ(Says("PiggyBankStratPanel/Rect/Content/Time"), "2d 23h");
}

TEST_F(WrongDates, SetRightForGoodAllEndsInItsTimeAndComesAgain) {
    Clock::Advance(400 * 24 * 3600.);
    STEP(Begin());
    const std::string before = Standing();
    const int64_t now = Clock::UtcNow() - 400 * day;
    WakeAt(now);
    EXPECT_EQ(Standing(), before);
    NothingLastsLongerThanItsLength();

    WakeAt(now + hour + Clock::minute);
    EXPECT_FALSE(Race().IsOpening());
    EXPECT_TRUE(Ice().IsOpening());
    WakeAt(now + day + Clock::minute);
    EXPECT_FALSE(Ice().IsOpening());
    EXPECT_TRUE(Sale().IsActivityOpen());
    EXPECT_EQ(Bank().GetCurrentCoins(), 2000);
    WakeAt(now + 3 * day + Clock::minute);
    EXPECT_EQ(Bank().GetCurrentCoins(), 0) << "a new one";
    EXPECT_FALSE(Sale().IsActivityOpen());
    EXPECT_FALSE(MonopolyManager::IsUnlock());
    WakeAt(now + 6 * day + Clock::minute);
    EXPECT_TRUE(Sale().IsActivityOpen());
    EXPECT_TRUE(Sale().ClaimFreeReward());
    WakeAt(now + 7 * day + Clock::minute);
    EXPECT_TRUE(MonopolyManager::IsUnlock());
    EXPECT_EQ(Sale().GetCurrentClaimIndex(), 1);
}

}  // namespace
