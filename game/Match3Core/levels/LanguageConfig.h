#pragma once
#include <array>
#include <map>
#include <string>

#include "engine/core/Enum.h"
#include "engine/core/Event.h"

namespace Match3Core {

/// The languages of the level screens, numbered as the player's record keeps them.
ENUM(Language, int, Chinese = 6, English = 10, French = 14, German = 15, Italian = 21, Japanese = 22, Korean = 23,
     Portuguese = 28, Russian = 30, Spanish = 34)

/// The texts of the level screens: `Single<LanguageConfig>()`. Labels with their keys translate themselves.
class LanguageConfig {
public:
    /// Reads the tables. The language is the saved one if there is any, else the device's, else English.
    void Load(int savedLanguage = 0);

    /// The text of a key in the current language, or the key itself.
    const std::string& GetString(const std::string& key) const;
    bool IsContainKey(const std::string& key) const;

    Language GetCurrentLanguage() const { return language_; }
    void ChangeLangage(Language language);
    engine::Event<Language> changed;  // whoever keeps the player's record saves it

private:
    void ServeLabels();

    std::map<Language, std::map<std::string, std::string>> LanguageTable;
    Language language_ = Language::English;
    bool serves_ = false;
};

}  // namespace Match3Core
