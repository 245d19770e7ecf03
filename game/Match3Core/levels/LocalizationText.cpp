/*
 * Keeps a label's text and font in step with the current language. Awake subscribes to the
 * language change and runs OnLocalize once itself; that picks the font first and then looks up the
 * text, and SetKeyString runs it again for a new key.
 */
#include "game/Match3Core/levels/LocalizationText.h"

#include "engine/core/Application.h"
#include "game/Match3Core/levels/LanguageConfig.h"

namespace Match3Core {

REGISTER(LocalizationText)

using engine::Single;

void LocalizationText::Awake() {
    if (IsOpenLocalize) Single<LanguageConfig>()->OnLocalize.Add(this, &LocalizationText::OnLocalize);
    // Text and style are set before the base class wakes. An empty key leaves the label's text as
    // it was.
    OnLocalize();
    Label::Awake();
}

void LocalizationText::SetKeyString(std::string value) {
    KeyString = std::move(value);
    OnLocalize();
}

void LocalizationText::OnLocalize() {
    if (!IsOpenLocalize) return;
    ChangeFont();
    if (!KeyString.empty()) text = Single<LanguageConfig>()->GetString(KeyString);
}

void LocalizationText::ChangeFont() {
    LanguageConfig& config = *Single<LanguageConfig>();
    Language language = config.GetCurrentLanguage();
    std::string* chosen = &EnglishFont;
    switch (language) {
        case Language::Chinese: chosen = &ChineseFont; break;
        case Language::Korean: chosen = &KoreanFont; break;
        case Language::Japanese: chosen = &JapaneseFont; break;
        case Language::Russian: chosen = &RussianFont; break;
        default: language = Language::English;
    }
    if (const auto known = config.FontCollect.find(language); chosen->empty() && known != config.FontCollect.end())
        *chosen = known->second;

    // A label's font is its style's: each font gets a style of its own.
    if (ownStyle_.empty()) ownStyle_ = style;
    // Built from the label's first style, so that changes of language do not pile up: Title/A
    // becomes Title/B, not Title/A/B. Labels with the same style and font share the entry.
    style = chosen->empty() ? ownStyle_ : ownStyle_ + "/" + *chosen;
    if (const auto all = engine::Assets::Get<engine::TextStyles>("TextStyles"); all && !chosen->empty())
        all->styles.try_emplace(style, engine::TextStyles::Find(ownStyle_)).first->second.font = *chosen;
}

}  // namespace Match3Core
