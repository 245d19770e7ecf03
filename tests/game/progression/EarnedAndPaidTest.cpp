#include "engine/services/LocalStore.h"
#include "engine/services/Services.h"
#include "game/framework/event/GameEvents.h"
#include "game/garage/guides/GuideManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "tests/game/store/RegularFixture.h"

using namespace engine;

namespace {

/// What the player has paid for or earned, and when it comes, as seen from the home screen.
struct EarnedAndPaid : RegularFixture {
    void BeHome() {
        ASSERT_TRUE(ComeHome());
        GuideManager::Model().IsShowBattlePassPlayGuide = true;
        game->Run(3);
        GameModule::UI->CloseAllPanels();
        game->Run(1);
    }
    LocalStore& PlatformStore() { return Local<LocalStore>(game->services->store); }
    static bool IsOpen(UIType panel) { return GameModule::UI->IsOpen(panel); }
    static BattlePassManager& Pass() { return *GameModule::BattlePassManager.Get(); }
};

TEST_F(EarnedAndPaid, APassOrACardThatIsPaidLateShowsItselfAtHome) {
    ASSERT_NO_FATAL_FAILURE(BeHome());
    const std::tuple<std::vector<std::string>, std::string, UIType> goods[] = {
        {{"LeftEntries/Pass", "NotOwnedGroup/Activate"}, "BattlePassPurchasePopUp", UIType::BattlePassPanel},
        {{"RightEntries/WeeklyCard"}, "WeekPurchasePopUp", UIType::WeeklyBonusPanel},
        {{"RightEntries/MonthlyCard"}, "MonthPurchasePopUp", UIType::MonthBonusPanel}};
    for (const auto& [way, offer, panel] : goods) {
        SCOPED_TRACE(offer);
        PlatformStore().buyer = LocalStore::Buyer::PaysLater;
        for (const std::string& button : way) ASSERT_TRUE(Tap(button));
        ASSERT_TRUE(Tap(offer + "/Rect/Content/Buy"));
        ASSERT_TRUE(Tap("IAPFailPopup/Rect/Content/Continue"));
        ASSERT_TRUE(Tap(offer + "/Rect/CloseBtn"));
        game->Run(2);
        ASSERT_FALSE(IsOpen(panel));
        PlatformStore().SettleDeferred(true);
        ASSERT_TRUE(Opens(panel));
        ASSERT_TRUE(Tap(std::string(NameOf(panel)) + "/Rect/CloseBtn"));
        game->Run(1);
    }
}

TEST_F(EarnedAndPaid, ACardIsSoldAgainOnTheDayAfterItsLast) {
    ASSERT_NO_FATAL_FAILURE(BeHome());
    for (int card = 0; card < 2; ++card) {
        ASSERT_TRUE(Tap("RightEntries/WeeklyCard"));
        ASSERT_TRUE(Tap("WeekPurchasePopUp/Rect/Content/Buy"));
        ASSERT_TRUE(Opens(UIType::WeeklyBonusPanel)) << card;
        ASSERT_TRUE(Tap("WeeklyBonusPanel/Rect/CloseBtn"));
        Clock::Advance(6.6 * 24 * 3600);  // it was bought at noon; now it is early in the morning
        game->Run(2);
    }
}

TEST_F(EarnedAndPaid, WhatAPassHoldsCanBeFetchedAfterItsSeasonAndIsPaidWithTheNext) {
    ASSERT_NO_FATAL_FAILURE(BeHome());
    Pass().UnLockBattlePass();
    Clock::Advance(26 * 24 * 3600);
    game->Run(61, 0.1f);
    GameModule::UI->CloseAllPanels();
    int64_t before = Coins();
    ASSERT_TRUE(Tap("LeftEntries/Pass"));
    ASSERT_TRUE(Tap("Tier/Free"));
    EXPECT_EQ(Coins() - before, 100);
    ASSERT_TRUE(Tap("BattlePassPanel/Rect/CloseBtn"));
    GameModule::Event->FireNow(BattlePassGetKeyEventArgs::Create(300));

    before = Coins();
    Clock::Advance(5 * 24 * 3600);
    for (int popup = 0; popup < 3; ++popup) {  // more kinds than one can show, and what the next season brings
        ASSERT_TRUE(Opens(UIType::RewardPopup)) << popup;
        if (popup == 1) {  // that one ends before the player goes on
            GameModule::Event->FireNow(BattlePassGetKeyEventArgs::Create(1));
            Clock::Advance(30 * 24 * 3600);
        }
        ASSERT_TRUE(Tap("RewardPopup/Bg"));
    }
    EXPECT_GT(Coins() - before, 15000);
    EXPECT_EQ(Pass().GetUnlockedRewardCount(), 1) << "the gift of the new season";
    before = Coins();
    Restart();
    ASSERT_TRUE(ComeHome());
    game->Run(5);
    EXPECT_EQ(Coins(), before) << "it is paid once";
}

}  // namespace
