#pragma once
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"
#include "game/persistence/tables/TableRows.h"
#include "game/store/legacy/CurrencyPurchaseDialogParts.h"

class IAPShopPanel;

/// A card of the in-app shop.
class IAPShopPanelItemBase : public PoppingElement {
    FIELDS(IAPShopPanelItemBase, PoppingElement, configId, buyButton, buyButtonText)
    int configId = 0;  // its row of TbIAPShop
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Label> buyButtonText;

    virtual void Init(PanelBase& shopPanel) = 0;

protected:
    /// Writes what all cards for money say, and lets the button buy the row.
    const cfg::IAPShopItem& Sell(PanelBase& shopPanel, const engine::Ref<engine::Label>& coinText,
                                 const engine::Ref<engine::Image>& picture, const engine::Ref<engine::Label>& offText);
};

class IAPShopItemCoin : public IAPShopPanelItemBase {
    FIELDS(IAPShopItemCoin, IAPShopPanelItemBase, coinText, coinIcon, offText)
    engine::Ref<engine::Label> coinText, offText;
    engine::Ref<engine::Image> coinIcon;

    void Init(PanelBase& shopPanel) override { Sell(shopPanel, coinText, coinIcon, offText); }
};

/// Coins, and a tile for each other thing.
class IAPShopItemPackage : public IAPShopPanelItemBase {
    FIELDS(IAPShopItemPackage, IAPShopPanelItemBase, itemNameText, offText, coinText, iconImg, energyText, boosterGroup,
           propGroup)
    engine::Ref<engine::Label> itemNameText, offText, coinText, energyText;
    engine::Ref<engine::Image> iconImg;
    engine::Ref<engine::Object> boosterGroup, propGroup;  // of what starts a level, and of what is used in one

    void Init(PanelBase& shopPanel) override;
};

/// Leads to the offer of the battle pass.
class IAPShopItemPass : public IAPShopPanelItemBase {
    FIELDS(IAPShopItemPass, IAPShopPanelItemBase)
    void Init(PanelBase& shopPanel) override;
};
