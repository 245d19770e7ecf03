#include "engine/services/Http.h"
#include "game/framework/ui/settings/UISettingPanel.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "game/store/Offer.h"
#include "tests/game/store/StoreFixture.h"

using namespace engine;

namespace {

struct Purchases : StoreFixture {
    const Offer coins = *Offer::Of(OfferTable::IAPShop, 10),
                starter = *Offer::Of(OfferTable::IAPShop, IAPShopManager::starterId);
    bool Shows(UIType panel) { return GameModule::UI->IsOpen(panel); }
};

TEST_F(Purchases, GiveWhatWasPaidOnceAndReportIt) {
    ConfigAsset<OrderServer>("OrderServer")->address = "https://orders.wrenchvale.example";
    coins.Buy();
    starter.Buy();  // one at a time
    EXPECT_EQ(Coins(), 0);
    Wait(1);
    EXPECT_EQ(Coins(), 1000);
    EXPECT_TRUE(Shows(UIType::RewardPopup));
    const auto& reports = Local<LocalHttp>(game->services->http).requests;
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_EQ(reports[0].url, "https://orders.wrenchvale.example/api/zr/version/manager/client/reportOrder");
    const Data order = Data::Parse(reports[0].body);
    EXPECT_EQ(order["goodsName"].AsText(), "coins_1000_1.99");
    EXPECT_EQ(order["payChannel"].AsText(), "GooglePlay");
    EXPECT_EQ(order["orderNo"].AsText(), "LOCAL.0001");
    EXPECT_EQ(order["payMoney"].ToJson(), "1.99");
    StartAgain();
    EXPECT_EQ(Coins(), 1000);
}

TEST_F(Purchases, ThatFailGiveNothingAndSaySo) {
    for (const auto buyer : {LocalStore::Buyer::Cancels, LocalStore::Buyer::HasNoMoney}) {
        PlatformStore().buyer = buyer;
        coins.Buy();
        Wait(1);
        EXPECT_TRUE(Shows(UIType::IAPFailPopup));
        GameModule::UI->ClosePanel(UIType::IAPFailPopup);
    }
    EXPECT_EQ(Coins(), 0);
    PlatformStore().buyer = LocalStore::Buyer::Confirms;
    coins.Buy();
    Wait(1);
    EXPECT_EQ(Coins(), 1000);
}

TEST_F(Purchases, SurviveTheEndOfTheGameBetweenPaymentAndGrant) {
    // The payment arrives, and before the game hears of it, it is killed.
    PlatformStore().buyer = LocalStore::Buyer::PaysLater;
    starter.Buy();
    Wait(1);
    EXPECT_TRUE(Shows(UIType::IAPFailPopup));  // says that the payment is on its way
    PlatformStore().Forget(IAPManager::instance().Get());
    PlatformStore().SettleDeferred(true);
    EXPECT_EQ(Coins(), 0);
    for (int start = 0; start < 2; ++start) {
        StartAgain();
        EXPECT_EQ(Coins(), 2000);
    }
}

TEST_F(Purchases, AreNotGrantedTwiceWhenTheStoreForgetsThatTheyWere) {
    coins.Buy();
    Wait(1);
    std::string orders = *Files(Saves() / "services").Read("store.txt");
    orders[orders.find(" f ") + 1] = 'p';
    game.reset();
    Files(Saves() / "services").Write("store.txt", orders);
    game = NewGame("device");
    LogIn();
    EXPECT_EQ(Coins(), 1000);
    EXPECT_NE(Files(Saves() / "services").Read("store.txt")->find(" f "), std::string::npos);
}

TEST_F(Purchases, OfTheStarterPackHappenOnceAndAreRestored) {
    EXPECT_TRUE(starter.CanBuy());
    starter.Buy();
    Wait(1);
    EXPECT_FALSE(starter.CanBuy());
    const int64_t coins = Coins();
    EXPECT_FALSE(starter.Grant());
    EXPECT_EQ(Coins(), coins);

    GameModelManager::Reset();  // as after a new installation
    EXPECT_FALSE(starter.CanBuy());
    bool restored = false;
    UISettingPanel::RestoreAsked()([&](bool any) { restored = any; });
    Wait(1);
    EXPECT_TRUE(restored);
}

}  // namespace
