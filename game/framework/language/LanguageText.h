#pragma once

#include "engine/ui/Label.h"

/// Beside a label: shows the text of its key in the player's language, at the size that the table gives it there.
class LanguageText : public engine::Component {
    FIELDS(LanguageText, engine::Component, Key)

    std::string Key;  // empty: the label is left alone

    void SetText();
    void SetSize();
    /// Takes that key and answers its text, which the caller shows in its own way.
    std::string GetText(const std::string& key);

    void Begin() override;
};
