#pragma once
#include "engine/ui/Toggle.h"
#include "game/framework/ui/PanelBase.h"

/// A button for each language; the chosen one is marked.
class UIChangeLanguage : public CommonPopupPanelBase {
    FIELDS(UIChangeLanguage, CommonPopupPanelBase, langBtnGroup, Choose)

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void Close() override;
    void Choose();

    std::vector<engine::Ref<engine::Toggle>> langBtnGroup;  // in the order of the languages
};
