#pragma once

#include "engine/ui/Label.h"

/// The text of a key in the player's language; the key itself where no table knows it.
inline std::string Translate(const std::string& key) {
    return engine::Label::Translator() ? engine::Label::Translator()(key) : key;
}

/// The same, with values in the places {0}, {1} and so on.
template <class T, class... More> std::string Translate(const std::string& key, const T& value, const More&... more) {
    return fmt::format(fmt::runtime(Translate(key)), value, more...);
}
