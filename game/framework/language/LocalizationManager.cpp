#include "game/framework/language/LocalizationManager.h"

#include "engine/ui/Label.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/persistence/tables/Tables.h"

using namespace engine;

REGISTER(LocalizationManager)

namespace {

const cfg::LanguageData* Find(std::string_view key) {
    return GameModule::DataTable ? GameModule::DataTable->Table().TbLanguage.GetOrDefault(key) : nullptr;
}

const cfg::LanguageUnit* In(LanguageType language, const cfg::LanguageData& texts) {
    const auto unit = texts.UnitDic.find(NameOf(language));
    return unit == texts.UnitDic.end() ? nullptr : &unit->second;
}

}  // namespace

void LocalizationManager::OnInit() {
    languageType = defaultLanguage;
    const Ref<LocalizationManager> self = this;
    Label::Translator() = [self](const std::string& key) { return self ? self->GetTextContent(key) : key; };
    Label::TranslateAll();  // the boot scene's own texts
}

void LocalizationManager::LocalizationInit() {
    if (const auto chosen = EnumFromName<LanguageType>(QzPlayerSettings::instance()->model.language)) {
        languageType = *chosen;
        Label::TranslateAll();
    } else {
        languageType = defaultLanguage;
        Save();
    }
}

void LocalizationManager::ChangeLanguage(LanguageType type) {
    if (type == languageType) return;
    languageType = type;
    Label::TranslateAll();
    LanguageChanged();
    Save();
}

void LocalizationManager::Save() const {
    QzPlayerSettings& profile = *QzPlayerSettings::instance();
    profile.model.language = NameOf(languageType);
    profile.Save();
}

std::string LocalizationManager::GetTextContent(std::string_view key) const {
    const cfg::LanguageData* texts = Find(key);
    if (!texts) return std::string(key);
    const cfg::LanguageUnit* unit = In(languageType, *texts);
    return unit ? unit->Content : "";
}

std::string LocalizationManager::GetImagePath(std::string_view key) const {
    const cfg::LanguageData* texts = Find(key);
    const cfg::LanguageUnit* unit = texts ? In(languageType, *texts) : nullptr;
    return unit ? unit->ImagePath : "";
}
