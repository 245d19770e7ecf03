/*
 * Fills one product into a card of either kind, keeps its price text current and passes a click on
 * to the dialog. Both concrete `Init` methods call the base one first, which stores the product
 * and the price label that later steps read. A big card then packs its entries into rows, takes
 * their views from pools and places them, measuring the currency rows to decide how much room is
 * left for boosters. While enabled, a card that is for sale listens to the backend for prices that
 * arrive late.
 */
#include "game/store/legacy/CurrencyPurchaseDialogCards.h"

#include "game/shared/QzUtil.h"
#include "game/store/legacy/CurrencyPurchaseDialog.h"

using namespace engine;

REGISTER(CurrencyPurchaseDialogBigPrefab)
REGISTER(CurrencyPurchaseDialogSmallPrefab)

// --- both ---

void CurrencyPurchaseDialogCard::Init(const OffersDB::ProductDefinition& shown, const Ref<Label>& price) {
    product = shown;
    // Kept on the first `Init` only: later the label may already show a store price or
    // "Purchased".
    if (!std::exchange(price_, price)) designersPrice_ = price->key;
    GetObject().SetLocalScale(1);
    UpdatePrice();
    if (!onlyForShow) return;
    price->SetKey("Purchased");
    if (const auto group = Get<CanvasGroup>()) group->interactable = group->blocksTouches = false;
}

void CurrencyPurchaseDialogCard::UpdatePrice() {
    // The backend may report before the first `Init`, as listening starts in `OnEnable`.
    if (!price_) return;
    price_->SetKey(product.mocupPrice == "Free" ? designersPrice_
                                                : InAppBackend::instance()->LocalisedPriceString(product.productID));
}

void CurrencyPurchaseDialogCard::OnInitialized(const InAppBackend::InitializeArguments& arguments) {
    if (arguments.isSuccess && !onlyForShow) UpdatePrice();
}

void CurrencyPurchaseDialogCard::OnEnable() {
    if (!onlyForShow) InAppBackend::instance()->AddListener(this);
}

void CurrencyPurchaseDialogCard::OnDisable() {
    // During quitting the backend may be gone already. `onlyForShow` must not change while the
    // card is enabled, or adding and removing no longer pair up.
    if (!onlyForShow && !Application::Current().IsQuitting()) InAppBackend::instance()->RemoveListener(this);
}

void CurrencyPurchaseDialogCard::BuyAfter(const Ref<CurrencyPrefabAnimation>& click) {
    click->Play(0, [this] {
        // Looked up at the time of the callback; a card outside a dialog sells nothing.
        if (const auto screen = GetInParents<CurrencyPurchaseDialog>()) screen->BuyOffer(product);
    });
}

// --- small ---

void CurrencyPurchaseDialogSmallPrefab::Init(const OffersDB::ProductDefinition& shown) {
    CurrencyPurchaseDialogCard::Init(shown, label);
    // Only the first entry is shown; an offer without entries shows the default price.
    const SingleCurrencyPrice amount = shown.offer.config.empty() ? SingleCurrencyPrice{} : shown.offer.config[0].price;
    for (const auto& look : visualConfigs) look.Show(amount);
}

// --- big ---

void CurrencyPurchaseDialogBigPrefab::Init(const OffersDB::ProductDefinition& shown) {
    CurrencyPurchaseDialogCard::Init(shown, priceLabel);
    if (animationIn) QzUtil::SetScale(animationIn->targetTransform, Vec3(1));  // it may have shrunk to nothing
    ShowName();
    LayOutRows();
}

void CurrencyPurchaseDialogBigPrefab::ShowName() {
    for (const auto& label : ribbonLabels) label->SetKey(product.offer.name);
    bool hasPicture = false;
    for (const NamedVisualConfig& look : visualConfigs) {
        QzUtil::SetActive(look.image, look.name == product.offer.name);
        hasPicture |= look.name == product.offer.name;
    }
    QzUtil::SetActive(defaulVisualConfig.image, !hasPicture);
}

void CurrencyPurchaseDialogBigPrefab::LayOutRows() {
    std::vector<OffersDB::OfferConfig> currencies, boosters;
    for (const auto& entry : product.offer.config) (entry.usePrice ? currencies : boosters).push_back(entry);

    const PageSpace::SpacingInfo down{.size = {infoContainer->Size().x, std::numeric_limits<float>::infinity()},
                                      .offset = offset,
                                      .direction = {0, -1}};
    PageItemInfo upper{.space = economyPrefabContainer->Size(), .count = int(currencies.size()), .spacingInfo = down};
    // Rounded up: three boosters at two per row need (3 + 1) / 2 = 2 rows.
    PageItemInfo lower{.space = powerupGroupPrefabContainer->Size(),
                       .count = (int(boosters.size()) + powerupsPerRow - 1) / powerupsPerRow,
                       .rank = 1,
                       .spacingInfo = down};
    PageConfig().Pack({&upper, &lower});

    const auto pools = {&economyPrefabsPool, &powerupPrefabsPool, &powerupGroupPrefabPool};
    for (ComponentPool* pool : pools) pool->Clear();
    for (const auto& entry : currencies) economyPrefabsPool.Next<CurrencyPurchaseDialogEconomyPrefab>()->Init(entry);
    std::vector<Ref<Object>> row;
    for (const auto& entry : boosters) {
        row.push_back(powerupPrefabsPool.Next());
        row.back()->Get<CurrencyPurchaseDialogPowerupPrefab>()->Init(entry);
        // A row closes when it is full or at the last entry, which is told by its address;
        // `exchange` hands the row over and empties it for the next.
        if (int(row.size()) == powerupsPerRow || &entry == &boosters.back())
            powerupGroupPrefabPool.Next<CurrencyPurchaseDialogMultyPrefab>()->Init(std::exchange(row, {}));
    }
    for (ComponentPool* pool : pools) pool->HideNotUsed();

    const auto place = [&](const ComponentPool& rows, const PageItemInfo& info) {
        for (size_t i = 0; i < info.results.size(); ++i)
            QzUtil::uiUtil.PositionRectInsideRect(*infoContainer, *rows.usedObjects[i], info.results[i].position);
    };
    // Placed a first time just to be measured: `SplitInfoArea` takes the border from the height of
    // these rows. The booster rows wait until it is set.
    place(economyPrefabsPool, upper);
    SplitInfoArea(economyPrefabsPool.usedObjects);
    place(economyPrefabsPool, upper);  // their container has moved
    place(powerupGroupPrefabPool, lower);
}

void CurrencyPurchaseDialogBigPrefab::SplitInfoArea(const std::vector<Ref<Object>>& currencyRows) {
    const auto box = QzUtil::uiUtil.GetAABB(currencyRows);
    const float height = currencyRows.empty() ? 0 : box.second.y - box.first.y;
    // Counted from the bottom: currency rows 3 high in an area of 10 give 0.7, so boosters get the
    // lower 70%. Without currencies the border is 1 and boosters get the whole height.
    const float border = 1 - height / QzUtil::uiUtil.GetWorldDimensions(*economyContainer->Parent()).y;
    economyContainer->SetFrame({.anchorMin = {0, border}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}});
    powerupContainer->SetFrame({.anchorMin = {0, 0}, .anchorMax = {1, border}, .sizeDelta = {0, 0}});
}
