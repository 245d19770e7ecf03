#pragma once
#include "game/framework/ui/PanelBase.h"
#include "game/garage/MainEntryButtons.h"
#include "game/store/shop/OfferView.h"

struct BuyNoAdsEventArgs;

/// Offers a game without advertisements, to players who have some.
class NoAdsEntryBtn : public MainEntryBtnBase {
    FIELDS(NoAdsEntryBtn, MainEntryBtnBase)
public:
    void Refresh() override;
    void OnClick() override;
    void Awake() override;

private:
    void OnPurchasedNoAds(BuyNoAdsEventArgs&) { Refresh(); }
};

class NoAdsPurchasePopup : public CommonPopupPanelBase {
    FIELDS(NoAdsPurchasePopup, CommonPopupPanelBase, offer, BuyNoAds)
public:
    engine::Ref<OfferView> offer;

    void OnInit(const PanelData& userData) override;
    void BuyNoAds();
};
