#include "game/store/purchase/IAPShopItems.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/shared/QzUtil.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/purchase/IAPShopPanel.h"
#include "game/store/Texts.h"

using namespace engine;

REGISTER(IAPShopItemCoin)
REGISTER(IAPShopItemPackage)
REGISTER(IAPShopItemPass)

namespace {

void WriteOnTiles(const Object& group, const std::string& text) {
    for (const Ref<Object>& tile : group.Children()) QzUtil::ChangeText(tile->GetInChildren<Label>(true), text);
}

}  // namespace

const cfg::IAPShopItem& IAPShopPanelItemBase::Sell(PanelBase& shopPanel, const Ref<Label>& coinText,
                                                   const Ref<Image>& picture, const Ref<Label>& offText) {
    const cfg::IAPShopItem& config = IAPShopManager::instance()->ConfigDic()[configId];
    QzUtil::ChangeText(coinText, fmt::format("+{0}", config.CoinNum));
    QzUtil::SetSprite(picture, Assets::Get<Sprite>(config.IconPath));
    WriteOrHide(offText->GetObject().Parent(), offText, config.OffText);
    buyButtonText->text = config.ButtonText;
    buyButton->onClick.Clear();
    buyButton->onClick.Add(this, [productId = config.GoogleId, shop = dynamic_cast<IAPShopPanel*>(&shopPanel)] {
        IAPManager::instance()->BuyAndShow(productId, {shop, &IAPShopPanel::Refresh});
    });
    return config;
}

void IAPShopItemPackage::Init(PanelBase& shopPanel) {
    const cfg::IAPShopItem& config = Sell(shopPanel, coinText, iconImg, offText);
    itemNameText->SetKey(config.Tittle);
    WriteOnTiles(*boosterGroup, config.OpeningPropsCount < 1 ? fmt::format("{0}H", config.OpeningPropsTime)
                                                             : fmt::format("x{0}", config.OpeningPropsCount));
    QzUtil::ChangeText(energyText, fmt::format("{0}H", config.EnergyTime));
    if (config.ActivePropsCount > 0) WriteOnTiles(*propGroup, fmt::format("x{0}", config.ActivePropsCount));
}

void IAPShopItemPass::Init(PanelBase&) {
    buyButton->onClick.Add(this, [] { GameModule::UI->OpenPanel(UIType::BattlePassPurchasePopUp); });
}
