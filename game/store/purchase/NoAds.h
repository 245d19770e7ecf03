/*
 * Declares the entry button that shows while the player lacks no-ads, and the popup it opens to
 * sell it.
 */
#pragma once
#include "engine/ui/Label.h"
#include "game/garage/MainEntryButtons.h"
#include "game/store/TipPopup.h"

struct BuyNoAdsEventArgs;

/// Offers a game without advertisements, to players who have some.
class NoAdsEntryBtn : public MainEntryBtnBase {
    FIELDS(NoAdsEntryBtn, MainEntryBtnBase)
    void ShowButton();
    // Needs no look at the flag: IAPShopManager sets and saves it before it fires this event.
    void OnPurchasedNoAds(BuyNoAdsEventArgs&) { SetActive(false); }

    void Refresh() override { ShowButton(); }
    void OnClick() override;
    void Awake() override;
};

class NoAdsPurchasePopup : public TipPopup {
    FIELDS(NoAdsPurchasePopup, TipPopup, buyBtn, price, noAdsId)
    engine::Ref<engine::Button> buyBtn;
    engine::Ref<engine::Label> price;
    int noAdsId = 100;  // its row of TbIAPShop

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData&) override {}

private:
    void Buy();
};
