#pragma once
#include "game/framework/reddot/RedDotItem.h"
#include "game/garage/MainEntryButtons.h"
#include "game/store/shop/ShopManager.h"

struct RedDotNode;
struct ShowShopEntryEventArgs;

/// Opens the wheel of the day.
class ShopEntryButton : public MainEntryBtnBase {
    FIELDS(ShopEntryButton, MainEntryBtnBase, redDot)
    engine::Ref<RedDotItem> redDot;

    void Refresh() override {}
    void OnClick() override;

    // --- the game itself calls none of these ---
    // The ShopManager starts by itself, at the login.
    /// Starts the shop, and from then on looks after the dots of its free gifts.
    void ShowButton(ShowShopEntryEventArgs&);
    void FreeTimerCountDown();
    void OnRedDotChange(const RedDotNode& node);

private:
    engine::Ref<engine::RunningRoutine> checking_;
};

/// Takes a free gift of the shop without a visit there. It is seen only while one is ready.
class FreeGiftEntryButton : public MainEntryBtnBase {
    FIELDS(FreeGiftEntryButton, MainEntryBtnBase, adsImage)
    engine::Ref<engine::Object> adsImage;  // says that it takes a video

    void FreeTimerCountDown();

    void Refresh() override;
    void OnClick() override;
    void Awake() override;

protected:
    virtual ShopManager::CardState State() const = 0;
    virtual bool CheckRedDot() const = 0;
    virtual void Claim() = 0;
};

class FreeCoinEntryButton : public FreeGiftEntryButton {
    FIELDS(FreeCoinEntryButton, FreeGiftEntryButton)
    void GetFreeCoinReward(int num);

protected:
    ShopManager::CardState State() const override;
    bool CheckRedDot() const override;
    void Claim() override;
};

class FreeBoxEntryButton : public FreeGiftEntryButton {
    FIELDS(FreeBoxEntryButton, FreeGiftEntryButton)
protected:
    ShopManager::CardState State() const override;
    bool CheckRedDot() const override;
    void Claim() override;
};
