#include "engine/services/Http.h"
#include "game/framework/ui/settings/UISettingPanel.h"
#include "game/persistence/config/ConfigAsset.h"
#include "game/persistence/savemodel/GameModelManager.h"
#include "tests/game/store/StoreFixture.h"

using namespace engine;

namespace {

struct Purchases : StoreFixture {
    static constexpr const char *coins = "coins_1000_1.99", *starter = "starter_1.99";
    static void Buy(const char* product) { IAPManager::instance()->BuyAndShow(product); }
    static bool SellsStarter() { return IAPShopManager::instance()->CanBuyIAPItem(IAPShopManager::starterId); }
    bool Shows(UIType panel) { return GameModule::UI->IsOpen(panel); }
};

TEST_F(Purchases, GiveWhatWasPaidOnceAndReportIt) {
    ConfigAsset<OrderServer>("OrderServer")->address = "https://orders.wrenchvale.example";
    Local<LocalHttp>(game->services->http).answer = {200, R"({"success": true})"};
    Buy(coins);
    Buy(starter);  // one at a time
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
        Buy(coins);
        Wait(1);
        EXPECT_TRUE(Shows(UIType::IAPFailPopup));
        GameModule::UI->ClosePanel(UIType::IAPFailPopup);
    }
    EXPECT_EQ(Coins(), 0);
    PlatformStore().buyer = LocalStore::Buyer::Confirms;
    Buy(coins);
    Wait(1);
    EXPECT_EQ(Coins(), 1000);
}

TEST_F(Purchases, OfTheStarterPackHappenOnceAndAreRestored) {
    EXPECT_TRUE(SellsStarter());
    Buy(starter);
    Wait(1);
    EXPECT_FALSE(SellsStarter());
    const int64_t before = Coins();
    EXPECT_FALSE(IAPShopManager::instance()->BuyIAPShopItemWithId(IAPShopManager::starterId));
    EXPECT_EQ(Coins(), before);

    GameModelManager::Reset();  // as after a new installation
    EXPECT_FALSE(SellsStarter());
    bool restored = false;
    UISettingPanel::RestoreAsked()([&](bool any) { restored = any; });
    Wait(1);
    EXPECT_TRUE(restored);
}

}  // namespace
