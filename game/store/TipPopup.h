#pragma once
#include "game/framework/ui/PanelBase.h"
#include "game/shared/sound/QzSoundSystem.h"

/// A popup that is heard when it comes, and once when it has gone, however it was closed.
class TipPopup : public CommonPopupPanelBase {
    FIELDS(TipPopup, CommonPopupPanelBase)
    void Open(const PanelData&) override { QzSoundSystem::Play(SFXType::TipOpen); }
    void OnClickCloseBtn() override { ClosePanel(); }
    void Close() override {
        QzSoundSystem::Play(SFXType::TipClose);
        CommonPopupPanelBase::Close();
    }
};
