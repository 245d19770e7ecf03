#include "game/persistence/config/ABTestConfig.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/progression/mail/MailSystem.h"
#include "game/store/gifts/DailyGiftsScreen.h"
#include "game/store/gifts/GiftBoxScreen.h"
#include "game/store/legacy/CurrencyPurchaseDialog.h"
#include "game/store/legacy/InAppBackend.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/BehaviourManager.h"
#include "tests/game/store/RegularFixture.h"

using namespace engine;
using QzMatch3::NavigationManager;

namespace {

struct StoreScreens : RegularFixture {
    void SetUp() override {
        ASSERT_TRUE(ComeHome());
        game->Run(2);
    }
    /// Taps, waits for what that sets going, and answers the coins that it brought.
    int64_t Gain(const std::string& button, float seconds = 2) {
        const int64_t before = Coins();
        EXPECT_TRUE(Tap(button, 5));
        game->Run(seconds, 1 / 30.f);
        return Coins() - before;
    }
    void Open(UIType panel) {
        GameModule::UI->OpenPanel(panel);
        game->Run(1.5f, 1 / 30.f);
    }
    void Close(UIType panel) {
        EXPECT_TRUE(GameModule::UI->IsOpen(panel)) << NameOf(panel);
        GameModule::UI->ClosePanel(panel);
        game->Run(1, 1 / 30.f);
    }
    static bool Shows(const std::string& name) {
        const Ref<Object> object = FindObject(name);
        return object && object->IsActive();
    }
};

TEST_F(StoreScreens, TheShopBehindThePlusSellsCoinsAndTheStarterPackOnce) {
    Gain("Top/Coins/Plus");
    EXPECT_EQ(Gain("Shelf/Content/Starter/Body/Buy"), 2000);
    Close(UIType::RewardPopup);
    EXPECT_FALSE(Shows("Shelf/Content/Starter"));
    EXPECT_FALSE(Shows("Shelf/Content/Master"));
    Gain("More/Body");
    EXPECT_TRUE(Shows("Shelf/Content/Master"));
    Gain("IAPShopPanel/Top/CloseButton");
    EXPECT_FALSE(GameModule::UI->IsOpen(UIType::IAPShopPanel));
}

TEST_F(StoreScreens, NoAdsIsOnlySoldToTestersWhoGaveItBack) {
    EXPECT_FALSE(Shows("RightEntries/NoAds"));
    IAPShopManager::model().isPurchasedNoAds = false;
    Open(UIType::NoAdsPurchasePopup);
    EXPECT_EQ(Gain("NoAdsPurchasePopup/Rect/Content/Buy"), 1000);
    EXPECT_TRUE(IAPShopManager::instance()->HasNoAds());
}

TEST_F(StoreScreens, TheShopWithTabsGivesAndSells) {
    Open(UIType::ShopPanel);
    Gain("Tabs/IAA");
    EXPECT_EQ(Gain("Shelf/Content/FreeCoins/Take"), 20);
    GameModule::UI->ClosePanel(UIType::RewardPopup);
    Gain("Tabs/IAP");
    EXPECT_EQ(Gain("Shelf/Content/Starter/Body/Buy"), 2000);
    Close(UIType::RewardPopup);
    Gain("Tabs/Pass");
    Gain("Shelf/Content/Week/Body/Buy");
    Gain("WeekPurchasePopUp/Rect/Content/Buy");
    EXPECT_TRUE(GameModule::WeeklyMonthBonusManager->IsAtWeekTime());
}

TEST_F(StoreScreens, APackIsOfferedAtHomeAndBoughtOnce) {
    BehaviourManager::instance()->OnTripleFailSameLevel();
    BehaviourManager::instance()->TryShowOnMain();
    EXPECT_EQ(Gain("Window/Buy"), 750);
    EXPECT_TRUE(BehaviourManager::instance()->GetActiveGifts().empty());
}

TEST_F(StoreScreens, ThePassIsBoughtInItsPanelAndPaysBothRows) {
    GameModule::Event->FireNow(BattlePassGetKeyEventArgs::Create(3));
    Open(UIType::BattlePassPanel);
    game->Run(6, 1 / 30.f);  // the keys open a tier
    const int waiting = GameModule::BattlePassManager->GetUnlockedRewardCount();
    EXPECT_EQ(GameModule::BattlePassManager->currentBattlePassModel()->playerKeyCount, 0);
    Gain("NotOwnedGroup/Activate");
    Gain("BattlePassPurchasePopUp/Rect/Content/Buy", 4);
    EXPECT_EQ(GameModule::BattlePassManager->GetBattlePassState(), BattlePassState::Purchased);
    EXPECT_GT(GameModule::BattlePassManager->GetUnlockedRewardCount(), waiting);
}

TEST_F(StoreScreens, TheMonthlyCardIsBoughtAndPaysItsFirstDay) {
    Gain("MonthlyCard");
    Gain("MonthPurchasePopUp/Rect/Content/Buy");
    if (GameModule::UI->IsOpen(UIType::MonthActiveOpenPopup)) Gain("OpenButton");
    EXPECT_EQ(GameModule::WeeklyMonthBonusManager->GetMonthUnlockedRewardCount(), 1);
    Gain("MonthBonusPanel/Rect/Content/Claim");
    EXPECT_EQ(GameModule::WeeklyMonthBonusManager->GetMonthUnlockedRewardCount(), 0);
}

TEST_F(StoreScreens, MailWheelAndLeaderboardWork) {
    MailSystem::Instance()->Register(1);
    Gain("TopEntries/Mail");
    EXPECT_GT(Gain("Letter/Claim"), 0);
    Close(UIType::RewardPopup);
    Gain("Letter/Delete");
    EXPECT_TRUE(MailSystem::Instance()->mailInfos.empty());
    Close(UIType::MailPanel);
    Gain("TopEntries/Wheel");
    Gain("Spin", 20);
    Close(UIType::RewardPopup);
    Close(UIType::WheelRewardPanel);
    Open(UIType::LeaderboardPanel);
    Close(UIType::LeaderboardPanel);
}

TEST_F(StoreScreens, AGiftBoxPaysOnceAndThriceForAVideo) {
    const int64_t before = Coins();
    GiftsDefinition gifts;
    gifts.gifts.push_back({});
    gifts.gifts[0].giftType = GiftType::Coins;
    gifts.gifts[0].amount = 100;
    NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show({.title = "Gift Box", .giftsDefinition = gifts});
    game->Run(2);
    Gain("WaitForTap");
    EXPECT_EQ(Coins(), before + 100);
    EXPECT_EQ(Gain("GoBtnAd", 10), 200);
    if (Shows("GiftBoxScreen")) Gain("WaitForTap");
    EXPECT_FALSE(Shows("GiftBoxScreen"));
    Gain("LeftEntries/GiftBox");  // levels have earned one, too
    EXPECT_TRUE(Shows("GiftBoxScreen"));
}

TEST_F(StoreScreens, TheCalendarGivesOnceADay) {
    const auto gives = [&] {
        NavigationManager::instance()->Push(NavigationManager::instance()->GetObject<DailyGiftsScreen>());
        Gain("DailyGiftsScreen/Shade");
        const bool hasBox = Shows("GiftBoxScreen");
        for (int tap = 0; hasBox && tap < 2; ++tap) Gain("WaitForTap");
        EXPECT_FALSE(Shows("DailyGiftsScreen"));
        return hasBox;
    };
    EXPECT_TRUE(gives());
    EXPECT_FALSE(gives());
    Clock::Advance(24 * 3600);
    EXPECT_TRUE(gives());
}

TEST_F(StoreScreens, WhoIsOfferedNothingForMoneyGetsTheOlderDialog) {
    ABTestConfig::AdsConfigV26 = 3;
    EXPECT_FALSE(GameModule::BattlePassManager->IsUnlock());
    Gain("Top/Coins/Plus");
    const auto dialog = NavigationManager::instance()->GetObject<CurrencyPurchaseDialog>();
    ASSERT_TRUE(dialog->IsActive());
    ASSERT_EQ(dialog->bigItems.size(), 3u);
    const int64_t before = Coins();
    EXPECT_EQ(Touches::Tap(dialog->bigItems[0]->GetObject().Find("Body/Buy")), "");
    EXPECT_EQ(Coins(), before) << "a video comes first";
    game->Run(10, 1 / 30.f);
    EXPECT_EQ(Coins(), before + 500);
}

TEST_F(StoreScreens, TheOlderBridgeGrantsEachTokenOnceAndNothingWithout) {
    InAppBackend::instance();
    const int64_t before = Coins();
    QzInAppPurchase::instance()->purchaseComplete("offer_night");
    EXPECT_EQ(Coins(), before);
    for (int answer = 0; answer < 2; ++answer)
        QzInAppPurchase::instance()->purchaseCompleteJSON(R"({"sku": "offer_night", "purchaseToken": "a"})");
    EXPECT_EQ(Coins(), before + 500);
    Gain("InAppPurchaseConfirmScreen/Confirm");
    EXPECT_FALSE(Shows("InAppPurchaseConfirmScreen"));
}

}  // namespace
