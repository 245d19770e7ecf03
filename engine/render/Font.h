#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/math/Math.h"
#include "engine/render/Texture.h"

namespace engine {

/// How far beyond a letter's edge the atlas knows the distance to it, in parts of the font size: the limit of outlines.
constexpr int LetterSpread = 8;
constexpr float LetterReach = LetterSpread / 48.f;

/// The game's fonts. Measures come straight from the font files; pictures of letters are made when first drawn.
class FontLibrary {
public:
    FontLibrary();
    ~FontLibrary();

    /// Adds a font file under a name. The first one added is the game's font; the others also stand in, in their order,
    /// for letters that a font lacks. False, with a line in the log, when the file cannot be read.
    /// `bolder` thickens its strokes, by parts of the font size.
    bool Load(std::string_view name, const std::filesystem::path& file, float bolder = 0);

    /// All in parts of the font size.
    struct Metrics {
        float ascent = 0.8f, descent = 0.2f, lineHeight = 1.2f;
    };
    /// A letter in one of the fonts.
    struct Letter {
        int font = -1;  ///< which font has it
        float advance = 0;
    };
    int Find(std::string_view name) const;  ///< an unknown name reads as the game's font
    const Metrics& Measure(int font) const;
    const Letter& Measure(int font, uint32_t code);
    float Kerning(int font, uint32_t left, uint32_t right) const;

    /// Where a letter's picture is in the atlas, and where it belongs around the pen, in parts of the font size.
    struct Picture {
        Rect place;
        Vec2 uvMin, uvMax;
        bool empty = true;
    };
    const Picture& Draw(int font, uint32_t code);
    const Texture* Atlas() const { return &atlas; }
    /// Changes when the atlas was emptied because it was full: pictures must then be asked for again.
    unsigned Version() const { return version; }
    /// Called once a frame before anything asks for pictures.
    void BeginFrame();

private:
    struct Face;
    std::vector<std::unique_ptr<Face>> faces;
    void* library = nullptr;
    Texture atlas;
    int penX = 0, penY = 0, rowHeight = 0;
    unsigned version = 1;
    bool full = false;
};

}  // namespace engine
