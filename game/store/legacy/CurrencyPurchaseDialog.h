#pragma once
#include "engine/ui/ScrollView.h"
#include "game/shared/navigation/NavigationManager.h"
#include "game/store/legacy/CurrencyPurchaseDialogCards.h"
#include "game/store/legacy/PageConfig.h"

struct GetRewardEventArgs;

/// The older store, for players who are offered nothing for money: every offer of `OffersDB` costs a video. Offers with
/// a name stand side by side as big cards, the others in columns of small ones.
class CurrencyPurchaseDialog : public QzMatch3::UILayer {
    FIELDS(CurrencyPurchaseDialog, QzMatch3::UILayer, firstPageConfig, namedOffersPool, unamedOffersPool,
           unamedGroupContainerPool, offersContainer, namedOffersContainer, unamedOffersContainer, nextButtonContainer,
           spacingBigPrefabs, spacingSmallPrefabs, groupsSpacing, smallItemsPerGroup, coinsCurrencyLabel,
           totalScrollingPaddingHorizontalWorldSpace, scrollRect, nextButton, animationDelayPerColumn, gmButton,
           ButtonCallback_Close, OnGmAddCoinClick)
    enum class PageType { FirstPage, AllPage };

    LimitTypePageConfig firstPageConfig;
    PageConfig defaultPageConfig;
    ComponentPool namedOffersPool, unamedOffersPool, unamedGroupContainerPool;
    engine::Ref<engine::Object> offersContainer;                              // the strip that scrolls
    engine::Ref<engine::Object> namedOffersContainer, unamedOffersContainer;  // as large as a big card, and a column
    engine::Ref<engine::Object> nextButtonContainer;
    engine::Vec2 spacingBigPrefabs{0}, spacingSmallPrefabs{0}, groupsSpacing{0};
    int smallItemsPerGroup = 2;
    engine::Ref<engine::Label> coinsCurrencyLabel;
    float totalScrollingPaddingHorizontalWorldSpace = 0;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<CurrencyPurchaseDialogNextButton> nextButton;
    float animationDelayPerColumn = 0.1f;
    engine::Ref<engine::Object> gmButton;  // for developers only

    // What the present layout holds.
    std::vector<engine::Ref<CurrencyPurchaseDialogBigPrefab>> bigItems;
    std::vector<engine::Ref<CurrencyPurchaseDialogSmallPrefab>> smallItems;
    std::vector<engine::Ref<engine::Object>> groupSmallItems;

    /// Where a player goes who is short of coins: here, or to the in-app shop, as the remote switch says.
    static void OpenCoinStore();
    static bool IsTheCoinStore();

    /// Opens it over the present screen.
    void Show(OffersDB* catalogue, std::function<void()> onHidden = {});
    void Init(OffersDB* catalogue, std::function<void()> onHidden, PageType page);
    void Init() { Init(offers ? offers : OffersDB::instance(), onHide, type); }
    void Hide() { animateOutEnum = AnimateOut(); }

    void BuyOffer(const OffersDB::ProductDefinition& product);
    void ButtonCallback_Close();
    void OnGmAddCoinClick();

    void OnGoBack(QzMatch3::NavigationManager&) override { Hide(); }
    void OnEnable() override;
    void Begin() override;
    void Update() override { animateOutEnum.Step(); }

    // --- the game itself calls none of these ---
    void OnButtonPressed(const CurrencyPurchaseDialogCard& card) { BuyOffer(card.product); }

private:
    using Products = std::vector<const OffersDB::ProductDefinition*>;

    void ShowCoins();
    void OnGetReward(GetRewardEventArgs&) { ShowCoins(); }
    void PlaceBigCards(const Products& named, const PageItemInfo& places);
    void PlaceColumns(const Products& unnamed, const PageItemInfo& places);
    void FitStrip();
    void AnimateIn();
    engine::Routine AnimateOut();

    OffersDB* offers = nullptr;
    std::function<void()> onHide;
    PageType type = PageType::FirstPage;
    engine::Routine animateOutEnum;
    int clickCount = 0;
};
