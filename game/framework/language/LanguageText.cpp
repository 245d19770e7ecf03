/*
 * Writes the translation of a key into the label beside it, once at the start and again when the
 * language changes.
 */
#include "game/framework/language/LanguageText.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/language/LocalizationManager.h"
#include "game/framework/language/Translate.h"

using namespace engine;

REGISTER(LanguageText)

void LanguageText::Begin() {
    if (GameModule::Localization) GameModule::Localization->AddTextUpdateListener({this, &LanguageText::SetText});
    SetText();
}

void LanguageText::SetText() {
    if (Key.empty()) return;
    Get<Label>()->text = Translate(Key);
    SetSize();
}

void LanguageText::SetSize() {
    if (GameModule::Localization) Get<Label>()->fontSize = GameModule::Localization->GetFontSize(Key);
}

// Leaves the label alone for now, but the key stays: the next language change writes its text
// there.
std::string LanguageText::GetText(const std::string& key) { return Translate(Key = key); }
