#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"

namespace Match3Core {

/// The languages of the level screens, numbered as the player's record keeps them.
ENUM(Language, int, Chinese = 6, English = 10, French = 14, German = 15, Italian = 21, Japanese = 22, Korean = 23,
     Polish = 27, Portuguese = 28, Russian = 30, Spanish = 34, Turkish = 37)

/// A row of a language table.
struct LanguageConfigData {
    FIELDS(LanguageConfigData, engine::Record, Key, CN, EN, ES, DE, FR, PT, KR, RU, IT, JP, PL, TR)
    std::string Key, CN, EN, ES, DE, FR, PT, KR, RU, IT, JP, PL, TR;
};

struct LanguageConfigDataList {
    FIELDS(LanguageConfigDataList, engine::Record, data)
    std::vector<LanguageConfigData> data;
};

/// The texts of the level screens, which a LocalizationText shows: `Single<LanguageConfig>()`.
class LanguageConfig {
public:
    /// Reads the tables. The language is English from here on, until it is changed.
    void Load();

    /// The text of a key in the current language, or the key itself.
    const std::string& GetString(const std::string& key) const;
    bool IsContainKey(const std::string& key) const;

    Language GetCurrentLanguage() const { return languageStr; }
    void ChangeLangage(Language type);
    /// English for one that has no column.
    static Language DeviceLanguage();

    std::vector<LanguageConfigData> languageConfig, plotLanguageConfig;  // the main table and the story's
    std::map<Language, std::string> FontCollect;                         // names of the font library
    engine::Event<> OnLocalize;

    // --- the game itself calls none of these ---
    void SetCurrentLanguage(Language language) { languageStr = language; }  // saves and refreshes nothing

private:
    std::map<Language, std::map<std::string, std::string>> LanguageTable;
    Language languageStr = DeviceLanguage();
};

}  // namespace Match3Core
