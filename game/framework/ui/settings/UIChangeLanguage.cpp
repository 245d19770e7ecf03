#include "game/framework/ui/settings/UIChangeLanguage.h"

#include "engine/ui/Label.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(UIChangeLanguage)

void UIChangeLanguage::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    const auto languages = MembersOf<LanguageType>();
    for (size_t i = 0; i < langBtnGroup.size(); ++i) {
        langBtnGroup[i]->SetActive(i < languages.size());
        langBtnGroup[i]->sound = NameOf(SFXType::ButtonDown);
        if (i >= languages.size()) continue;
        if (const auto name = langBtnGroup[i]->GetInChildren<Label>(true)) name->text = NameOf(languages[i]);
    }
}

void UIChangeLanguage::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    const size_t current = size_t(GameModule::Localization->LanguageType());
    if (current < langBtnGroup.size()) langBtnGroup[current]->Set(true, false);
}

void UIChangeLanguage::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}

void UIChangeLanguage::Choose() {
    for (size_t i = 0; i < langBtnGroup.size(); ++i)
        if (langBtnGroup[i]->isOn) GameModule::Localization->ChangeLanguage(LanguageType(i));
}
