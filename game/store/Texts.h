#pragma once
#include "engine/ui/Label.h"

/// A text of the language table with its places filled: `Worded("Day {0}", 3)`.
template <class... A> std::string Worded(const std::string& key, const A&... values) {
    const auto& translate = engine::Label::Translator();
    return fmt::format(fmt::runtime(translate ? translate(key) : key), values...);
}
