#include "engine/ui/Interface.h"
#include "engine/ui/RecyclingList.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/progression/leaderboard/LeaderboardManager.h"
#include "game/progression/leaderboard/LeaderboardPanel.h"
#include "game/progression/mail/MailSystem.h"
#include "game/progression/TipBubble.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/store/FollowRedDot.h"
#include "game/store/gifts/DailyGiftsScreen.h"
#include "game/store/gifts/GiftBoxScreen.h"
#include "game/store/gifts/GiftsDefinitionDB.h"
#include "game/store/legacy/InAppBackend.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/BehaviourManager.h"
#include "game/store/shop/EntryButtons.h"
#include "game/store/shop/ShopPanel.h"
#include "tests/game/store/RegularFixture.h"

using namespace engine;
using QzMatch3::NavigationManager;

namespace {

/// Runs with the usual `AdsConfigV26`, and with 3, which takes the offers for money off the home screen.
struct StoreScreens : RegularFixture, testing::WithParamInterface<int> {
    void SetUp() override {
        ASSERT_TRUE(ComeHome());
        ABTestConfig::AdsConfigV26 = GetParam();
        AssembleCarScreen::Instance()->RefreshMainBtn();
        game->Run(2);
    }
    static bool AreOffersOn() { return GetParam() != 3; }
    /// By its button at home; where the switch has cut that way, directly.
    void Enter(const std::string& button, UIType panel) {
        if (AreOffersOn())
            Gain(button);
        else
            Open(panel);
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
INSTANTIATE_TEST_SUITE_P(AdsConfig, StoreScreens, testing::Values(2, 3));

TEST_P(StoreScreens, TheShopBehindThePlusSellsCoinsAndTheStarterPackOnce) {
    Enter("Top/Coins/Plus", UIType::IAPShopPanel);
    EXPECT_EQ(Gain("Shelf/Content/Starter/Body/Buy"), 2000);
    Close(UIType::RewardPopup);
    EXPECT_FALSE(Shows("Shelf/Content/Starter"));
    EXPECT_FALSE(Shows("Shelf/Content/Master"));
    Gain("More/Body");
    EXPECT_TRUE(Shows("Shelf/Content/Master"));
    Gain("IAPShopPanel/Top/CloseButton");
    EXPECT_FALSE(GameModule::UI->IsOpen(UIType::IAPShopPanel));
}

TEST_P(StoreScreens, NoAdsIsOnlySoldToTestersWhoGaveItBack) {
    EXPECT_FALSE(Shows("RightEntries/NoAds"));
    IAPShopManager::model().isPurchasedNoAds = false;
    Gain("RightEntries/NoAds");
    EXPECT_EQ(Gain("NoAdsPurchasePopup/Rect/Content/Buy"), 1000);
    EXPECT_TRUE(IAPShopManager::instance()->HasNoAds());
    EXPECT_FALSE(FindObject("RightEntries/NoAds", true)->IsActiveSelf());
}

TEST_P(StoreScreens, TheShopWithTabsGivesAndSells) {
    Open(UIType::ShopPanel);
    Gain("Tabs/IAA");
    EXPECT_EQ(Gain("Shelf/Content/FreeCoins/Take"), 20);
    GameModule::UI->ClosePanel(UIType::RewardPopup);
    Gain("Tabs/IAP");
    EXPECT_EQ(FindObject("Tabs/IAP")->LocalScale().x, 1.2f);
    EXPECT_EQ(Gain("Shelf/Content/Starter/Body/Buy"), 2000);
    Close(UIType::RewardPopup);
    Gain("Tabs/Pass");
    Gain("Shelf/Content/Week/Body/Buy");
    Gain("WeekPurchasePopUp/Rect/Content/Buy");
    EXPECT_TRUE(GameModule::WeeklyMonthBonusManager->IsAtWeekTime());
}

TEST_P(StoreScreens, APackIsOfferedAtHomeAndBoughtOnce) {
    BehaviourManager::instance()->OnTripleFailSameLevel();
    BehaviourManager::instance()->TryShowOnMain();
    game->Run(1, 1 / 30.f);
    const Ref<Object> card = FindObject("RightEntries/MonthlyCard", true);
    card->SetActive(false);  // only a refresh of all entries brings it back
    game->Run(3, 1 / 30.f);
    ASSERT_FALSE(card->IsActiveSelf());
    EXPECT_EQ(Gain("Window/Buy"), 750);
    EXPECT_EQ(card->IsActiveSelf(), AreOffersOn());
    EXPECT_TRUE(BehaviourManager::instance()->GetActiveGifts().empty());
}

TEST_P(StoreScreens, ThePassIsBoughtInItsPanelAndPaysBothRows) {
    GameModule::Event->FireNow(BattlePassGetKeyEventArgs::Create(2));
    Open(UIType::BattlePassPanel);
    game->Run(6, 1 / 30.f);  // the keys open a tier
    const int waiting = GameModule::BattlePassManager->GetUnlockedRewardCount();
    EXPECT_EQ(GameModule::BattlePassManager->currentBattlePassModel()->playerKeyCount, 0);
    Gain("NotOwnedGroup/Activate");
    Gain("BattlePassPurchasePopUp/Rect/Content/Buy", 4);
    EXPECT_EQ(GameModule::BattlePassManager->GetBattlePassState(), BattlePassState::Purchased);
    if (AreOffersOn())
        EXPECT_GT(GameModule::BattlePassManager->GetUnlockedRewardCount(), waiting);
    else
        EXPECT_EQ(GameModule::BattlePassManager->currentBattlePassModel()->battlePassUnlockLevel, 0) << "no keys count";
}

TEST_P(StoreScreens, TheMonthlyCardIsBoughtAndPaysItsFirstDay) {
    EXPECT_EQ(Shows("RightEntries/MonthlyCard"), AreOffersOn());
    Enter("MonthlyCard", UIType::MonthPurchasePopUp);
    Gain("MonthPurchasePopUp/Rect/Content/Buy");
    if (GameModule::UI->IsOpen(UIType::MonthActiveOpenPopup)) Gain("OpenButton");
    EXPECT_EQ(GameModule::WeeklyMonthBonusManager->GetMonthUnlockedRewardCount(), 1);
    Gain("MonthBonusPanel/Rect/Content/Claim");
    EXPECT_EQ(GameModule::WeeklyMonthBonusManager->GetMonthUnlockedRewardCount(), 0);
}

TEST_P(StoreScreens, TheQuestsAreStartedAndListed) {
    EXPECT_EQ(Shows("Quests"), AreOffersOn());
    Enter("Quests", UIType::QuestTipsPanel);
    Gain("QuestTipsPanel/Rect/Content/Start");
    EXPECT_TRUE(GameModule::UI->IsOpen(UIType::QuestPanel));
    Gain("QuestPanel/Rect/CloseBtn");
    EXPECT_FALSE(GameModule::UI->IsOpen(UIType::QuestPanel));
}

TEST_P(StoreScreens, MailAndWheelWork) {
    MailSystem::Instance()->Register(1);
    Gain("TopEntries/Mail");
    EXPECT_GT(Gain("Letter/Claim"), 0);
    Close(UIType::RewardPopup);
    Gain("Letter/Delete");
    EXPECT_TRUE(MailSystem::Instance()->mailInfos.empty());
    Close(UIType::MailPanel);
    Enter("TopEntries/Wheel", UIType::WheelRewardPanel);
    Gain("Spin", 20);
    Close(UIType::RewardPopup);
    Close(UIType::WheelRewardPanel);
}

TEST_P(StoreScreens, TheLeaderboardTellsWhatAPlaceBrings) {
    GameModule::Leaderboard->Open();
    game->Step();
    Open(UIType::LeaderboardPanel);
    const auto sees = [](int place) {
        return bool(FindFirst<LeaderboardPanel>()->scrollStart->Get<RecyclingList>()->RowOf(place));
    };
    EXPECT_FALSE(sees(GameModule::Leaderboard->GetPlayerRank())) << "far below";
    game->Run(2, 1 / 30.f);
    EXPECT_TRUE(sees(GameModule::Leaderboard->GetPlayerRank()));
    Close(UIType::LeaderboardPanel);

    GameModule::Event->FireNow(UserScoreEventArgs::Create(100000));
    Open(UIType::LeaderboardPanel);
    const Ref<Object> panel = FindObject("LeaderboardPanel");
    ASSERT_TRUE(panel);
    const auto bubble = panel->GetInChildren<TipBubble>(true);
    EXPECT_FALSE(bubble->GetObject().IsActive());
    EXPECT_EQ(Gain("RewardBtn", 0.5f), 0) << "the week is not over";
    EXPECT_FALSE(bubble->GetObject().GetAllInChildren<RewardItemView>().empty());
    EXPECT_TRUE(bubble->GetObject().IsActive());
    Gain("LeaderboardPanel/Rect/CloseBtn");
    EXPECT_FALSE(GameModule::UI->IsOpen(UIType::LeaderboardPanel));
}

TEST_P(StoreScreens, AGiftBoxPaysOnceAndThriceForAVideo) {
    const int64_t before = Coins();
    const GiftsDefinition gifts{{Gift::CreateCoins(100), Gift::CreateEnergy(1)}};
    NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show({.title = "Gift Box", .giftsDefinition = gifts});
    game->Run(2);
    Gain("WaitForTap");
    EXPECT_EQ(Coins(), before + 100);
    EXPECT_EQ(Gain("GoBtnAd", 10), 200);
    EXPECT_NEAR(EnergyManager::instance()->limitedEnergyTimespanLeft(), 3 * Clock::hour, Clock::minute);
    if (Shows("GiftBoxScreen")) Gain("WaitForTap");
    EXPECT_FALSE(Shows("GiftBoxScreen"));
    Gain("LeftEntries/GiftBox");  // levels have earned one, too
    EXPECT_TRUE(Shows("GiftBoxScreen"));
}

TEST_P(StoreScreens, ADoubleClickOpensAGiftBoxAndLeavesItsGiftsToSee) {
    const GiftsDefinition gifts{{Gift::CreateCoins(100)}};
    NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show({.giftsDefinition = gifts});
    game->Run(2);
    for (int press = 0; press < 2; ++press) {
        Input::Drag({960, 540}, {960, 540}, 0.05f);
        game->Run(0.15f);
    }
    game->Run(1);
    EXPECT_TRUE(Shows("OpenContainer/Row/GiftItem"));
    Gain("WaitForTap");
    EXPECT_FALSE(Shows("GiftBoxScreen"));
}

TEST_P(StoreScreens, ADoubleClickThatBringsRewardsLeavesThemToSee) {
    ASSERT_TRUE(GameModule::UI->OpenSample("MailPanel"));
    game->Run(1);
    const Vec2 place = Interface::WindowPosition(*FindObject("Mails/ClaimAll"));
    const auto isOpenAfterPress = [&](float seconds) {
        Input::Drag(place, place, 0.05f);
        game->Run(seconds);
        return GameModule::UI->IsOpen(UIType::RewardPopup);
    };
    EXPECT_TRUE(isOpenAfterPress(0.35f));
    EXPECT_TRUE(isOpenAfterPress(1));
    EXPECT_FALSE(isOpenAfterPress(1));
}

TEST_P(StoreScreens, TheBackKeyOpensABoxAndGoesOn) {
    const auto press = [&] {
        Input::Key("back");
        game->Run(4);
    };
    ASSERT_TRUE(GameModule::UI->OpenSample("RewardBoxPopup"));
    NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show(
        {.giftsDefinition = GiftsDefinition{{Gift::CreateCoins(100)}}});
    game->Run(2);
    press();
    EXPECT_TRUE(Shows("RewardBoxPopup"));
    press();
    EXPECT_FALSE(Shows("RewardBoxPopup"));
    press();
    EXPECT_TRUE(Shows("OpenContainer/Row/GiftItem"));
    press();
    EXPECT_FALSE(Shows("GiftBoxScreen"));
}

TEST_P(StoreScreens, AGiftBoxWithoutAListHasAPictureForEveryKindOfGift) {
    const auto screen = NavigationManager::instance()->GetObject<GiftBoxScreen>();
    screen->Show({});
    EXPECT_EQ(screen->giftItemPool.usedObjects.size(), 8u);  // one without a style would log an error
    EXPECT_EQ(Coins(), 1000);
    EXPECT_TRUE(EnergyManager::instance()->isFreeEnergy());
}

TEST_P(StoreScreens, EveryGiftOfTheTableHasAPicture) {
    const GiftsDefinitionDB& table = *GiftsDefinitionDB::instance();
    GiftsDefinition all;
    for (const auto& box : table.gifts) std::ranges::copy(box.gifts.gifts, std::back_inserter(all.gifts));
    for (const auto& day : table.dailyGifts.gifts) std::ranges::copy(day.gifts.gifts, std::back_inserter(all.gifts));
    NavigationManager::instance()->GetObject<GiftBoxScreen>()->Show({.giftsDefinition = all});
}

TEST_P(StoreScreens, TheWheelsButtonCanLookAfterTheDotsOfTheFreeGifts) {
    const auto button = FindFirst<ShopEntryButton>();
    ShowShopEntryEventArgs asked;
    button->ShowButton(asked);
    FollowRedDot(ShopDots::iaaTab, {button, &ShopEntryButton::OnRedDotChange});
    GameModule::RedDot->Set(ShopDots::coinCard, 0);
    GameModule::RedDot->Set(ShopDots::boxCard, 0);
    EXPECT_FALSE(Shows("Wheel/Badge"));
    game->Run(2);
    EXPECT_TRUE(Shows("Wheel/Badge"));
}

TEST_P(StoreScreens, SamplesOpenAndGoByTheBackKey) {
    using enum UIType;
    for (const UIType panel :
         {ShopPanel, IAPFailPopup, BehaviourPackPanel, BehaviourRollShowPanel, BattlePassPanel, WeeklyBonusPanel,
          WeekActiveOpenPopup, LeaderboardPanel, MailPanel, GetRewardsPopupPanel}) {
        ASSERT_TRUE(GameModule::UI->OpenSample(NameOf(panel)));
        game->Run(panel == BattlePassPanel ? 12 : 1, 0.1f);  // its keys open tiers first
        EXPECT_TRUE(GameModule::UI->IsOpen(panel)) << NameOf(panel);
        Input::Key("back");
        game->Run(1, 0.1f);
        EXPECT_FALSE(Shows(std::string(NameOf(panel)))) << NameOf(panel);
    }
}

TEST_P(StoreScreens, TheCalendarGivesOnceADay) {
    const auto gives = [&] {
        Gain("TopEntries/Calendar");
        Gain("DailyGiftsScreen/Shade");
        const bool hasBox = Shows("GiftBoxScreen");
        for (int tap = 0; hasBox && tap < 2; ++tap) Gain("WaitForTap");
        EXPECT_FALSE(Shows("DailyGiftsScreen"));
        return hasBox;
    };
    EXPECT_TRUE(Shows("TopEntries/Calendar/Badge"));
    EXPECT_TRUE(gives());
    EXPECT_FALSE(Shows("TopEntries/Calendar/Badge"));
    EXPECT_FALSE(gives());
    Gain("TopEntries/Calendar");
    const Ref<Label> hint = NavigationManager::instance()->GetObject<DailyGiftsScreen>()->hint;
    EXPECT_EQ(hint->key, "ComeBackTomorrow");
    Clock::Advance(24 * 3600);  // while it is open
    game->Run(0.1f);
    EXPECT_EQ(hint->key, "TapToOpen");
    Input::Key("back");
    EXPECT_TRUE(gives());

    GiftsDefinitionDB::DailyGifts& days = GiftsDefinitionDB::instance()->dailyGifts;
    for (const int day : {7, 99}) {  // later weeks, and the last day, which comes again and again
        days.SetCurrentGiftIndex(day);
        Gain("TopEntries/Calendar");
        const auto cards = FindObject("DailyGiftsScreen")->GetAllInChildren<DailyGiftsScreenGiftCard>();
        const auto isToday = [](const auto& card) { return card->GetObject().FindBelow("Today")->IsActive(); };
        EXPECT_EQ(std::ranges::count_if(cards, isToday), 1) << day;
        Gain("DailyGiftsScreen/Shade");
    }
}

TEST_P(StoreScreens, TheShopsGuideLiftsOneCardAfterTheOther) {
    Open(UIType::ShopPanel);
    const auto shop = GameModule::UI->GetPanel<ShopPanel>(UIType::ShopPanel);
    const Ref<Object> coins = FindObject("Shelf/Content/FreeCoins", true),
                      box = FindObject("Shelf/Content/FreeBox", true);
    const int place = coins->SiblingIndex();
    shop->highlight->Add(UIType::ShopPanel, coins);
    shop->highlight->Add(UIType::ShopPanel, box);
    Gain("Tabs/IAA");
    EXPECT_EQ(Gain("Overlay/FreeCoins/Take"), 20);
    EXPECT_EQ(coins->SiblingIndex(), place);
    EXPECT_EQ(coins->Parent(), box->Parent());
    Close(UIType::RewardPopup);
    Gain("Tabs/IAP");  // its next card is not on this tab
    EXPECT_FALSE(Shows("ShopPanel/Overlay"));
}

TEST_P(StoreScreens, FreeGiftsAreTakenAtHomeUntilOneMustBeWaitedFor) {
    game->Run(3, 1 / 30.f);
    ASSERT_EQ(Shows("TopEntries/FreeCoins"), AreOffersOn());
    if (!AreOffersOn()) return;
    GameModule::ShopManager->CoinRefreshMinutes = 30;
    EXPECT_EQ(Gain("TopEntries/FreeCoins"), 20);
    Close(UIType::RewardPopup);
    EXPECT_TRUE(Shows("TopEntries/FreeCoins/Video"));
    EXPECT_EQ(Gain("TopEntries/FreeCoins", 10), 100);
    Close(UIType::RewardPopup);
    EXPECT_FALSE(Shows("TopEntries/FreeCoins"));
    Gain("TopEntries/FreeBox");
    EXPECT_TRUE(GameModule::UI->IsOpen(UIType::RewardBoxPopup));
    EXPECT_EQ(GameModule::ShopManager->GetBoxTimes(), 4);
}

TEST_P(StoreScreens, TheOlderBridgeGrantsEachTokenOnceAndNothingWithout) {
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

using NewPlayer = HomeFixture;

TEST_F(NewPlayer, FindsAFreeGiftThatStaysAwayOnceTaken) {
    ASSERT_TRUE(Boot());
    game->Run(5);
    ASSERT_TRUE(Tap("TopEntries/FreeCoins"));
    ASSERT_TRUE(Opens(UIType::RewardPopup));
    EXPECT_EQ(Coins(), 20);
    GameModule::UI->ClosePanel(UIType::RewardPopup);
    game->Run(5);
    EXPECT_FALSE(FindObject("TopEntries/FreeCoins")) << "until some levels are passed";
    EXPECT_TRUE(FindObject("TopEntries/FreeBox"));
}

}  // namespace
