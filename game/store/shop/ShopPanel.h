/*
 * Declares the panel of the shop, with a refresh method for each of its three tabs and
 * RefreshOpenTab as the common way in for events. Finished ads and purchases go through one
 * template that ignores the event itself and calls RefreshOpenTab. Going back closes the panel,
 * while a pause runs AnimationClose and leaves the panel open for OnResume.
 */
#pragma once
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/framework/reddot/RedDotItem.h"
#include "game/framework/ui/PanelBase.h"
#include "game/store/shop/HighlightTransform.h"
#include "game/store/shop/ShopItemViews.h"

struct RedDotNode;

/// The shop with three tabs: passes, offers for money, and free gifts.
class ShopPanel : public PanelBase {
    FIELDS(ShopPanel, PanelBase, toggles, PassTab, PassItemViews, IAPItemViews, IAAItemViews, smallGo, scrollRect,
           closeButton, top, bottom, coinNum, highlight, redDotShopPassTab, redDotShopIAPTab, redDotShopIAATab)
    using Views = std::vector<engine::Ref<AShopItemView>>;
    std::vector<engine::Ref<engine::Toggle>> toggles;  // named "Pass", "IAP", and the one of the gifts
    engine::Ref<engine::Object> PassTab;
    Views PassItemViews, IAPItemViews, IAAItemViews;
    engine::Ref<engine::Object> smallGo;  // holds the cards of coins
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<engine::Object> top, bottom;  // slide in and out
    engine::Ref<engine::Label> coinNum;
    engine::Ref<HighlightTransform> highlight;
    engine::Ref<RedDotItem> redDotShopPassTab, redDotShopIAPTab, redDotShopIAATab;

    void ToggleValueChanged(const engine::Toggle& toggle);
    void RefreshPassTab();
    void RefreshIAPTab();
    void RefreshIAATab();
    void RefreshOpenTab();
    void HideShopItemView();
    void OnRedDotShopPassTabChange(const RedDotNode& node);
    void OnRedDotShopIAPTabChange(const RedDotNode& node);
    void OnRedDotShopIAATabChange(const RedDotNode& node);
    void AnimationOpen(std::function<void()> onfinish = {});
    void AnimationClose(std::function<void()> callback = {});

    void OnInit(const PanelData&) override;
    void OnOpen(const PanelData&) override;
    void OnClose() override;
    // No callback is passed, so nothing is asked to follow the closing animation, and ClosePanel
    // isn't called here.
    void OnPause() override { AnimationClose(); }
    void OnResume() override;
    void OnGoBack() override { ClosePanel(); }

private:
    // A template, so that one body serves events of different types; what was bought or watched
    // plays no part.
    template <class E> void WithAdOrPurchasedFinishEvent(E&) { RefreshOpenTab(); }
    void ShowCoins();
    void Slide(engine::Vec2 topTo, engine::Vec2 bottomTo, std::function<void()> done);

    // Both are zero until set, so they must be filled in before a slide relies on them.
    engine::Vec2 topOriPos{0}, bottomOriPos{0};
};
