#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/render/Mesh.h"

namespace engine {

class FontLibrary;
class Texture;

ENUM(TextAlign, int, Left, Center, Right)
ENUM(TextPlace, int, Top, Middle, Bottom)

struct TextStyle {
    FIELDS(TextStyle, Record, font, size, minSize, color, align, place, wrap, tags, lineSpacing, letterSpacing,
           outlineColor, outline, shadowColor, shadowOffset, shadowSoftness)
    std::string font;   ///< a name of the font library; empty: the game's font
    float size = 36;    ///< height of a line's letters, in the units of the box
    float minSize = 0;  ///< above 0: the size shrinks as far as this to fit the box
    Color color;
    TextAlign align = TextAlign::Center;
    TextPlace place = TextPlace::Middle;
    bool wrap = true;
    bool tags = true;  ///< read <color=#rrggbb>...</color>, <b> and <size=N>
    float lineSpacing = 1;
    float letterSpacing = 0;  ///< added after each letter, in parts of the size
    Color outlineColor{0, 0, 0, 1};
    float outline = 0;  ///< thickness in parts of the size, up to 0.12
    Color shadowColor{0, 0, 0, 0};
    Vec2 shadowOffset{0, -0.06f};  ///< in parts of the size
    float shadowSoftness = 0.05f;

    bool operator==(const TextStyle&) const = default;
};

/// A text laid out in a box, kept until text, style or box change. Needs no graphics processor until it is drawn.
class TextBlock {
public:
    /// Cheap when nothing changed. A box size of 0 means free: no wrapping, or any height. True when it was laid out
    /// anew.
    bool Set(FontLibrary& fonts, std::string_view text, const TextStyle& style, Vec2 box);

    Vec2 Size() const { return size; }  ///< what the letters take
    int Lines() const { return int(lines.size()); }
    float FontSize() const { return fontSize; }  ///< after shrinking to fit

    /// Triangles in a box whose lower left corner is (0, 0), with the texture they need. DrawList::Add takes the text
    /// itself.
    const Mesh& Geometry();
    const Texture* Letters() const;

private:
    struct Tags;
    struct Letter {
        uint32_t code;
        int font;
        float advance, x;  ///< in parts of the font size; x from the start of the line
        float size;        ///< from a tag, 1 is plain
        Color color;
    };
    struct Line {
        int first, count;
        float width;  ///< in parts of the font size
    };
    void Read();
    bool Layout(float fontSize, float room);
    void Balance();

    FontLibrary* fonts = nullptr;
    std::string text;
    TextStyle style;
    Vec2 box{0};
    Vec2 size{0};
    float fontSize = 0;
    std::vector<Letter> letters;
    std::vector<Line> lines;
    Mesh mesh;
    unsigned atlasVersion = 0;
};

}  // namespace engine
