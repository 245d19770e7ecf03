#pragma once
#include "game/framework/ui/UIType.h"
#include "game/garage/MainEntryButtons.h"
#include "game/store/shop/FreeGiftView.h"

/// Opens a panel: the wheel of the day, if nothing else is said.
class ShopEntryButton : public MainEntryBtnBase {
    FIELDS(ShopEntryButton, MainEntryBtnBase, panel)
public:
    UIType panel = UIType::WheelRewardPanel;

    void Refresh() override;
    void OnClick() override;
};

/// Takes a free gift of the shop without a visit there. It is seen only while one is ready.
class FreeGiftEntryButton : public MainEntryBtnBase {
    FIELDS(FreeGiftEntryButton, MainEntryBtnBase, gift, adsImage)
public:
    FreeGiftKind gift = FreeGiftKind::Coins;
    engine::Ref<engine::Object> adsImage;  // says that it takes a video

    void Refresh() override;
    void OnClick() override;
    void Awake() override;
};
