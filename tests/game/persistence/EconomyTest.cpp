/*
 * Pins down the arithmetic of currencies, lives, owned items and gifts. Lives are kept as energy
 * with a timestamp: ten points make a life and take 300 seconds to return, five lives are full,
 * and the current count follows from both values. Tests shift time with Clock::Advance, which
 * takes seconds, whereas durations are ticks, such as 30 * Clock::minute. Free lives come from
 * inventory items, so gifts and inventory reach into the lives as well.
 */
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/persistence/economy/Gift.h"
#include "game/persistence/economy/PlayerInventory.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

struct Wallet : GameFixture {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
};

TEST_F(Wallet, StaysBetweenNothingAndItsCap) {
    using enum CurrencyType;
    ConfigBase::instance()->coinsCap = 2'000'000'000;
    EXPECT_TRUE(wallet.CurrencyHasMax(coins));
    wallet.SetCurrency(coins, 1'999'999'990);
    // 1,999,999,990 + 1,000,000,000 is above 2,147,483,647, so a 32-bit sum would overflow before
    // it could be compared with the cap.
    wallet.AddCurrency(coins, 1'000'000'000);
    EXPECT_EQ(wallet.CurrencyCount(coins), 2'000'000'000) << "the sum does not fit into 32 bits";
    wallet.SetCurrency(coins, 20);
    EXPECT_TRUE(wallet.CanBuyItemWithPrice(20, coins));
    EXPECT_FALSE(wallet.CanBuyItemWithPrice(21, coins));
    // BuyItem does not refuse a price above the balance but stops at 0, so the caller has to ask
    // CanBuyItemWithPrice first.
    wallet.BuyItem(30, coins);
    EXPECT_EQ(wallet.CurrencyCount(coins), 0);
    wallet.SetCurrency(diamonds, 5);
    EXPECT_EQ(QzPlayerSettings::instance()->model.stars, 5) << "the stars of the garage";
}

TEST_F(Wallet, AnUndefinedCurrencyDoesNotWipeTheDollars) {
    const auto undefined = static_cast<CurrencyType>(7);
    wallet.SetCurrency(CurrencyType::qzdollars, 20);
    // The two calls treat an unknown currency differently: adding leaves the dollars alone, while
    // buying takes the price from them, 20 - 5 = 15.
    wallet.AddCurrency(undefined, 5);
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::qzdollars), 20);
    wallet.BuyItem(5, undefined);
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::qzdollars), 15);
}

struct Lives : GameFixture {
    EnergyManager& lives = *EnergyManager::instance();
    void Store(float energy, double secondsAgo) {
        QzPlayerSettings::instance()->SetEnergy(energy,
                                                Clock::UtcNow() - static_cast<int64_t>(secondsAgo * Clock::second));
    }
};

TEST_F(Lives, ComeBackWithTime) {
    // Two stored lives and 450 / 300 = 1.5 regained ones: three whole lives, 150 seconds still to
    // wait, and 35 of 50 points, or 0.7.
    Store(20, 450);
    EXPECT_EQ(lives.ownedPlayCoins(), 3);
    EXPECT_NEAR(lives.secToNextCoin(), 150, 0.1);
    EXPECT_NEAR(lives.GetCurrentEnergyPercent(), 0.7f, 0.001f);
    EXPECT_EQ(EnergyControlConfig::TimeToGainEnergy(10.9f), 300 * Clock::second) << "ten whole points are a life";
    Clock::Advance(151);
    EXPECT_EQ(lives.ownedPlayCoins(), 4);
    Clock::Advance(100000);
    EXPECT_TRUE(lives.isFullLives());
    EXPECT_EQ(lives.ownedPlayCoins(), 5);
    EXPECT_EQ(lives.secToNextCoin(), 0);
}

TEST_F(Lives, SpendingDoesNotDisturbTheNextOne) {
    lives.FillEnergy();
    // Time spent at full is not saved up: the wait for the next life starts at the spending, not
    // 1000 seconds earlier.
    Clock::Advance(1000);
    lives.SpendLifeIfNotFreeEnergy();
    EXPECT_EQ(lives.ownedPlayCoins(), 4);
    EXPECT_NEAR(lives.secToNextCoin(), 300, 0.1);
    // 100 of 300 seconds have passed, and taking or giving a life must leave the remaining 200
    // alone.
    Store(30, 100);
    lives.SpendLifeIfNotFreeEnergy();
    EXPECT_EQ(lives.ownedPlayCoins(), 2);
    EXPECT_NEAR(lives.secToNextCoin(), 200, 0.1);
    lives.AddLifeIfNotFreeEnergy();
    EXPECT_EQ(lives.ownedPlayCoins(), 3);
    EXPECT_NEAR(lives.secToNextCoin(), 200, 0.1);
}

TEST_F(Lives, GrantsFillUpToTheMaximum) {
    Store(10, 0);
    lives.AddCoins(3);
    EXPECT_EQ(lives.ownedPlayCoins(), 4);
    // 4 + 3 is cut to 5 and the surplus is dropped, so the spending below ends at 4 rather than 6.
    lives.AddCoins(3);
    EXPECT_EQ(lives.ownedPlayCoins(), 5);
    lives.SpendLifeIfNotFreeEnergy();
    EXPECT_EQ(lives.ownedPlayCoins(), 4);
}

TEST_F(Lives, HaveAPriceOfTheirOwnInSomeLevels) {
    LivesPriceConfig prices;
    prices.defaultConfig = {{100, CurrencyType::coins}};
    // The 7 is the level this price applies to; level 6 falls back to the default, 3 * 100.
    prices.priceConfigs = {{{2, CurrencyType::diamonds}, 7}};
    EXPECT_EQ(prices.GetPriceForLevelOrDefault(6).GetPriceForLives(3).cost, 300);
    EXPECT_EQ(prices.GetPriceForLevelOrDefault(7).GetPriceForLives(3).cost, 6);
}

TEST_F(Lives, SurviveStrangeClocksAndSwitches) {
    Store(20, -100000);  // stored in the future: the clock was set back
    EXPECT_EQ(lives.ownedPlayCoins(), 2);
    // The countdown runs from the present despite the future timestamp; otherwise this life would
    // be another 100000 seconds away.
    Clock::Advance(301);
    EXPECT_EQ(lives.ownedPlayCoins(), 3);
    ABTestConfig::LivesCountdown = 0;
    EXPECT_EQ(lives.ownedPlayCoins(), 5);
}

TEST_F(Lives, WhatIsNoNumberCountsAsFull) {
    // Comparisons with NaN are false, so a plain clamp may let it through. Even negative infinity
    // gives full lives, and spending then leaves an ordinary 4.
    for (const float energy : {NAN, INFINITY, -INFINITY}) {
        Store(energy, 0);
        EXPECT_EQ(lives.ownedPlayCoins(), 5);
        lives.SpendLifeIfNotFreeEnergy();
        EXPECT_EQ(lives.ownedPlayCoins(), 4);
    }
}

TEST_F(Lives, BelowNoneThereIsNoDebt) {
    // Negative energy counts as 0 before time is added, so one life is back after 300 seconds. A
    // float of this size could not even register ten more points.
    Store(-1e9f, 0);
    EXPECT_EQ(lives.ownedPlayCoins(), 0);
    Clock::Advance(301);
    EXPECT_EQ(lives.ownedPlayCoins(), 1);
}

TEST_F(Lives, CostNothingWhileTheyAreFree) {
    Store(0, 0);
    EXPECT_FALSE(lives.HasEnergyForOneLife());
    PlayerInventory::instance()->AddTimedItem("FreeEnergyLimited", 30 * Clock::minute, true);
    EXPECT_TRUE(lives.HasEnergyForOneLife());
    Store(20, 0);
    lives.SpendLifeIfNotFreeEnergy();
    EXPECT_EQ(lives.ownedPlayCoins(), 2);
    Clock::Advance(31 * 60);
    EXPECT_FALSE(lives.isFreeEnergy());
    PlayerInventory::instance()->BuyItem(PlayerInventory::Item::FreeEnergy, false);
    EXPECT_TRUE(lives.isFreeEnergy());
}

struct Inventory : GameFixture {
    PlayerInventory& inventory = *PlayerInventory::instance();
};

TEST_F(Inventory, CountsAndRemembers) {
    inventory.Add(PowerupType::Hammer, 2);
    inventory.Add(BoosterType::BombBooster, 3);
    inventory.Add(BoosterType::BombBooster, -1);
    inventory.SetUsedCount(BoosterType::BombBooster, 1);
    inventory.AddTicketItem(1);
    inventory.UseTicketItem(3);
    inventory.BuyItem(PlayerInventory::Item::NoAds, false);
    // Buying twice leaves one entry, which makes four with the hammer, the booster and the ticket.
    inventory.BuyItem(PlayerInventory::Item::NoAds, false);
    EXPECT_EQ(inventory.owned.ownedItems.ownedItems.size(), 4u);
    Restart();
    // `inventory` was bound before the restart, so the instance is fetched again.
    PlayerInventory& after = *PlayerInventory::instance();
    EXPECT_EQ(after.OwnedCount(PowerupType::Hammer), 2);
    EXPECT_EQ(after.OwnedCount(BoosterType::BombBooster), 2);
    EXPECT_EQ(after.UsedCount(BoosterType::BombBooster), 1);
    EXPECT_EQ(after.GetTicketItemCount(), 0);
    EXPECT_TRUE(after.IsOwned("NoAds"));
}

TEST_F(Inventory, NotesWhatItWasAskedFor) {
    // Asking for a count creates an entry that is saved, and IsOwned reports the entry, not a
    // count above zero. These reads therefore change the stored state.
    EXPECT_EQ(inventory.OwnedCount(BoosterType::BombBooster), 0);
    EXPECT_EQ(inventory.UsedCount(PowerupType::Dice), 0);
    Restart();
    EXPECT_TRUE(PlayerInventory::instance()->IsOwned("boost_BombBooster"));
    EXPECT_EQ(PlayerInventory::instance()->owned.ownedItems.usedItems.size(), 1u);
}

TEST_F(Inventory, TimedItemsEndAndCanBeProlonged) {
    const auto minutesLeft = [&] {
        return inventory.GetTimedBoosterLeftTicks(BoosterType::DiscoBooster) / Clock::minute;
    };
    inventory.AddTimedBooster(BoosterType::DiscoBooster, 30 * Clock::minute, true);
    Clock::Advance(600);
    // With true, the 20 minutes left are kept and 30 added; with false, further down, the time
    // becomes 30 whatever remained.
    inventory.AddTimedBooster(BoosterType::DiscoBooster, 30 * Clock::minute, true);
    EXPECT_EQ(minutesLeft(), 50);
    inventory.Add(BoosterType::DiscoBooster, 1);
    inventory.Add(BoosterType::DiscoBooster, -1);
    EXPECT_EQ(inventory.OwnedCount(BoosterType::DiscoBooster), 1) << "using one is free meanwhile";
    inventory.AddTimedBooster(BoosterType::DiscoBooster, 30 * Clock::minute, false);
    EXPECT_EQ(minutesLeft(), 30);
    Clock::Advance(31 * 60);
    EXPECT_FALSE(inventory.HasTimedBooster(BoosterType::DiscoBooster));
    inventory.AddTimedBooster(BoosterType::DiscoBooster, 10 * Clock::minute, true);
    EXPECT_EQ(minutesLeft(), 10) << "what has ended is not added";
    EXPECT_FALSE(inventory.HasTimedDoubleReward());
}

TEST_F(Inventory, AGiftBoxsRatioLengthensOnlyItsFreeLives) {
    WalletManager& wallet = QzPlayerSettings::instance()->walletManager;
    wallet.SetCurrency(CurrencyType::coins, 0);
    wallet.SetCurrency(CurrencyType::diamonds, 0);
    GiftsDefinition box;
    for (const Gift& gift : {Gift::CreateCoins(30), Gift::CreateStars(2), Gift::CreatePowerup(PowerupType::Dice, 1),
                             Gift::CreateBooster(BoosterType::DiscoBooster, 4), Gift::CreateEnergy(3)})
        box.Add(gift);
    // The ratio 2 turns three hours into six, while coins, stars, the powerup and the boosters
    // keep their amounts; the next gift adds the seventh hour.
    box.ConsumeGift(2);
    Gift::CreateEnergy(1).ConsumeGift(1);  // goes on after what still runs
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::coins), 30);
    EXPECT_EQ(wallet.CurrencyCount(CurrencyType::diamonds), 2);
    EXPECT_EQ(inventory.OwnedCount(PowerupType::Dice), 1);
    EXPECT_EQ(inventory.OwnedCount(BoosterType::DiscoBooster), 4);
    EXPECT_NEAR(EnergyManager::instance()->limitedEnergyTimespanLeft(), 7 * Clock::hour, Clock::minute);

    // Ten days are well past the seven hours, so the new hour counts from now and comes out whole.
    Clock::Advance(10 * 24 * 60 * 60);
    Gift::CreateEnergy(1).ConsumeGift(1);
    EXPECT_EQ(EnergyManager::instance()->limitedEnergyTimespanLeft(), Clock::hour) << "what ended long ago takes none";
}
