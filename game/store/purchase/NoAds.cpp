#include "game/store/purchase/NoAds.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/store/purchase/IAPShopManager.h"

REGISTER(NoAdsEntryBtn)
REGISTER(NoAdsPurchasePopup)

void NoAdsEntryBtn::Awake() {
    MainEntryBtnBase::Awake();
    GameModule::Event->Subscribe(this, &NoAdsEntryBtn::OnPurchasedNoAds);
    Every(1, 2, [this] { Refresh(); });
}

void NoAdsEntryBtn::Refresh() { SetActive(!IAPShopManager::instance()->HasNoAds()); }
void NoAdsEntryBtn::OnClick() { GameModule::UI->OpenPanel(UIType::NoAdsPurchasePopup); }

void NoAdsPurchasePopup::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    offer->bought.Add(this, &NoAdsPurchasePopup::ClosePanel);
}

void NoAdsPurchasePopup::BuyNoAds() {
    ProductAnalyticsTrack::IndependentEventRecord("noads_click");
    offer->Buy();
}
