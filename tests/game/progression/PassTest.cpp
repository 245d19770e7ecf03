#include "engine/services/Store.h"
#include "engine/ui/Interface.h"
#include "game/persistence/economy/EnergyManager.h"
#include "game/progression/battle_pass/BattlePassPanel.h"
#include "tests/game/progression/ProgressionFixture.h"

using namespace engine;

namespace {

struct GaragePass : ProgressionFixture {
    static BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }
    static void Keys(int count) { GameModule::Event->FireNow(BattlePassGetKeyEventArgs::Create(count)); }
    static int OpenTiers() {
        int opened = 0;
        while (Manager().UnLockBattlePassTier()) ++opened;
        return opened;
    }
};

TEST_F(GaragePass, KeysOpenTiersWhoseRewardsArePaidOnce) {
    EXPECT_EQ(Manager().GetUnlockedRewardCount(), 1);  // the gift of the start
    Keys(5);                                           // 2 and 2 of them open tiers
    EXPECT_EQ(Manager().GetUnlockedRewardCount(), 3);
    EXPECT_EQ(OpenTiers(), 2);
    EXPECT_EQ(Manager().currentBattlePassModel()->playerKeyCount, 1);
    EXPECT_FALSE(Manager().ClaimReward(3, true)) << "closed";
    EXPECT_FALSE(Manager().ClaimReward(1, false)) << "not bought";
    EXPECT_TRUE(Manager().ClaimReward(0, true));
    EXPECT_FALSE(Manager().ClaimReward(0, true));
    EXPECT_EQ(Coins(), 100);
    ComeBack(0);
    EXPECT_FALSE(Manager().ClaimReward(0, true));
    EXPECT_EQ(Coins(), 100);
}

TEST_F(GaragePass, WhoBuysItGetsTheOtherHalfAndMoreLives) {
    Keys(4);
    OpenTiers();
    EXPECT_TRUE(Manager().UnLockBattlePass());
    EXPECT_FALSE(Manager().UnLockBattlePass());
    EXPECT_EQ(EnergyControlConfig::instance()->totalCoin, 8);
    EXPECT_EQ(Manager().GetUnlockedRewardCount(),
              5);  // 3 for everybody, 2 more; that of the start was paid by the purchase
    EXPECT_TRUE(Manager().ClaimReward(1, false));
    EXPECT_EQ(Coins(), 500);
    ComeBack(26);
    EXPECT_TRUE(Manager().IsTimeOver());
    EXPECT_EQ(EnergyControlConfig::instance()->totalCoin, 5);
    EXPECT_FALSE(Manager().UnLockBattlePass());
}

TEST_F(GaragePass, ItsHelpEndsWithTheNextTouchAndSellsNothingToAnOwner) {
    const auto panel = [] { return GameModule::UI->GetPanel<BattlePassPanel>(UIType::BattlePassPanel); };
    const auto words = [&] { return panel()->help->GetInChildren<Label>(true)->key; };
    GameModule::UI->OpenPanel(UIType::BattlePassPanel);
    game->Run(2, 0.1f);
    for (const char* help : {"PassHelp", "PassHelpOwner"}) {
        const Vec2 button = Interface::WindowPosition(panel()->tipButton->GetObject());
        for (int press = 0; press < 2; ++press) {  // a double click shows it, too
            Input::Drag(button, button, 0.05f);
            game->Run(0.2f, 0.02f);
        }
        EXPECT_TRUE(panel()->help->IsActiveSelf());
        EXPECT_EQ(words(), help);
        Input::TapAt({5, 5});
        game->Run(0.5f, 0.02f);
        EXPECT_FALSE(panel()->help->IsActiveSelf());
        Manager().UnLockBattlePass();
    }
}

TEST_F(GaragePass, AfterTheLastTierKeysFillBoxes) {
    Keys(10000);
    const int boxes = OpenTiers() - BattlePassManager::lastTier;
    EXPECT_EQ(Manager().currentBattlePassModel()->bankClaimCount, boxes);
    EXPECT_FALSE(Manager().ClaimBankReward()) << "not bought";
    Manager().UnLockBattlePass();
    for (int tier = 0; tier <= BattlePassManager::bank; ++tier)
        for (bool isFree : {true, false}) Manager().ClaimReward(tier, isFree);
    EXPECT_EQ(Manager().GetUnlockedRewardCount(), boxes) << "what cannot be taken is not counted";
    for (int i = 0; i < boxes; ++i) EXPECT_TRUE(Manager().ClaimBankReward());
    EXPECT_FALSE(Manager().ClaimBankReward());
}

TEST_F(GaragePass, SeasonsStandOnAGridOfThirtyDays) {
    constexpr struct {
        int away, start;  // days from the first one
        bool over;
    } cases[] = {{24, 0, false}, {6, 0, true}, {1, 30, false}, {200, 210, false}, {-232, -30, true}};
    int day = 0;
    for (const auto& [away, start, over] : cases) {
        ComeBack(away);
        day += away;
        EXPECT_EQ((Manager().EndTime() - monday) / Clock::day, start + 25) << "on day " << day;
        EXPECT_EQ(Manager().IsTimeOver(), over) << "on day " << day;
    }
}

TEST_F(GaragePass, IsNotOfferedAfterItsSeason) {
    PopupQueueData::AddDataToQueue({UIType::BattlePassPurchasePopUp});
    const auto offers = [] { return PopupQueueData::AfterLevel().list.size(); };
    Clock::Advance(24 * 24 * 3600);
    game->Step();
    EXPECT_EQ(offers(), 1);
    Clock::Advance(24 * 3600);
    game->Step();
    EXPECT_EQ(offers(), 0);
}

struct Cards : ProgressionFixture {
    static BonusCard& Week() { return GameModule::WeeklyMonthBonusManager->Weekly; }
    static BonusCard& Month() { return GameModule::WeeklyMonthBonusManager->Month; }
    static int Waiting() { return Week().UnlockedCount(); }
    static bool Buy(BonusCard& card) { return GameModule::ShopManager->BuyPassShopItem(card.kind.index); }
    int paid = 0;
    bool Claim(BonusCard& card, int day) {
        return card.ClaimReward(day, !card.IsToday(day), [this] { ++paid; });
    }
};

TEST_F(Cards, PayOnEachDayAndMissedDaysForAVideo) {
    EXPECT_FALSE(Claim(Week(), 0));
    EXPECT_TRUE(Buy(Week()));
    EXPECT_FALSE(Buy(Week()));
    EXPECT_EQ(Waiting(), 1);
    EXPECT_TRUE(Claim(Week(), 0));
    EXPECT_FALSE(Claim(Week(), 0));
    EXPECT_EQ(Coins(), 500);
    EXPECT_EQ(Waiting(), 0);
    ComeBack(4);
    EXPECT_EQ(Waiting(), 4);
    EXPECT_TRUE(Claim(Week(), 4));
    EXPECT_EQ(paid, 2);
    EXPECT_TRUE(Claim(Week(), 1));
    EXPECT_EQ(paid, 2) << "a video comes first";
    game->Run(40, 0.1f);
    EXPECT_EQ(paid, 3);
    EXPECT_FALSE(Claim(Week(), 5));
    Clock::Set(Clock::UtcNow() + Clock::day);  // midnight passes while the game runs
    game->Step();
    EXPECT_EQ(Waiting(), 3);
    ComeBack(2);
    EXPECT_FALSE(Week().IsRunning());
    EXPECT_TRUE(Week().CanBuy());
}

TEST_F(Cards, AreNotSoldOrStartedTwiceWhenTheClockIsSetBack) {
    Buy(Month());
    Claim(Month(), 0);
    for (const int away : {-1, 1, -31}) {  // it is paid for, whatever the date
        ComeBack(away);
        EXPECT_TRUE(Month().IsRunning());
        EXPECT_FALSE(Month().CanBuy());
        EXPECT_FALSE(Claim(Month(), 0));
    }
    ComeBack(30);
    EXPECT_TRUE(Month().CanBuy());
}

TEST_F(Cards, OfSubscribersBeginByThemselvesAndBringALetter) {
    const std::string product = GameModule::DataTable->Table().TbShop[int(IAPItemIndex::Week)].GoogleId;
    game->services->store->Buy(product);  // on another device
    game->Run(2, 0.1f);
    ComeBack(3);
    EXPECT_EQ(Week().UnlockedCount(), 4);
    EXPECT_TRUE(Claim(Week(), 3));
    ComeBack(0);
    EXPECT_EQ(Week().UnlockedCount(), 3);
    ASSERT_EQ(MailSystem::Instance()->mailInfos.size(), 1u);
    EXPECT_EQ(MailSystem::Instance()->mailInfos[0].id, 1);
}

}  // namespace
