#include <SDL_image.h>

#include "engine/core/Log.h"
#include "engine/render/Texture.h"

namespace engine {

void Bitmap::MultiplyAlpha() {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const unsigned alpha = pixels[i + 3];
        if (alpha == 255) continue;
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 127) / 255);
    }
}

Bitmap Bitmap::Load(const std::filesystem::path& file) {
    SDL_Surface* surface = IMG_Load(file.c_str());
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        SDL_Surface* read = std::exchange(surface, SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0));
        SDL_FreeSurface(read);
    }
    if (!surface) {
        Log::Error("{}: cannot read the picture: {}", file.string(), SDL_GetError());
        return {};
    }
    Bitmap image;
    image.width = surface->w;
    image.height = surface->h;
    const auto* from = static_cast<const uint8_t*>(surface->pixels);
    const size_t line = size_t(image.width) * 4;
    image.pixels.reserve(line * size_t(image.height));
    for (int y = 0; y < image.height; ++y, from += surface->pitch)
        image.pixels.insert(image.pixels.end(), from, from + line);
    SDL_FreeSurface(surface);
    return image;
}

bool Bitmap::SavePng(const std::filesystem::path& file) const {
    SDL_Surface* surface = Empty() || channels != 4
                               ? nullptr
                               : SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint8_t*>(pixels.data()), width, height,
                                                                    32, width * 4, SDL_PIXELFORMAT_RGBA32);
    const bool saved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
    if (!saved) Log::Error("{}: cannot write the picture", file.string());
    SDL_FreeSurface(surface);
    return saved;
}

}  // namespace engine
