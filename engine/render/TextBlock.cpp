/*
 * Lays text out in a box and makes its triangles. Set calls Read, which turns the text into
 * measured letters once; Layout then breaks these into lines, and runs again for each size or
 * width that Set and Balance try. This needs no new measuring because advances and line widths are
 * kept in parts of the font size. Each run overwrites `lines` and `size`, so the last one must be
 * the one that counts. Geometry builds the mesh when asked, and again when the font library's
 * version has changed.
 */
#include "engine/render/TextBlock.h"

#include "engine/render/Font.h"

namespace engine {
namespace {

/// The next character of a UTF-8 text; a damaged byte reads as the replacement sign and the text goes on after it.
uint32_t Next(std::string_view text, size_t& at) {
    // Past the end reads as 0, which is no continuation byte, so a sequence cut short fails the
    // check below.
    const auto byte = [&](size_t i) { return i < text.size() ? uint8_t(text[i]) : 0u; };
    const uint32_t lead = byte(at);
    const int more = lead < 0x80 ? 0 : lead >> 5 == 6 ? 1 : lead >> 4 == 14 ? 2 : lead >> 3 == 30 ? 3 : -1;
    // Keeps the lead's own bits: 0xc3 0xa9 gives 3, then 3 << 6 | 0x29, which is 0xe9.
    uint32_t code = more <= 0 ? lead : lead & (0x3fu >> more);
    for (int i = 1; i <= more; ++i) {
        if (byte(at + size_t(i)) >> 6 != 2) {
            ++at;
            return 0xfffd;
        }
        code = code << 6 | (byte(at + size_t(i)) & 0x3f);
    }
    at += size_t(std::max(more, 0)) + 1;
    return more < 0 ? 0xfffd : code;
}

// Takes a name, #rrggbb or #rrggbbaa; with anything else Take leaves the tag standing as text.
std::optional<Color> ReadColor(std::string_view text) {
    static constexpr std::pair<std::string_view, uint32_t> names[] = {
        {"white", 0xffffffff}, {"black", 0x000000ff},  {"red", 0xff0000ff},    {"green", 0x008000ff},
        {"blue", 0x0000ffff},  {"yellow", 0xffff00ff}, {"orange", 0xffa500ff}, {"purple", 0x800080ff},
        {"gray", 0x808080ff},  {"grey", 0x808080ff}};
    uint32_t value = 0;
    if (const auto named = std::ranges::find(names, text, &std::pair<std::string_view, uint32_t>::first);
        named != std::end(names)) {
        value = named->second;
    } else {
        if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
        for (const char c : text.substr(1)) {
            if (!std::isxdigit(uint8_t(c))) return {};
            value = value << 4 | uint32_t(c <= '9' ? c - '0' : (c | 32) - 'a' + 10);
        }
        if (text.size() == 7) value = value << 8 | 255;
    }
    const auto part = [&](int shift) { return float(value >> shift & 255) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
}

bool IsSpace(uint32_t code) { return code == ' ' || code == '\t' || code == 0x200b; }
/// Chinese, Japanese and Korean text may break after any sign.
bool BreaksAnywhere(uint32_t code) {
    return (code >= 0x2e80 && code < 0xd7a4) || (code >= 0xf900 && code < 0xfb00) || code >= 0x20000;
}

/// French and German set a space before these, which must not open a line: ! ? : ; % » …
bool StaysOnItsLine(uint32_t code) {
    return code == '!' || code == '?' || code == ':' || code == ';' || code == '%' || code == 0xbb || code == 0x2026;
}

/// French sets a space behind «, which must not end a line.
bool KeepsWhatFollows(uint32_t code) { return code == 0xab; }

}  // namespace

/// Follows the tags of a text. What is no known tag is left standing as text.
struct TextBlock::Tags {
    // The first entry of each stack is the style's own and is never popped, so Read can rely on
    // back().
    std::vector<Color> colors;
    std::vector<float> sizes;

    /// Takes a tag that stands at `at`; false when there is none.
    bool Take(std::string_view text, size_t& at, float baseSize) {
        const size_t end = text.find('>', at);
        if (text[at] != '<' || end == text.npos) return false;
        const std::string_view tag = text.substr(at + 1, end - at - 1);
        if (const auto color = tag.starts_with("color=") ? ReadColor(tag.substr(6)) : std::nullopt)
            colors.push_back(*color);
        else if (tag == "/color" && colors.size() > 1)
            colors.pop_back();
        else if (tag.starts_with("size=") && tag.size() > 5 && std::isdigit(uint8_t(tag[5]))) {
            const float size = std::strtof(std::string(tag.substr(5)).c_str(), nullptr);
            // Sizes are factors of the style's size, not of the tag around: at 36, both 54 and
            // 150% give 1.5.
            sizes.push_back(tag.ends_with('%') ? size / 100 : size / std::max(baseSize, 1.f));
        } else if (tag == "/size" && sizes.size() > 1)
            sizes.pop_back();
        else if (tag != "b" && tag != "/b" && tag != "i" && tag != "/i" && tag != "/color" && tag != "/size")
            return false;
        at = end + 1;
        return true;
    }
};

bool TextBlock::Set(FontLibrary& fonts, std::string_view text, const TextStyle& style, Vec2 box) {
    if (this->fonts == &fonts && this->text == text && this->box == box && this->style == style) return false;
    this->fonts = &fonts;
    this->text = text;
    this->style = style;
    this->box = box;
    Read();

    fontSize = style.size;
    // Tries a size and leaves its layout behind. A box side of 0 sets no limit; the width is
    // checked too, because without wrapping nothing else holds it.
    const auto fits = [&](float size) {
        const bool whole = Layout(size, box.x);
        return whole && (box.x <= 0 || this->size.x <= box.x + 0.01f) && (box.y <= 0 || this->size.y <= box.y + 0.01f);
    };
    // Halves the range down to a quarter unit: from 20 to 36 takes six tries. minSize itself is
    // not tested, so it is used even where the text does not fit.
    if (!fits(fontSize) && style.minSize > 0 && style.minSize < fontSize) {
        float low = style.minSize, high = fontSize;
        while (high - low > 0.25f) {
            const float middle = (low + high) / 2;
            (fits(middle) ? low : high) = middle;
        }
        fontSize = low;
        // The last try may have been one that failed, so the lines are made again for the chosen
        // size.
        Layout(fontSize, box.x);
    }
    if (style.align == TextAlign::Center && style.wrap && lines.size() > 1) Balance();
    // Makes Geometry build anew; this counts on the library's version never being 0.
    atlasVersion = 0;
    return true;
}

/// Makes the lines as equal as their number allows, so that no last word stands alone below the others.
void TextBlock::Balance() {
    const size_t count = lines.size();
    const auto fits = [&](float width) { return Layout(fontSize, width) && lines.size() == count; };
    float low = size.x / 2, high = size.x;
    if (!fits(high)) return void(Layout(fontSize, box.x));  // a word is torn apart anyway
    // Looks for the narrowest width that needs no further line and tears no word. From 200 to 400
    // at font size 32 takes six tries, until the range is under 4.
    while (high - low > fontSize / 8) {
        const float middle = (low + high) / 2;
        (fits(middle) ? high : low) = middle;
    }
    Layout(fontSize, high);
}

void TextBlock::Read() {
    letters.clear();
    const int font = fonts->Find(style.font);
    Tags tags{{style.color}, {1}};
    for (size_t at = 0; at < text.size();) {
        if (style.tags && tags.Take(text, at, style.size)) continue;
        const uint32_t code = Next(text, at);
        // Dropped, so that "\r\n" counts as one line break.
        if (code == '\r') continue;
        const FontLibrary::Letter& letter = fonts->Measure(font, code);
        float advance = code == '\n' ? 0 : letter.advance + style.letterSpacing;
        // Kerning changes the gap before this letter, so it goes into the advance of the one
        // before.
        if (!letters.empty() && letters.back().font == letter.font)
            letters.back().advance += fonts->Kerning(letter.font, letters.back().code, code);
        letters.push_back({code, letter.font, advance * tags.sizes.back(), 0, tags.sizes.back(), tags.colors.back()});
    }
}

/// Breaks the text into lines; false when a word had to be torn apart.
bool TextBlock::Layout(float fontSize, float room) {
    lines.clear();
    // In parts of the font size: a room of 360 at size 36 is 10. The small extra keeps rounding
    // from breaking a line exactly as wide as the room, which Balance asks for first.
    const float limit = style.wrap && room > 0 ? room / fontSize + 1e-4f : std::numeric_limits<float>::max();
    bool whole = true;
    int start = 0;
    const int count = int(letters.size());
    // An empty text still gets one line, and with it a height.
    while (start < count || lines.empty()) {
        float width = 0, inked = 0, breakWidth = 0;  // inked: without the spaces at the end
        int at = start, breakAt = -1;
        for (; at < count && letters[size_t(at)].code != '\n'; ++at) {
            Letter& letter = letters[size_t(at)];
            letter.x = width;
            const bool space = IsSpace(letter.code);
            // Spaces may hang over the edge. A line takes at least one letter however narrow the
            // room, or the loop would not end.
            if (!space && width + letter.advance > limit && at > start) break;
            width += letter.advance;
            if (!space) inked = width;
            // A space is a break only where neither neighbour objects: in "Oui !" the sign stays
            // with its word.
            const bool breaks = space && (at + 1 >= count || !StaysOnItsLine(letters[size_t(at + 1)].code)) &&
                                (at == start || !KeepsWhatFollows(letters[size_t(at - 1)].code));
            if (breaks || BreaksAnywhere(letter.code)) {
                breakAt = at + 1;
                breakWidth = inked;
            }
        }
        const bool ended = at >= count || letters[size_t(at)].code == '\n';
        // Goes back to the last break: with advances of 1 and a limit of 4, "aa bbb" stops at the
        // second b, and the line becomes "aa " with width 2. Without a break the word is torn
        // here.
        if (!ended && breakAt > start) {
            at = breakAt;
            inked = breakWidth;
        } else if (!ended)
            whole = false;
        lines.push_back({start, at - start, inked});
        start = ended && at < count ? at + 1 : at;
        // The loop would stop here, but "a\n" has to give two lines, the second one empty.
        if (ended && at < count && start == count) lines.push_back({start, 0, 0});  // the text ends with a line break
    }

    const FontLibrary::Metrics& metrics = fonts->Measure(fonts->Find(style.font));
    size = Vec2(0);
    for (const Line& line : lines) size.x = std::max(size.x, line.width * fontSize);
    size.y = (metrics.ascent + metrics.descent + metrics.lineHeight * style.lineSpacing * float(lines.size() - 1)) *
             fontSize;
    return whole;
}

const Texture* TextBlock::Letters() const { return fonts ? fonts->Atlas() : nullptr; }

const Mesh& TextBlock::Geometry() {
    if (!fonts || atlasVersion == fonts->Version()) return mesh;
    // Read before the letters are drawn: if drawing them raises it, the next call builds the mesh
    // again.
    atlasVersion = fonts->Version();
    mesh.Clear();

    const FontLibrary::Metrics& metrics = fonts->Measure(fonts->Find(style.font));
    const float free = (box.y > 0 ? box.y : size.y) - size.y;
    // Heights count upwards from the box's bottom: a text of 60 in a box of 100 has its top at
    // 100, 80 or 60.
    const float top = size.y + (style.place == TextPlace::Top ? free : style.place == TextPlace::Middle ? free / 2 : 0);
    const float width = box.x > 0 ? box.x : size.x;

    // Distances as the shader wants them: half is the letter's edge, 0 lies LetterReach outside.
    const auto field = [](float distance) { return std::clamp(distance / LetterReach / 2, 0.f, 0.5f); };
    // Edge in the low byte, softness in the next; a value above 1 would spill over.
    const auto pack = [](float edge, float softness) {
        return uint32_t(std::lround(edge * 255)) | uint32_t(std::lround(softness * 255)) << 8;
    };
    // Draws the text once, moved by `offset`. `over` replaces the letters' colours but keeps their
    // alpha, so a faded letter has a faded shadow.
    const auto pass = [&](Vec2 offset, uint32_t extra, const Color* over) {
        for (size_t i = 0; i < lines.size(); ++i) {
            const Line& line = lines[i];
            const float left = (width - line.width * fontSize) * (style.align == TextAlign::Left     ? 0.f
                                                                  : style.align == TextAlign::Center ? 0.5f
                                                                                                     : 1.f);
            const float base = top - (metrics.ascent + metrics.lineHeight * style.lineSpacing * float(i)) * fontSize;
            for (int n = line.first; n < line.first + line.count; ++n) {
                const Letter& letter = letters[size_t(n)];
                if (IsSpace(letter.code)) continue;
                const FontLibrary::Picture& picture = fonts->Draw(letter.font, letter.code);
                if (picture.empty) continue;
                const float scale = fontSize * letter.size;
                const Vec2 pen = Vec2(left + letter.x * fontSize, base) + offset * fontSize;
                mesh.Quad({pen + picture.place.position * scale, picture.place.size * scale}, picture.uvMin,
                          picture.uvMax, Pack(over ? over->WithAlpha(over->a * letter.color.a) : letter.color), extra);
            }
        }
    };
    // Each layer goes below all letters of the next, so no outline lies on a neighbour.
    const float outline = field(style.outline), soft = std::min(field(style.shadowSoftness) * 2, 1 - 2 * outline);
    // A lower edge value lies further outside, which makes the outline wider than the letter; the
    // shadow is as large as the outlined letter.
    if (style.shadowColor.a > 0) pass(style.shadowOffset, pack(0.5f - outline, soft), &style.shadowColor);
    if (style.outline > 0) pass({0, 0}, pack(0.5f - outline, 0), &style.outlineColor);
    pass({0, 0}, pack(0.5f, 0), nullptr);
    return mesh;
}

}  // namespace engine
