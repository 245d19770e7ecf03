#include "engine/services/LocalStore.h"
#include "engine/services/Services.h"
#include "game/events/piggy_bank/PiggyBankManager.h"
#include "game/events/special_sale/SpecialSaleManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/BehaviourManager.h"
#include "tests/game/store/RegularFixture.h"

using namespace engine;

namespace {

ENUM(Arrival, int, AtOnce, TappedTwice, AfterTheTimeLimit, PaidLater, WhileClosed, AfterItsPeriod, KilledAfterTheGrant)

/// One of every kind, with the coins in it.
constexpr struct {
    const char* id;
    int coins;
} products[] = {{"no_ads_3.99", 1000},    {"starter_1.99", 2000},    {"first_key_1.99", 2000}, {"pit_stop_4.99", 3000},
                {"pack_small_0.99", 750}, {"coins_1000_1.99", 1000}, {"battle_pass_9.99", 0},  {"week_card_4.99", 0},
                {"month_card_9.99", 0},   {"pigbank_2.99", 4000},    {"sale_1_0.99", 750}};

struct Orders : RegularFixture, testing::WithParamInterface<Arrival> {
    LocalStore& PlatformStore() { return Local<LocalStore>(game->services->store); }
    std::string Account() { return Files(Saves() / "services").Read("store.txt").value_or(""); }
    /// Orders of the store's account that are paid ('p') or finished ('f').
    int Count(char state) {
        const std::string account = Account(), mark = {' ', state, ' '};
        int count = 0;
        for (size_t at = 0; (at = account.find(mark, at + 1)) != std::string::npos;) ++count;
        return count;
    }
    void Pass(float seconds) { game->Run(seconds, seconds > 60 ? 2 : 0.25f); }
    void PassDays(int days) {
        Clock::Advance(days * 24 * 3600);
        Pass(5);
    }
    void StartAgain() {
        Restart();
        ASSERT_TRUE(ComeHome());
        Pass(5);
    }
    void BuyAll(int taps, float seconds) {
        for (const auto& product : products) {
            for (int tap = 0; tap < taps; ++tap) IAPManager::instance()->BuyProduct(product.id);
            Pass(seconds);
        }
    }
    void ExpectEverythingOnce(int64_t before) {
        int64_t coins = before;
        for (const auto& product : products) coins += product.coins;
        EXPECT_EQ(Coins(), coins);
        EXPECT_TRUE(IAPShopManager::instance()->HasNoAds());
        EXPECT_EQ(GameModule::BattlePassManager->GetBattlePassState(), BattlePassState::Purchased);
        EXPECT_TRUE(GameModule::WeeklyMonthBonusManager->IsAtWeekTime());
        EXPECT_TRUE(GameModule::WeeklyMonthBonusManager->IsAtMonthTime());
        EXPECT_EQ(Count('f'), int(std::size(products))) << Account();
        EXPECT_EQ(Count('p'), 0) << Account();
    }
};

TEST_P(Orders, PaidOnceIsGrantedOnce) {
    ASSERT_TRUE(ComeHome());
    BehaviourManager::instance()->OnTripleFailSameLevel();  // puts the small pack on offer
    IAPShopManager::model().isPurchasedNoAds = false;       // as testers do: players have it from the start
    PiggyBankManager::Instance()->SetCoins(4000);
    ASSERT_TRUE(SpecialSaleManager::Instance()->ClaimFreeReward());  // the step before the paid one
    Pass(1);
    const int64_t before = Coins();
    const auto payLater = [&] {
        PlatformStore().buyer = LocalStore::Buyer::PaysLater;
        BuyAll(1, 1);
        BuyAll(1, 1);  // an impatient player is not asked to pay again
        EXPECT_EQ(Coins(), before);
    };
    switch (GetParam()) {
        case Arrival::AtOnce: BuyAll(1, 1); break;
        case Arrival::TappedTwice: BuyAll(2, 1); break;
        case Arrival::AfterTheTimeLimit:
            PlatformStore().answerSeconds = 302;  // the game waits for five minutes
            BuyAll(1, PlatformStore().answerSeconds + 6);
            break;
        case Arrival::PaidLater:
            payLater();
            PlatformStore().SettleDeferred(true);
            Pass(2);
            break;
        case Arrival::WhileClosed:
            payLater();
            PlatformStore().Forget(IAPManager::instance().Get());
            PlatformStore().SettleDeferred(true);
            StartAgain();
            break;
        case Arrival::AfterItsPeriod:
            payLater();
            PassDays(27);  // the limited offer rests, and the season is over
            PlatformStore().SettleDeferred(true);
            Pass(2);
            EXPECT_TRUE(IAPManager::instance()->HasOpenOrder("battle_pass_9.99"));
            PassDays(4);  // the next season takes it
            break;
        case Arrival::KilledAfterTheGrant: {
            BuyAll(1, 1);
            std::string account = Account();  // the store never heard that they were granted
            for (size_t at; (at = account.find(" f ")) != std::string::npos;) account[at + 1] = 'p';
            Files(Saves() / "services").Write("store.txt", account);
            StartAgain();
        }
    }
    ExpectEverythingOnce(before);
    StartAgain();
    ExpectEverythingOnce(before);
}

INSTANTIATE_TEST_SUITE_P(EveryWay, Orders,
                         testing::Values(Arrival::AtOnce, Arrival::TappedTwice, Arrival::AfterTheTimeLimit,
                                         Arrival::PaidLater, Arrival::WhileClosed, Arrival::AfterItsPeriod,
                                         Arrival::KilledAfterTheGrant),
                         [](const auto& way) { return std::string(NameOf(way.param)); });

}  // namespace
