#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/ui/PanelBase.h"

class UIChangeLanguage;

/// Chooses one language.
class UILangBtn : public engine::Component {
    FIELDS(UILangBtn, engine::Component, langText, choose, btn)

    engine::Ref<engine::Label> langText;
    engine::Ref<engine::Object> choose;  // marks the one that is chosen
    engine::Ref<engine::Button> btn;
    LanguageType languageType = LanguageType::English;
    bool isSetup = false;

    void Setup(LanguageType language, UIChangeLanguage* page);

private:
    void OnClick();
    UIChangeLanguage* langChange = nullptr;  // on an object above this one
};

/// A button for each language; the chosen one is marked.
class UIChangeLanguage : public CommonPopupPanelBase {
    FIELDS(UIChangeLanguage, CommonPopupPanelBase, langBtnGroup)

    std::vector<engine::Ref<UILangBtn>> langBtnGroup;  // in the order of the languages; those left over are hidden

    void MarkChosen() const;

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void Close() override;
};
