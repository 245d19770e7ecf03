#include "game/Match3Core/levels/LanguageConfig.h"

#include "engine/core/Assets.h"
#include "engine/services/Device.h"
#include "engine/services/Services.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/ui/record/UserDataManager.h"

namespace Match3Core {

namespace {
using Row = LanguageConfigData;

/// A column of the tables and the device's name for its language.
struct Column {
    Language language;
    std::string Row::* text;
    const char* device;
};
constexpr Column columns[] = {
    {Language::Chinese, &Row::CN, "zh"},  {Language::English, &Row::EN, "en"}, {Language::French, &Row::FR, "fr"},
    {Language::Spanish, &Row::ES, "es"},  {Language::German, &Row::DE, "de"},  {Language::Portuguese, &Row::PT, "pt"},
    {Language::Korean, &Row::KR, "ko"},   {Language::Russian, &Row::RU, "ru"}, {Language::Italian, &Row::IT, "it"},
    {Language::Japanese, &Row::JP, "ja"}, {Language::Polish, &Row::PL, "pl"},  {Language::Turkish, &Row::TR, "tr"},
};

std::vector<Row> ReadTable(const char* file) {
    LanguageConfigDataList table;
    std::string error;
    if (const auto text = engine::Assets::ReadFile(file))
        engine::ReadRecord(table, engine::Data::Parse(*text, &error), file);
    if (!error.empty()) engine::Log::Error("{}: {}", file, error);
    return std::move(table.data);
}
}  // namespace

Language LanguageConfig::DeviceLanguage() {
    const std::string device = engine::Application::Current().services->device->Language();
    for (const Column& column : columns)
        if (device == column.device) return column.language;
    return Language::English;
}

void LanguageConfig::Load() {
    FontCollect = {{Language::English, ""}};  // the game's own font
    languageStr = Language::English;
    DebugUtils::Log(DebugType::Other, "Processing Language Infos...{0}   operation language : {1}",
                    engine::NameOf(languageStr), engine::NameOf(DeviceLanguage()));
    DebugUtils::Log(DebugType::Other, engine::NameOf(languageStr));

    languageConfig = ReadTable("language/LanguageConfig.json");
    plotLanguageConfig = ReadTable("language/Plot.json");
    LanguageTable.clear();
    for (const auto* table : {&languageConfig, &plotLanguageConfig})
        for (const Row& row : *table)
            for (const Column& column : columns)
                if (const std::string& text = row.*column.text; !text.empty())
                    LanguageTable[column.language].emplace(row.Key, text);

    // The record is not read for this: the player's save comes later than the tables.
    if (UserDataManager::Instance()->IsLoaded()) UserDataManager::Instance()->GetService().language = int(languageStr);
}

const std::string& LanguageConfig::GetString(const std::string& key) const {
    return IsContainKey(key) ? LanguageTable.at(languageStr).at(key) : key;
}

bool LanguageConfig::IsContainKey(const std::string& key) const {
    const auto table = LanguageTable.find(languageStr);
    return table != LanguageTable.end() && table->second.contains(key);
}

void LanguageConfig::ChangeLangage(Language type) {
    languageStr = type;
    UserDataManager::Instance()->GetService().language = int(type);
    UserDataManager::Instance()->Save();
    OnLocalize();
    DebugUtils::Log(DebugType::Other, "change : {0}", engine::NameOf(type));
}

}  // namespace Match3Core
