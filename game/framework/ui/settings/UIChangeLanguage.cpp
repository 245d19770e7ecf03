#include "game/framework/ui/settings/UIChangeLanguage.h"

#include "game/framework/core/GameModule.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(UILangBtn)
REGISTER(UIChangeLanguage)

void UILangBtn::Setup(LanguageType language, UIChangeLanguage* page) {
    languageType = language;
    langText->text = NameOf(language);
    btn->onClick.Add(this, &UILangBtn::OnClick);
    langChange = page;
    isSetup = true;
}

void UILangBtn::OnClick() {
    GameModule::Localization->ChangeLanguage(languageType);
    langChange->MarkChosen();
}

void UIChangeLanguage::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    for (const LanguageType language : MembersOf<LanguageType>())
        langBtnGroup.at(size_t(language))->Setup(language, this);
    for (const Ref<UILangBtn>& button : langBtnGroup) button->SetActive(button->isSetup);
}

void UIChangeLanguage::MarkChosen() const {
    for (const Ref<UILangBtn>& button : langBtnGroup)
        button->choose->SetActive(button->languageType == GameModule::Localization->LanguageType());
}

void UIChangeLanguage::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    MarkChosen();  // the account's copy may have brought another
}

void UIChangeLanguage::Close() {
    QzSoundSystem::Play(SFXType::TipClose);
    SetActive(false);
}
