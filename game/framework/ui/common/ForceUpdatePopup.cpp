#include "game/framework/ui/common/ForceUpdatePopup.h"

#include "game/framework/ui/Links.h"

REGISTER(ForceUpdatePopup)

void ForceUpdatePopup::Open(const PanelData& userData) {
    initParams = userData.Get<InitParams>();
    if (closeBtn) closeBtn->SetActive(!initParams.isHideCloseBtn);
}

void ForceUpdatePopup::Close() {
    SetActive(false);
    if (initParams.closeCallback) initParams.closeCallback();
}

void ForceUpdatePopup::UpdateVersion() { Links::OpenStorePage(); }
