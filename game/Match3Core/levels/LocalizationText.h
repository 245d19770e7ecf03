#pragma once

#include "engine/ui/Label.h"

namespace Match3Core {

/// A label that shows a text of the level screens' tables and follows their language.
class LocalizationText : public engine::Label {
    FIELDS(LocalizationText, engine::Label, KeyString, EnglishFont, ChineseFont, KoreanFont, JapaneseFont, RussianFont,
           IsOpenLocalize)

public:
    std::string KeyString;
    /// Names of the font library. Without one the game's font serves, and those that stand in for letters it lacks.
    std::string EnglishFont, ChineseFont, KoreanFont, JapaneseFont, RussianFont;
    bool IsOpenLocalize = true;  // else it is a plain label

    void SetKeyString(std::string value);
    void OnLocalize();
    void ChangeFont();

    void Awake() override;

private:
    std::string ownStyle_;  // before a font was laid over it
};

}  // namespace Match3Core
