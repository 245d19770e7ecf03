#pragma once
#include "engine/ui/Button.h"
#include "game/shared/format/TimeLeftUI.h"
#include "game/store/shop/ShopRowContents.h"

class ShopPanel;

ENUM(ShopCardType, int, Pass, Discount, Normal, Small, Free)

/// A card of the shop with the tabs, for one row of `TbShop`.
class AShopItemView : public engine::Component {
    FIELDS(AShopItemView, engine::Component, configId, shopCardType, buyButton, buyButtonText, tittleGroup, tittleText)
    int configId = 0;
    ShopCardType shopCardType = ShopCardType::Pass;  // a note for designers
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Label> buyButtonText;
    engine::Ref<engine::Object> tittleGroup;  // may be missing
    engine::Ref<engine::Label> tittleText;

    virtual void Init(ShopPanel& shopPanel);
    virtual bool NeedShowItemView() const { return true; }
    virtual void Refresh() {}

protected:
    virtual void OnBuy() = 0;
    const cfg::ShopItem& config() const;
    engine::Ref<ShopPanel> Panel() const;
};

/// Base of the cards that cost money.
class PaidShopItemView : public AShopItemView {
    FIELDS(PaidShopItemView, AShopItemView)
    void Init(ShopPanel& shopPanel) override;
    bool NeedShowItemView() const override;

protected:
    void OnBuy() override;
};

/// Coins alone.
class SmallShopItemView : public PaidShopItemView {
    FIELDS(SmallShopItemView, PaidShopItemView, coinText)
    engine::Ref<engine::Label> coinText;

    void Refresh() override { QzUtil::ChangeText(coinText, config().CoinNum); }
};

/// A pack.
class NormalShopItemView : public PaidShopItemView {
    FIELDS(NormalShopItemView, PaidShopItemView, offGroup, offText, remainTimeGroup, remainTimeText, contents)
    engine::Ref<engine::Object> offGroup, remainTimeGroup;
    engine::Ref<engine::Label> offText;
    engine::Ref<TimeLeftUI> remainTimeText;
    engine::Ref<ShopRowContents> contents;

    void Refresh() override;
};

/// A pack that is sold once, or for some days.
class DiscountShopItemView : public NormalShopItemView {
    FIELDS(DiscountShopItemView, NormalShopItemView, onlyonceText)
    engine::Ref<engine::Object> onlyonceText;

    void Refresh() override;
};
