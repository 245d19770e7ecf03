#include "game/framework/ui/settings/UISettingPanel.h"

#include "engine/core/Application.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(UISettingPanel)

Event<std::function<void(bool)>>& UISettingPanel::RestoreAsked() {
    static PerRun<Event<std::function<void(bool)>>> asked;
    return *asked;
}

void UISettingPanel::OnInit(const PanelData& userData) {
    ScalePopupPanelBase::OnInit(userData);
    settings->OnInit();
    if (OKBtn) OKBtn->onClick.Add(this, &UISettingPanel::OnClickCloseBtn);
}

void UISettingPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    settings->OnOpen();
}

void UISettingPanel::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}
