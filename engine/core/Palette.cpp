/*
 * Turns a colour name or hex notation into a Color, sending the text found under a name through
 * the same hex parser; what is unknown or malformed answers nothing.
 */
#include "engine/core/Palette.h"

#include "engine/core/Assets.h"
#include "engine/core/Data.h"

namespace engine {

namespace {
std::optional<Color> FromHex(std::string_view text) {
    if (!text.starts_with('#') || (text.size() != 7 && text.size() != 9)) return {};
    // Checked first, because strtol would quietly stop at a wrong digit or accept a sign.
    if (text.find_first_not_of("0123456789abcdefABCDEF", 1) != text.npos) return {};
    const auto part = [&](size_t at) {
        return float(std::strtol(std::string(text.substr(at, 2)).c_str(), nullptr, 16)) / 255;
    };
    return Color{part(1), part(3), part(5), text.size() == 9 ? part(7) : 1};
}
}  // namespace

std::optional<Color> Palette::Find(std::string_view name) {
    if (name.starts_with('#')) return FromHex(name);
    // Read once, at the first lookup by name; without the file the table stays empty.
    static const Data colors = [] {
        const auto text = Assets::ReadFile("palette.json");
        return text ? Data::Parse(*text) : Data();
    }();
    const size_t slash = name.find('/');
    const Data* found = colors.Find(name.substr(0, slash));
    if (!found) return {};
    auto color = FromHex(found->AsText());
    // Scales the alpha the colour already has: "/50" on an alpha of 0.5 gives 0.25.
    if (color && slash != name.npos) color->a *= float(std::atof(std::string(name.substr(slash + 1)).c_str())) / 100;
    return color;
}

}  // namespace engine
