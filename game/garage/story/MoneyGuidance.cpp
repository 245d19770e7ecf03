#include "game/framework/ui/PanelBase.h"
#include "game/shared/sound/QzSoundSystem.h"

/// Tells what stars are for: once after the first level, and whenever the player asks.
class MoneyGuidance : public ScalePopupPanelBase {
    FIELDS(MoneyGuidance, ScalePopupPanelBase)

    void Open(const PanelData&) override { QzSoundSystem::Play(SFXType::TipOpen); }
    void OnClose() override {
        QzSoundSystem::Play(SFXType::TipClose);
        ScalePopupPanelBase::OnClose();
    }
};

REGISTER(MoneyGuidance)
