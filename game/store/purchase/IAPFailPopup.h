#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"

/// Says why a purchase brought nothing, or nothing yet. It is opened with the key of the reason.
class UIIAPFailPopup : public CommonPopupPanelBase {
    FIELDS(UIIAPFailPopup, CommonPopupPanelBase, reason, ContinueButton)
    engine::Ref<engine::Label> reason;
    engine::Ref<engine::Button> ContinueButton;

    void Open(const PanelData& userData) override;
    PanelData SampleData() override { return std::string("PurchaseCanceled"); }
};
