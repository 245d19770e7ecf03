#pragma once
#include "engine/ui/ScrollView.h"
#include "game/store/purchase/IAPShopItems.h"

struct GetRewardEventArgs;
struct ShopPanelRreshEventArgs;

/// The shop that opens when coins are short: coins and one pack at first; the second page adds all other packs.
class IAPShopPanel : public CommonPanelBase {
    FIELDS(IAPShopPanel, CommonPanelBase, firstShopItemViews, secondShopItemViews, coinNum, scrollRect, closeButton,
           nextPageBtn, animationDelayPerItem)
    using Views = std::vector<engine::Ref<IAPShopPanelItemBase>>;
    Views firstShopItemViews;   // the starter pack comes first, and what takes its place third
    Views secondShopItemViews;  // the battle pass comes first
    engine::Ref<engine::Label> coinNum;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Button> closeButton, nextPageBtn;
    float animationDelayPerItem = 0.025f;

    void OpenFirstPage();
    void OpenSecondPage();
    /// Takes away what was bought and sells no more.
    void Refresh();

    void OnInit(const PanelData&) override;
    void OnOpen(const PanelData&) override;
    void OnClose() override;
    void OnGoBack() override { ClosePanel(); }

private:
    void AnimationOpen();
    void AnimationOpenSecond();
    void ShowCoins();
    void OnShopChanged(ShopPanelRreshEventArgs&);
    void OnGetReward(GetRewardEventArgs&) { ShowCoins(); }
    engine::Ref<CurrencyPurchaseDialogNextButton> NextButton() const;

    bool isSecondPage_ = false;
};
