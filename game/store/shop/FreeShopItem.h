#pragma once
#include "game/framework/reddot/RedDotItem.h"
#include "game/store/shop/ShopItemViews.h"

/// The day's free coins or free box: for nothing, for a video, after a wait, or no more today.
class FreeShopItem : public AShopItemView {
    FIELDS(FreeShopItem, AShopItemView, coinText, freeButton, redDot)
    engine::Ref<engine::Label> coinText;
    engine::Ref<engine::Button> freeButton;  // the other one asks for the video
    engine::Ref<RedDotItem> redDot;

    /// Claim one, and show what it brought.
    static void ClaimCoins(int shownAmount);
    static void ClaimBox();

    void Init(ShopPanel& shopPanel) override;
    void Refresh() override;
    void Update() override;

protected:
    void OnBuy() override;

private:
    bool IsCoins() const;
    const char* DotPath() const;
    void OnFree();

    bool isCountingDown_ = false;
};
