#include "game/Match3Core/levels/LanguageConfig.h"

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "engine/ui/Label.h"

namespace Match3Core {

namespace {
/// A column of the tables and the device's name for its language.
struct Column {
    Language language;
    const char* name;
    const char* device;
};
constexpr Column columns[] = {
    {Language::English, "EN", "en"},  {Language::Chinese, "CN", "zh"}, {Language::Spanish, "ES", "es"},
    {Language::German, "DE", "de"},   {Language::French, "FR", "fr"},  {Language::Portuguese, "PT", "pt"},
    {Language::Korean, "KR", "ko"},   {Language::Russian, "RU", "ru"}, {Language::Italian, "IT", "it"},
    {Language::Japanese, "JP", "ja"},
};

Language LanguageFor(int saved, const std::string& device) {
    for (const Column& column : columns)
        if (int(column.language) == saved) return column.language;
    for (const Column& column : columns)
        if (device == column.device) return column.language;
    return Language::English;
}
}  // namespace

/// Labels with a key of these tables are in this language; the others ask whoever translated before.
void LanguageConfig::ServeLabels() {
    if (std::exchange(serves_, true)) return;
    auto& translator = engine::Label::Translator();
    translator = [others = translator](const std::string& key) {
        const LanguageConfig& texts = *engine::Single<LanguageConfig>();
        return texts.IsContainKey(key) || !others ? texts.GetString(key) : others(key);
    };
}

void LanguageConfig::Load(int savedLanguage) {
    LanguageTable.clear();
    for (const char* file : {"language/LanguageConfig.json", "language/Plot.json"}) {
        const auto text = engine::Assets::ReadFile(file);
        if (!text) continue;
        std::string error;
        const engine::Data table = engine::Data::Parse(*text, &error);
        if (!error.empty()) engine::Log::Error("{}: {}", file, error);
        for (const engine::Data& row : table["data"].AsList())
            for (const Column& column : columns)
                if (const std::string& content = row[column.name].AsText(); !content.empty())
                    LanguageTable[column.language].emplace(row["Key"].AsText(), content);
    }
    language_ = LanguageFor(savedLanguage, engine::Application::Current().services->device->Language());
    ServeLabels();
    engine::Label::TranslateAll();
}

const std::string& LanguageConfig::GetString(const std::string& key) const {
    const auto table = LanguageTable.find(language_);
    if (table == LanguageTable.end()) return key;
    const auto found = table->second.find(key);
    return found == table->second.end() ? key : found->second;
}

bool LanguageConfig::IsContainKey(const std::string& key) const {
    const auto table = LanguageTable.find(language_);
    return table != LanguageTable.end() && table->second.contains(key);
}

void LanguageConfig::ChangeLangage(Language language) {
    language_ = language;
    engine::Label::TranslateAll();
    changed(language);
}

}  // namespace Match3Core
