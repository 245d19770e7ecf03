#include "game/store/shop/ShopItemViews.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/ShopManager.h"
#include "game/store/shop/ShopPanel.h"
#include "game/store/Texts.h"

using namespace engine;

REGISTER(SmallShopItemView)
REGISTER(NormalShopItemView)
REGISTER(DiscountShopItemView)

namespace {
ShopManager& Shop() { return *GameModule::ShopManager.Get(); }
}  // namespace

// --- all ---

const cfg::ShopItem& AShopItemView::config() const { return Shop().ConfigDic()[configId]; }
Ref<ShopPanel> AShopItemView::Panel() const { return GetInParents<ShopPanel>(); }

void AShopItemView::Init(ShopPanel&) {
    WriteOrHide(tittleGroup, tittleText, config().Tittle);
    buyButton->onClick.Clear();
    buyButton->onClick.Add(this, &AShopItemView::OnBuy);
    Refresh();
}

// --- for money ---

void PaidShopItemView::Init(ShopPanel& shopPanel) {
    buyButtonText->text = config().ButtonText;
    AShopItemView::Init(shopPanel);
}

bool PaidShopItemView::NeedShowItemView() const { return Shop().CanBuyIAPItem(configId); }

void PaidShopItemView::OnBuy() {
    ProductAnalyticsTrack::IndependentEventRecord("1" + config().GoogleId);
    IAPManager::instance()->BuyAndShow(config().GoogleId, {Panel(), &ShopPanel::RefreshOpenTab});
}

void NormalShopItemView::Refresh() {
    WriteOrHide(offGroup, offText, config().OffText);
    QzUtil::Hide(remainTimeGroup);
    contents->Show(config());
}

void DiscountShopItemView::Refresh() {
    NormalShopItemView::Refresh();
    const bool isStarter = configId == ShopManager::starterSaleId;
    const int64_t left = isStarter ? 0 : Shop().GetIAPLimitRemainTime();
    QzUtil::SetActive(onlyonceText, isStarter);
    QzUtil::SetActive(remainTimeGroup, left > 0);
    remainTimeText->Refresh(left);
}
