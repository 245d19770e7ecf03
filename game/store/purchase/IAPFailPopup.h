#pragma once
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"

/// Says why a purchase brought nothing. It is opened with the key of the reason.
class UIIAPFailPopup : public CommonPopupPanelBase {
    FIELDS(UIIAPFailPopup, CommonPopupPanelBase, reason)
    engine::Ref<engine::Label> reason;

    void Open(const PanelData& userData) override { reason->SetKey(userData.Get<std::string>("StoreUnavailable")); }
    PanelData SampleData() override { return std::string("PurchaseCanceled"); }
};
