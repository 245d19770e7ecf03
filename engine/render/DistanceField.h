#pragma once
#include "engine/render/Texture.h"

namespace engine {

/// Turns a letter's smooth-edged picture into the distances to its edge, `spread` pixels wider on every side:
/// 128 is on the edge, 255 is `spread` inside, 0 is `spread` outside. One byte a pixel.
Bitmap DistanceField(const uint8_t* coverage, int width, int height, int pitch, int spread);

}  // namespace engine
