/*
 * Lays out the offers, animates them in and out, and hands over what a watched video has paid for.
 * `OnEnable` runs `Init`, which splits the active products by name, has the page config find
 * places, fills pooled cards and fits the strip around them. The placing methods rebuild
 * `bigItems`, `smallItems` and `groupSmallItems`, so they come before `FitStrip` and the
 * animations, which read these lists. `Hide` stores the exit routine; `Update` steps it until it
 * calls `onHide` and pops the screen. A purchase goes from a card through `BuyOffer` and the ad to
 * the backend.
 */
#include "game/store/legacy/CurrencyPurchaseDialog.h"

#include "game/framework/ads/AdsManager.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/ui/UIManager.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/shared/format/QzFormat.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;
using QzMatch3::NavigationManager;

REGISTER(CurrencyPurchaseDialog)

namespace {

constexpr Frame filling{.anchorMin = {0, 0}, .anchorMax = {1, 1}, .sizeDelta = {0, 0}};

bool IsDeveloper() { return Single<Match3Core::TestConfig>()->isEnableDebug; }
WalletManager& Wallet() { return QzPlayerSettings::instance()->walletManager; }

/// The row of the reward table that pictures an entry of an offer; 0 for none.
int RewardIdOf(const OffersDB::OfferConfig& entry) {
    // A cost of 500 gives 100010 and 501 gives 100012. An entry with neither flag set pictures
    // nothing.
    if (!entry.useBoosterType) return !entry.usePrice ? 0 : entry.price.cost > 500 ? 100012 : 100010;
    switch (entry.boosterType) {
        case BoosterType::BombBooster: return 102001;
        case BoosterType::DiscoBooster: return 102011;
        case BoosterType::SeekingMissle: return 0;
        default: return 102021;
    }
}

void GiveForVideo(const std::string& productId) {
    const Ref<InAppBackend> backend = InAppBackend::instance();
    // An unknown id opens no popup, but the two calls after this block still run.
    if (const auto* product = backend->FindInAppForId(productId)) {
        std::vector<Reward> shown;
        for (const auto& entry : product->offer.config)
            if (const int id = RewardIdOf(entry)) GameModule::RewardManager->AppendRewards(id, shown);
        GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{shown});
    }
    backend->PurchaseItem(productId);
    backend->OnProductPurchased({.productId = productId, .responseCode = PurchaseResponseCode::Success});
}

}  // namespace

// --- the way in ---

bool CurrencyPurchaseDialog::IsTheCoinStore() { return ABTestConfig::IsReducedGame(); }

void CurrencyPurchaseDialog::OpenCoinStore() {
    const Ref<NavigationManager> screens = NavigationManager::instance();
    const auto dialog = screens ? screens->GetObject<CurrencyPurchaseDialog>() : nullptr;
    if (dialog && IsTheCoinStore())
        dialog->Show(OffersDB::instance());
    else
        GameModule::UI->OpenPanel(UIType::IAPShopPanel);
}

void CurrencyPurchaseDialog::Show(OffersDB* catalogue, std::function<void()> onHidden) {
    if (IsActive()) return;
    // `OnEnable` lays the page out from these three fields, so they are set before the push.
    offers = catalogue;
    onHide = std::move(onHidden);
    type = PageType::FirstPage;
    NavigationManager::instance()->Push(Ref<Component>(this), true);
}

void CurrencyPurchaseDialog::OnEnable() {
    animateOutEnum = {};
    QzUtil::SetActive(gmButton, IsDeveloper());
    Init();
    if (!QzInAppPurchase::instance()->IsInventoryAvailable()) QzInAppPurchase::instance()->QueryInventory();
}

void CurrencyPurchaseDialog::Begin() { GameModule::Event->Subscribe(this, &CurrencyPurchaseDialog::OnGetReward); }

void CurrencyPurchaseDialog::ShowCoins() {
    QzUtil::ChangeText(coinsCurrencyLabel, QzFormat::FormatPrice(Wallet().CurrencyCount(CurrencyType::coins), false));
}

// --- the layout ---

void CurrencyPurchaseDialog::Init(OffersDB* catalogue, std::function<void()> onHidden, PageType page) {
    offers = catalogue;
    onHide = std::move(onHidden);
    type = page;
    // `FitStrip` may have left another frame, and the sizes below are measured from this one.
    offersContainer->SetFrame(filling);
    QzUtil::SetScale(unamedOffersPool.parent, Vec3(1));
    ShowCoins();

    Products named, unnamed;
    for (const auto& product : offers->products)
        if (product.active) (product.offer.isNamedOffer() ? named : unnamed).push_back(&product);
    const auto rightwards = [&](Vec2 gap) {
        const Vec2 endless(std::numeric_limits<float>::infinity(), offersContainer->Size().y);
        return PageSpace::SpacingInfo{endless, gap, groupsSpacing, {1, 0}};
    };
    const bool isFirst = type == PageType::FirstPage;
    const int smallElements = int(unnamed.size()) + isFirst;  // the next button is one of them
    PageItemInfo cards{.space = namedOffersContainer->Size(),
                       .count = int(named.size()),
                       .spacingInfo = rightwards(spacingBigPrefabs)};
    // Rounded up to whole columns: five unnamed offers and the next button make six elements, so
    // with two per group (6 + 1) / 2 = 3 columns.
    PageItemInfo columns{.space = unamedOffersContainer->Size(),
                         .count = (smallElements + smallItemsPerGroup - 1) / smallItemsPerGroup,
                         .rank = 1,
                         .spacingInfo = rightwards(spacingSmallPrefabs)};
    (isFirst ? firstPageConfig : defaultPageConfig).Pack({&cards, &columns});

    PlaceBigCards(named, cards);
    PlaceColumns(unnamed, columns);
    QzUtil::SetActive(nextButtonContainer, isFirst);
    FitStrip();
    AnimateIn();
}

void CurrencyPurchaseDialog::PlaceBigCards(const Products& named, const PageItemInfo& places) {
    namedOffersPool.Clear();
    bigItems.clear();
    for (size_t i = 0; i < places.results.size(); ++i) {
        bigItems.push_back(namedOffersPool.Next<CurrencyPurchaseDialogBigPrefab>());
        bigItems[i]->Init(*named[i]);
        QzUtil::uiUtil.PositionRectInsideRect(*offersContainer, bigItems[i]->GetObject(), places.results[i].position);
    }
    namedOffersPool.HideNotUsed();
}

void CurrencyPurchaseDialog::PlaceColumns(const Products& unnamed, const PageItemInfo& places) {
    unamedOffersPool.Clear();
    unamedGroupContainerPool.Clear();
    smallItems.clear();
    groupSmallItems.clear();
    for (const PageSpace::FittingResult& place : places.results) {
        // On the first page the last column that has a place keeps one slot for the next button.
        // With five offers and two per group the columns hold 2, 2 and 1 cards, and the button
        // follows the fifth.
        const bool hasNextButton = type == PageType::FirstPage && &place == &places.results.back();
        std::vector<Ref<Object>> elements;
        // `smallItems.size()` is also the index of the next offer to show, as each card is added
        // right after its `Init`.
        while (int(elements.size()) < smallItemsPerGroup - hasNextButton && smallItems.size() < unnamed.size()) {
            const auto card = unamedOffersPool.Next<CurrencyPurchaseDialogSmallPrefab>();
            card->Init(*unnamed[smallItems.size()]);
            smallItems.push_back(card);
            elements.push_back(&card->GetObject());
        }
        if (hasNextButton) elements.push_back(nextButtonContainer);
        groupSmallItems.push_back(unamedGroupContainerPool.Next());
        groupSmallItems.back()->Get<CurrencyPurchaseDialogMultyPrefab>()->Init(elements);
        QzUtil::uiUtil.PositionRectInsideRect(*offersContainer, *groupSmallItems.back(), place.position);
    }
    unamedOffersPool.HideNotUsed();
    unamedGroupContainerPool.HideNotUsed();
}

/// Brings the cards to the middle of a strip that is as wide as they are. The first page shrinks to be seen whole.
void CurrencyPurchaseDialog::FitStrip() {
    const UIUtil& ui = QzUtil::uiUtil;
    std::vector<Ref<Object>> elements = groupSmallItems;
    for (const auto& card : bigItems) elements.push_back(&card->GetObject());
    if (elements.empty()) return;
    const auto [low, high] = ui.GetAABB(elements);
    // Moves the centre of the box onto the strip's position: with the strip at 0, cards from 2 to
    // 10 have their centre at 6, shift by -6 and then span -4 to 4.
    const Vec3 shift = offersContainer->Position() - Vec3((low + high) / 2.f, 0);
    for (const Ref<Object>& element : elements) element->SetPosition(element->Position() + shift);

    // Measured in widths of the parent, since anchors are fractions of it: cards 18 wide with a
    // padding of 2 in a parent 10 wide give 2, hence anchors from -1 to 1.
    const float width = (high.x - low.x + totalScrollingPaddingHorizontalWorldSpace) /
                        ui.GetWorldDimensions(*offersContainer->Parent()).x;
    offersContainer->SetFrame({.anchorMin = {-width / 2, 0}, .anchorMax = {width / 2, 1}, .sizeDelta = {0, 0}});
    scrollRect->SetScrolledPart({0, 0});
    if (type != PageType::FirstPage) return;

    const Vec2 before = ui.GetWorldDimensions(*offersContainer);
    offersContainer->SetFrame(filling);  // the view that scrolls is the whole screen
    // Both frames have the full height, so the y ratio is 1 and the smaller ratio never enlarges.
    // A strip twice as wide as the view gives 0.5.
    const Vec2 ratio = ui.GetWorldDimensions(*offersContainer) / before;
    QzUtil::SetScale(namedOffersPool.parent, Vec3(Vec2(std::min(ratio.x, ratio.y)), 1));
}

// --- coming and going ---

void CurrencyPurchaseDialog::AnimateIn() {
    float delay = 0;
    // `exchange` hands over the old delay and then advances it. With a step of 0.1 and two per
    // group, two big cards start at 0 and 0.1, five small ones at 0.2, 0.2, 0.3, 0.3 and 0.4, and
    // the button at 0.4 with the fifth.
    for (const auto& card : bigItems) card->AnimateIn(std::exchange(delay, delay + animationDelayPerColumn));
    int count = 0;
    for (const auto& card : smallItems) {
        card->AnimateIn(delay);
        if (++count % smallItemsPerGroup == 0) delay += animationDelayPerColumn;
    }
    nextButton->AnimateIn(delay);
}

Routine CurrencyPurchaseDialog::AnimateOut() {
    float delay = 0;
    StartUntilHidden(nextButton->DoAnimateOut(delay));
    co_await NextFrame();
    for (size_t fromEnd = 1; fromEnd <= smallItems.size(); ++fromEnd) {
        // Runs from right to left. The delay grows before the card starts, because the button
        // already counts for the last column: of five cards in pairs, the fifth leaves at 0, the
        // fourth and third at 0.1, the others at 0.2.
        if (int(fromEnd) % smallItemsPerGroup == 0) delay += animationDelayPerColumn;
        StartUntilHidden(smallItems[smallItems.size() - fromEnd]->DoAnimateOut(delay));
        co_await NextFrame();
    }
    for (size_t fromEnd = 1; fromEnd <= bigItems.size(); ++fromEnd) {
        delay += animationDelayPerColumn;
        StartUntilHidden(bigItems[bigItems.size() - fromEnd]->DoAnimateOut(delay));
        co_await NextFrame();
    }
    QzUtil::Call(onHide);
    NavigationManager::instance()->Pop(true);
}

void CurrencyPurchaseDialog::ButtonCallback_Close() {
    Hide();
    QzSoundSystem::Play(SFXType::CancelPress);
}

// --- buying ---

void CurrencyPurchaseDialog::BuyOffer(const OffersDB::ProductDefinition& product) {
    QzSoundSystem::Play(SFXType::ButtonPress);
    // The id is copied into the callback, as `product` is a reference that may hold another offer,
    // or be gone, when the video ends.
    GameModule::Ads->ShowReward(AdsRewardType::GiftBox, [id = product.productID] { GiveForVideo(id); });
}

void CurrencyPurchaseDialog::OnGmAddCoinClick() {
    // Only a developer's presses count, since `||` stops at the first test. Nine presses just
    // count; the tenth pays and starts over.
    if (!IsDeveloper() || ++clickCount < 10) return;
    clickCount = 0;
    Wallet().AddCurrency(CurrencyType::coins, 1000);
    Wallet().AddCurrency(CurrencyType::diamonds, 1000);
    ShowCoins();
}
