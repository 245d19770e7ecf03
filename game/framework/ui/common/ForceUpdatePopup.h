#pragma once
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"

/// Asks for an update of the game, or insists on it.
class ForceUpdatePopup : public CommonPopupPanelBase {
    FIELDS(ForceUpdatePopup, CommonPopupPanelBase, continueBtn)

    struct InitParams {
        bool isHideCloseBtn = false;
        std::function<void()> closeCallback;
    };
    engine::Ref<engine::Button> continueBtn;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void Close() override;
    void UpdateVersion();
    PanelData SampleData() override { return InitParams{}; }

    // --- the game itself calls none of these ---
    /// Opens the page of an app in one store and no other, for devices that have several.
    static void JumpAndroidMarketShop(std::string_view appPackage, std::string_view marketPackage);

private:
    InitParams initParams;
};
