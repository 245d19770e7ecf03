#pragma once

#include "engine/core/Assets.h"

namespace engine {

/// A font file below data/. Once it is loaded, text styles can name it by its path.
struct FontAsset : Asset {
    int font = 0;  ///< its number in the font library
    static Ref<FontAsset> Load(std::string_view path);
};

}  // namespace engine
