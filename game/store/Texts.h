#pragma once
#include "engine/ui/Label.h"
#include "game/framework/language/Translate.h"

/// A text of the language table with its places filled: `Worded("Day {0}", 3)`.
template <class... A> std::string Worded(const std::string& key, const A&... values) {
    return fmt::format(fmt::runtime(Translate(key)), values...);
}

/// What a label stands on goes with its text.
inline void WriteOrHide(const engine::Ref<engine::Object>& group, const engine::Ref<engine::Label>& label,
                        const std::string& key) {
    if (group) group->SetActive(!key.empty());
    if (label) label->SetKey(key);
}
