#pragma once
#include "game/framework/ui/PanelBase.h"

/// Asks for an update of the game, or insists on it.
class ForceUpdatePopup : public CommonPopupPanelBase {
    FIELDS(ForceUpdatePopup, CommonPopupPanelBase, UpdateVersion)

    struct InitParams {
        bool isHideCloseBtn = false;
        std::function<void()> closeCallback;
    };
    void Open(const PanelData& userData) override;
    void Close() override;
    void UpdateVersion();
    PanelData SampleData() override { return InitParams{}; }

private:
    InitParams initParams;
};
