/*
 * Moves pictures between files or encoded bytes and a Bitmap's own pixel bytes. Both ways in, from
 * a file and from memory, end in TakePixels, which brings an SDL surface to four bytes a pixel,
 * copies it row by row and frees it. DecodeBitmap first reads the size out of the head of the
 * bytes, so that the decoder only starts on a side within the limit. A failure gives an empty
 * Bitmap or false; the file functions also log it.
 */
#include <SDL_image.h>

#include "engine/core/Log.h"
#include "engine/render/DecodeBitmap.h"

namespace engine {

void Bitmap::MultiplyAlpha() {
    for (size_t i = 0; i + 3 < pixels.size(); i += 4) {
        const unsigned alpha = pixels[i + 3];
        if (alpha == 255) continue;
        // Adding 127 rounds to the nearest value: 200 at alpha 128 gives (25600 + 127) / 255 =
        // 100. Running this twice on one picture would darken it twice.
        for (size_t c = i; c < i + 3; ++c) pixels[c] = uint8_t((pixels[c] * alpha + 127) / 255);
    }
}

namespace {

/// Frees the surface. Empty for none.
Bitmap TakePixels(SDL_Surface* surface) {
    if (surface && surface->format->format != SDL_PIXELFORMAT_RGBA32) {
        // The argument is converted before the exchange takes place, so `read` is the old surface
        // and is freed even when the conversion fails and leaves null.
        SDL_Surface* read = std::exchange(surface, SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0));
        SDL_FreeSurface(read);
    }
    if (!surface) return {};
    Bitmap image;
    image.width = surface->w;
    image.height = surface->h;
    const auto* from = static_cast<const uint8_t*>(surface->pixels);
    const size_t line = size_t(image.width) * 4;
    image.pixels.reserve(line * size_t(image.height));
    // Rows step by `pitch`, which may be more than the `line` bytes of pixels when SDL pads them.
    for (int y = 0; y < image.height; ++y, from += surface->pitch)
        image.pixels.insert(image.pixels.end(), from, from + line);
    SDL_FreeSurface(surface);
    return image;
}

/// The highest byte comes first.
uint32_t NumberAt(std::string_view bytes, size_t at, size_t length) {
    uint32_t number = 0;
    // Past the end the stretch is empty and the number 0, so callers may ask for any place without
    // a check.
    for (const char byte : bytes.substr(std::min(at, bytes.size()), length)) number = number << 8 | uint8_t(byte);
    return number;
}

/// As the head of a JPEG picture tells it; 0 when it does not.
uint32_t LongestSideOfJpeg(std::string_view bytes) {
    // Starts after the two opening bytes. A segment's length counts its own two bytes but not the
    // two of the marker: a length of 16 moves on by 18. Even a length of 0 moves on by 2, so the
    // loop ends.
    for (size_t at = 2; NumberAt(bytes, at, 1) == 0xff; at += 2 + NumberAt(bytes, at + 2, 2)) {
        const uint32_t kind = NumberAt(bytes, at + 1, 1);
        // Marker, length and one byte of sample depth take five bytes; then come height and width,
        // two bytes each.
        if (kind >= 0xc0 && kind <= 0xc2) return std::max(NumberAt(bytes, at + 5, 2), NumberAt(bytes, at + 7, 2));
        const bool isTableOrRemark = kind == 0xc4 || kind == 0xdb || kind == 0xdd || (kind >= 0xe0 && kind <= 0xfe);
        if (!isTableOrRemark) break;
    }
    return 0;
}

}  // namespace

Bitmap Bitmap::Load(const std::filesystem::path& file) {
    Bitmap image = TakePixels(IMG_Load(file.c_str()));
    if (image.Empty()) Log::Error("{}: cannot read the picture: {}", file.string(), SDL_GetError());
    return image;
}

Bitmap DecodeBitmap(std::string_view bytes, int longestSide) {
    const bool isPng = bytes.starts_with("\x89PNG\r\n\x1a\n") && bytes.size() > 24 && bytes.substr(12, 4) == "IHDR";
    const uint32_t side = isPng                           ? std::max(NumberAt(bytes, 16, 4), NumberAt(bytes, 20, 4))
                          : bytes.starts_with("\xff\xd8") ? LongestSideOfJpeg(bytes)
                                                          : 0;
    if (side == 0 || side > uint32_t(longestSide)) return {};
    SDL_RWops* source = SDL_RWFromConstMem(bytes.data(), int(bytes.size()));
    SDL_Surface* surface = isPng ? IMG_LoadPNG_RW(source) : IMG_LoadJPG_RW(source);
    // The loaders leave the source open, so it is closed here. It only borrows `bytes`, which are
    // needed no longer once the surface exists.
    SDL_RWclose(source);
    return TakePixels(surface);
}

bool Bitmap::SavePng(const std::filesystem::path& file) const {
    // The surface borrows the pixels without a copy, and freeing it leaves them alone. They are
    // only read, which is why the const may be cast away.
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
