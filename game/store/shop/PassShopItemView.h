#pragma once
#include "game/framework/reddot/RedDotItem.h"
#include "game/store/shop/ShopItemViews.h"

/// Offers the battle pass or a card, and leads to it once it runs.
class PassShopItemView : public AShopItemView {
    FIELDS(PassShopItemView, AShopItemView, remainTimeGroup, remainTimeText, redDot)
    engine::Ref<engine::Object> remainTimeGroup;
    engine::Ref<TimeLeftUI> remainTimeText;
    engine::Ref<RedDotItem> redDot;

    void Init(ShopPanel& shopPanel) override;
    bool NeedShowItemView() const override;
    void Refresh() override;

protected:
    void OnBuy() override;

private:
    bool IsPurchased() const;
    const char* DotPath() const;
};
