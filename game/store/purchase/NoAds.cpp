/*
 * Offers the no-ads product through an entry button and a popup. The button follows the flag of
 * IAPShopManager, which it asks repeatedly and hides on the purchase event; the popup takes price
 * and GoogleId from the same table row and leaves the purchase to IAPManager.
 */
#include "game/store/purchase/NoAds.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"

REGISTER(NoAdsEntryBtn)
REGISTER(NoAdsPurchasePopup)

void NoAdsEntryBtn::Awake() {
    MainEntryBtnBase::Awake();
    GameModule::Event->Subscribe(this, &NoAdsEntryBtn::OnPurchasedNoAds);
    Every(1, 2, [this] { ShowButton(); });
}

void NoAdsEntryBtn::ShowButton() { SetActive(!IAPShopManager::instance()->HasNoAds()); }
void NoAdsEntryBtn::OnClick() { GameModule::UI->OpenPanel(UIType::NoAdsPurchasePopup); }

void NoAdsPurchasePopup::OnInit(const PanelData& userData) {
    TipPopup::OnInit(userData);
    price->text = IAPShopManager::instance()->ConfigDic()[noAdsId].ButtonText;
    buyBtn->onClick.Add(this, &NoAdsPurchasePopup::Buy);
}

void NoAdsPurchasePopup::Buy() {
    // Recorded before the purchase starts, so it counts taps, not sales.
    ProductAnalyticsTrack::IndependentEventRecord("noads_click");
    IAPManager::instance()->BuyAndShow(IAPShopManager::instance()->ConfigDic()[noAdsId].GoogleId,
                                       {this, &NoAdsPurchasePopup::ClosePanel});
}
