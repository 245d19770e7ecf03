/*
 * Picks the interface language and looks up texts, font sizes, pictures and fonts in it. OnInit
 * settles on a language before the profile is in use, and LocalizationInit corrects it once the
 * save is loaded. Later changes pass through Show, which tells labels and listeners, and the
 * lookups pass through Find and In, which cover missing rows.
 */
#include "game/framework/language/LocalizationManager.h"

#include "engine/render/FontAsset.h"
#include "engine/ui/Label.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/procedure/LaunchProcedures.h"
#include "game/framework/resource/LoadAsset.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/tables/Tables.h"

using namespace engine;

REGISTER(LocalizationManager)

namespace {
const cfg::LanguageData* Find(std::string_view key) {
    return GameModule::DataTable ? GameModule::DataTable->Table().TbLanguage.GetOrDefault(key) : nullptr;
}

// An unknown key or a language without a unit gets the shared empty unit, which is static because
// a reference to it is returned.
const cfg::LanguageUnit& In(LanguageType language, const cfg::LanguageData* texts) {
    static const cfg::LanguageUnit none{.FontSize = 30};
    if (!texts) return none;
    const auto unit = texts->UnitDic.find(NameOf(language));
    return unit == texts->UnitDic.end() ? none : unit->second;
}
}  // namespace

void LocalizationManager::OnInit() {
    // The launch has things to say too, before the profile is taken into use.
    const auto stored = QzPlayerSettings::Stored();
    languageType = EnumFromName<::LanguageType>(stored ? stored->language : "").value_or(defaultLanguage);
    const Ref<LocalizationManager> self = this;
    // The translator may outlive this module; the reference is then null and keys are shown as
    // they are.
    Label::Translator() = [self](const std::string& key) { return self ? self->GetTextContent(key) : key; };
    Label::TranslateAll();  // the boot scene's own texts
    ProcedureLogin::SaveLoaded().Add(LoginStep::Localization, this, &LocalizationManager::LocalizationInit);
}

void LocalizationManager::LocalizationInit() {
    const auto chosen = EnumFromName<::LanguageType>(QzPlayerSettings::instance()->model.language);
    Show(chosen.value_or(languageType));
    if (!chosen) Save();
}

void LocalizationManager::ChangeLanguage(::LanguageType type) {
    if (type == languageType) return;
    Show(type);
    Save();
}

void LocalizationManager::Show(::LanguageType type) {
    // The new language is in place before anyone is told, since listeners read it back through the
    // lookups.
    if (std::exchange(languageType, type) == type) return;
    Label::TranslateAll();
    onTextUpdate();
    onImageUpdate();
}

void LocalizationManager::Save() const {
    QzPlayerSettings& profile = *QzPlayerSettings::instance();
    profile.model.language = NameOf(languageType);
    profile.Save();
}

std::string LocalizationManager::GetTextContent(std::string_view key) const {
    const cfg::LanguageData* texts = Find(key);
    if (!texts) return std::string(key);
    const std::string& content = In(languageType, texts).Content;
    // If Polish has no unit or no text in it, the English text is given, which may itself be
    // empty; the key comes back only for an unknown row.
    return content.empty() ? In(LanguageType::English, texts).Content : content;
}

// The size follows the player's language even where the text falls back to English: without a
// Polish unit it is 30.
float LocalizationManager::GetFontSize(std::string_view key) const { return In(languageType, Find(key)).FontSize; }

Ref<Sprite> LocalizationManager::GetSprite(std::string_view key) const {
    return LoadAsset<Sprite>(In(languageType, Find(key)).ImagePath);
}

Ref<FontAsset> LocalizationManager::GetFont(std::string_view key) const {
    return LoadAsset<FontAsset>(In(languageType, Find(key)).FontPath);
}
