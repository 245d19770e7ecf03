#include "game/store/purchase/IAPFailPopup.h"

REGISTER(UIIAPFailPopup)

void UIIAPFailPopup::Open(const PanelData& userData) {
    reason->SetKey(userData.Get<std::string>("StoreUnavailable"));
    ContinueButton->onClick.Clear();
    ContinueButton->onClick.Add(this, &UIIAPFailPopup::ClosePanel);
}
