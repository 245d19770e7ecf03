#pragma once
#include "game/framework/ui/PanelBase.h"
#include "game/framework/ui/settings/UISetting.h"

/// The window around the settings.
class UISettingPanel : public ScalePopupPanelBase {
    FIELDS(UISettingPanel, ScalePopupPanelBase, settings, OKBtn)

    engine::Ref<UISetting> settings;
    engine::Ref<engine::Button> OKBtn;  // closes it too; may be missing

    /// The player wants back what was bought before. The store's handler answers whether there was anything.
    static engine::Event<std::function<void(bool restored)>>& RestoreAsked();

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void Close() override;
};
