#pragma once
#include <string_view>

#include "engine/render/Texture.h"

namespace engine {

/// A PNG or JPEG picture from bytes that nobody vouches for. Empty when they are something else, are broken, or tell of
/// a side longer than `longestSide`; that is looked at before any memory is taken.
Bitmap DecodeBitmap(std::string_view bytes, int longestSide);

}  // namespace engine
