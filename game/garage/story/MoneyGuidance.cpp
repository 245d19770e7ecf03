#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"
#include "game/shared/sound/QzSoundSystem.h"

/// Tells what stars are for: once after the first level, and whenever the player asks. The TipPage in it plays each
/// time it comes into view.
class MoneyGuidance : public PanelBase {
    FIELDS(MoneyGuidance, PanelBase, closeButton)

    engine::Ref<engine::Button> closeButton;

    void ShowTipPage() { SetActive(true); }
    void HideTipPage() { SetActive(false); }
    void CloseMoneyGuidance() { ClosePanel(); }

    void OnInit(const PanelData&) override { closeButton->onClick.Add(this, &MoneyGuidance::CloseMoneyGuidance); }
    void OnOpen(const PanelData&) override {
        QzSoundSystem::Play(SFXType::TipOpen);
        ShowTipPage();
    }
    void OnClose() override {
        QzSoundSystem::Play(SFXType::TipClose);
        HideTipPage();
    }
    void OnPause() override { HideTipPage(); }
    void OnResume() override { ShowTipPage(); }
    void OnGoBack() override { CloseMoneyGuidance(); }
};

REGISTER(MoneyGuidance)
