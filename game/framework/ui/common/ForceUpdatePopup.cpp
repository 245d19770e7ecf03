#include "game/framework/ui/common/ForceUpdatePopup.h"

#include "engine/core/Application.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/framework/ui/Links.h"

using namespace engine;

REGISTER(ForceUpdatePopup)

void ForceUpdatePopup::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    continueBtn->onClick.Add(this, &ForceUpdatePopup::UpdateVersion);
}

void ForceUpdatePopup::Open(const PanelData& userData) {
    initParams = userData.Get<InitParams>();
    if (closeBtn && userData) closeBtn->SetActive(!initParams.isHideCloseBtn);
}

void ForceUpdatePopup::Close() {
    SetActive(false);
    if (initParams.closeCallback) initParams.closeCallback();
}

void ForceUpdatePopup::UpdateVersion() { Links::OpenInStore(); }

void ForceUpdatePopup::JumpAndroidMarketShop(std::string_view appPackage, std::string_view marketPackage) {
    // An intent to view "market://details?id=…", written as a link: so the device needs no operation of its own for it.
    Application::Current().services->device->OpenLink(
        fmt::format("intent://details?id={}#Intent;scheme=market;action=android.intent.action.VIEW;package={};end",
                    appPackage, marketPackage));
}
