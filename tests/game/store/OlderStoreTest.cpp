#include "engine/core/Layout.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/persistence/config/ConfigBase.h"
#include "game/store/legacy/CurrencyPurchaseDialog.h"
#include "game/store/legacy/InAppPurchaseConfirmScreen.h"
#include "tests/game/garage/HomeFixture.h"

using namespace engine;
using QzMatch3::NavigationManager;

namespace {

struct OlderStore : HomeFixture {
    void SetUp() override { ASSERT_TRUE(Boot()); }

    template <class Screen> static Screen& The() { return *NavigationManager::instance()->GetObject<Screen>(); }
    static const OffersDB::ProductDefinition& Offer() { return *OffersDB::instance()->GetProduct("offer_night"); }
    /// As a plug-in does it: by the name of the operation.
    static void Send(const std::string& message) {
        EXPECT_TRUE(Call{message}(*QzInAppPurchase::instance())) << message;
    }
};

TEST_F(OlderStore, EveryRefusalOfThePlugInReachesTheListeners) {
    std::vector<PurchaseResponseCode> codes;
    QzInAppPurchase::instance()->onPurchaseComplete.Add(
        [&](const PurchaseResponse& r) { codes.push_back(r.responseCode); });
    InAppBackend::instance();
    for (const char* message : {"purchaseAlreadyOwned", "purchaseBillingUnavailable", "purchaseItemUnavailable",
                                "purchaseUnknownError", "purchaseFailed", "purchaseCanceled", "purchaseCompleteJSON",
                                "purchaseConsumeSuccess", "purchaseConsumeFailed", "queryInventoryFinished"})
        Send(message + std::string(":offer_night"));
    using enum PurchaseResponseCode;
    EXPECT_EQ(codes, std::vector({AlreadyOwned, BillingUnavailable, ItemUnavailable, UnknownError, Failed, Canceled}));
    EXPECT_EQ(Coins(), 0);

    bool isSetUp = false;
    QzInAppPurchase::instance()->onSetupComplete.Add([&](bool success) { isSetUp = success; });
    Send("setupFinished:SUCCESS");
    EXPECT_TRUE(isSetUp);
}

TEST_F(OlderStore, TheConfirmationAsksForItsProductAndGoesWhenThatIsRefused) {
    The<InAppPurchaseConfirmScreen>().Show({Offer(), false});
    game->Run(0.2f);
    EXPECT_FALSE(The<InAppPurchaseConfirmScreen>().IsActive());
    EXPECT_TRUE(FindObject("Right/PlayButton"));
}

TEST_F(OlderStore, TheConfirmationWaitsForASilentStoreAndThenCelebrates) {
    const InAppProvider usual = std::exchange(ConfigBase::instance()->inAppProvider, InAppProvider::AmazonInApp);
    InAppPurchaseConfirmScreen& screen = The<InAppPurchaseConfirmScreen>();
    screen.Show({Offer(), false});
    ConfigBase::instance()->inAppProvider = usual;
    game->Run(5, 1 / 30.f);
    EXPECT_TRUE(FindObject("InAppPurchaseConfirmScreen/Waiting"));

    QzInAppPurchase::instance()->purchaseCompleteJSON(R"({"sku": "offer_night", "purchaseToken": "a"})");
    Input::Key("back");
    game->Run(3, 1 / 30.f);
    EXPECT_TRUE(screen.successAnimationContainer->IsActive());
    game->Run(1, 1 / 30.f);
    EXPECT_FALSE(screen.IsActive());
    EXPECT_EQ(Coins(), 500);
}

TEST_F(OlderStore, OfConfirmationsThatWereHeldBackTheLastIsShown) {
    InAppPurchaseConfirmScreen& screen = The<InAppPurchaseConfirmScreen>();
    screen.SuspendShow();
    screen.Show({OffersDB::instance()->products.front(), true});
    screen.Show({Offer(), true});
    EXPECT_FALSE(screen.IsActive());
    screen.ResumeShow();
    EXPECT_TRUE(screen.IsActive());
    EXPECT_EQ(screen.namedPrefab->product.productID, "offer_night");
}

TEST_F(OlderStore, AnOfferThatIsNotFreeAsksTheStoreForItsPriceAndTheCrossCloses) {
    const auto offers = Make<OffersDB>();
    offers->products = {Offer()};
    offers->products[0].mocupPrice = "$1";
    int hidden = 0;
    CurrencyPurchaseDialog& dialog = The<CurrencyPurchaseDialog>();
    dialog.Show(offers.Get(), [&] { ++hidden; });
    Send("setupFinished:success");
    game->Run(1, 1 / 30.f);
    EXPECT_EQ(dialog.bigItems[0]->priceLabel->text, "- Buy -");
    ASSERT_TRUE(Tap("CurrencyPurchaseDialog/Close"));
    game->Run(1, 1 / 30.f);
    EXPECT_EQ(hidden, 1);
    EXPECT_FALSE(dialog.IsActive());
}

TEST_F(OlderStore, ACardPopsOutAndInAgainAndIsBoughtThroughTheDialog) {
    CurrencyPurchaseDialog& dialog = The<CurrencyPurchaseDialog>();
    dialog.Show(OffersDB::instance());
    game->Run(2, 1 / 30.f);
    const auto card = dialog.smallItems.at(0);
    const auto size = [&] { return card->animationIn->targetTransform->LocalScale().x; };
    card->AnimateOut(0);
    game->Run(1, 1 / 30.f);
    EXPECT_LT(size(), 0.9f);
    card->Start(card->DoAnimateIn(0));
    game->Run(1, 1 / 30.f);
    EXPECT_FLOAT_EQ(size(), 1);

    dialog.OnButtonPressed(*card);
    ASSERT_TRUE(Opens(UIType::RewardPopup));
    EXPECT_EQ(Coins(), 1000);
}

TEST_F(OlderStore, OnlyDevelopersGetCoinsForTenClicks) {
    for (const bool isDeveloper : {false, true}) {
        Single<Match3Core::TestConfig>()->isEnableDebug = isDeveloper;
        for (int click = 0; click < 19; ++click) The<CurrencyPurchaseDialog>().OnGmAddCoinClick();
        EXPECT_EQ(Coins(), isDeveloper ? 1000 : 0);
    }
}

TEST_F(OlderStore, AColumnHoldsPlainAmounts) {
    const Ref<Object> all = game->world->BuildLayout(*Layout::Parse(R"(
All
  Column size=200x600
    .CurrencyPurchaseDialogColumn parent=. containingRectangle=.
  Amount : Count
    .CurrencyPurchaseCurrencyVisualConfig label=.
    .CurrencyPurchaseCurrencyPrefab visualConfig=.
)",
                                                                    "test"),
                                                     nullptr);
    const Ref<Object> column = all->Find("Column"), amount = all->Find("Amount");
    OffersDB::OfferConfig entry;
    entry.price.cost = 12000;
    amount->Get<CurrencyPurchaseCurrencyPrefab>()->Init(entry);
    column->Get<CurrencyPurchaseDialogColumn>()->Init({amount});
    EXPECT_EQ(column->GetInChildren<Label>()->text, "12 000");
    EXPECT_EQ(column->Get<CurrencyPurchaseDialogColumn>()->GetSize(), Vec2(200, 600));
}

TEST_F(OlderStore, TheDialogPacksItsOffersIntoColumns) {
    const auto dialog = NavigationManager::instance()->GetObject<CurrencyPurchaseDialog>();
    dialog->Show(OffersDB::instance());
    using enum CurrencyPurchaseDialog::PageType;
    const struct {
        CurrencyPurchaseDialog::PageType page;
        int named, unnamed;
        size_t bigCards, smallCards, columns;
    } cases[] = {
        {FirstPage, 3, 5, 2, 5, 3}, {FirstPage, 1, 4, 1, 4, 3}, {FirstPage, 0, 9, 0, 5, 3}, {AllPage, 3, 9, 3, 9, 5}};
    dialog->firstPageConfig.maxBigElements = 2;
    dialog->firstPageConfig.maxSmallElements = 3;
    for (const auto& one : cases) {
        const auto offers = Make<OffersDB>();
        OffersDB::ProductDefinition product = OffersDB::instance()->products.front();
        offers->products.assign(size_t(one.named), product);
        product.offer.name.clear();
        offers->products.insert(offers->products.end(), size_t(one.unnamed), product);
        product.active = false;
        offers->products.push_back(product);

        dialog->Init(offers.Get(), {}, one.page);
        EXPECT_EQ(dialog->bigItems.size(), one.bigCards);
        EXPECT_EQ(dialog->smallItems.size(), one.smallCards);
        ASSERT_EQ(dialog->groupSmallItems.size(), one.columns);
        EXPECT_LT(dialog->groupSmallItems[0]->Position().x, dialog->groupSmallItems[1]->Position().x);
        EXPECT_EQ(dialog->nextButtonContainer->IsActive(), one.page == FirstPage);
    }
}

}  // namespace
