#pragma once
#include "engine/ui/Toggle.h"
#include "game/framework/ui/PanelBase.h"

/// The shop with three tabs: passes, offers for money, and free gifts.
class ShopPanel : public CommonPanelBase {
    FIELDS(ShopPanel, CommonPanelBase, passTab, offerTab, giftTab, passes, offers, gifts, ToggleValueChanged, Leave)
public:
    engine::Ref<engine::Toggle> passTab, offerTab, giftTab;
    engine::Ref<engine::Object> passes, offers, gifts;  // what they show

    void ToggleValueChanged();
    void Leave() { ClosePanel(); }

    void OnOpen(const PanelData&) override;
    void OnClose() override;
    void OnGoBack() override { Leave(); }
};
