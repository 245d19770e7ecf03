#include "engine/render/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "engine/core/Log.h"
#include "engine/render/DistanceField.h"

namespace engine {
namespace {

constexpr int AtlasSize = 2048;
constexpr int LetterSize =
    48;  ///< pixels of the font size in the atlas; distances keep letters sharp at several times that

}  // namespace

struct FontLibrary::Face {
    std::string name;
    FT_Face face = nullptr;
    float unit = 1;  ///< one font unit in parts of the font size
    float bolder = 0;
    Metrics metrics;
    std::unordered_map<uint32_t, Letter> letters;
    std::unordered_map<uint32_t, Picture> pictures;

    ~Face() { FT_Done_Face(face); }
};

FontLibrary::FontLibrary() {
    atlas.letters = true;
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    library = made;
}

FontLibrary::~FontLibrary() {
    faces.clear();
    FT_Done_FreeType(static_cast<FT_Library>(library));
}

bool FontLibrary::Load(std::string_view name, const std::filesystem::path& file, float bolder) {
    auto face = std::make_unique<Face>();
    if (FT_New_Face(static_cast<FT_Library>(library), file.c_str(), 0, &face->face) != 0 ||
        !FT_IS_SCALABLE(face->face)) {
        Log::Error("{}: cannot read the font", file.string());
        return false;
    }
    FT_Set_Pixel_Sizes(face->face, 0, LetterSize);
    face->name = name;
    face->bolder = bolder;
    face->unit = 1.f / float(face->face->units_per_EM);

    // A line reaches as far above its capitals as below the base line, so that a label centred in a button looks
    // centred.
    const auto reach = [&](char letter, bool up) {
        if (FT_Load_Char(face->face, FT_ULong(letter), FT_LOAD_NO_SCALE) != 0) return up ? 0.7f : 0.2f;
        const auto& box = face->face->glyph->metrics;
        return float(up ? box.horiBearingY : box.height - box.horiBearingY) * face->unit;
    };
    const float tail = reach('p', false);
    face->metrics = {reach('H', true) + tail, tail, float(face->face->height) * face->unit};
    faces.push_back(std::move(face));
    return true;
}

int FontLibrary::Find(std::string_view name) const {
    for (size_t i = 0; i < faces.size(); ++i)
        if (faces[i]->name == name) return int(i);
    return 0;
}

const FontLibrary::Metrics& FontLibrary::Measure(int font) const {
    static const Metrics none{};
    return size_t(font) < faces.size() ? faces[size_t(font)]->metrics : none;
}

const FontLibrary::Letter& FontLibrary::Measure(int font, uint32_t code) {
    static const Letter none{-1, 0.5f};
    if (size_t(font) >= faces.size()) return none;
    const auto [found, fresh] = faces[size_t(font)]->letters.try_emplace(code);
    if (!fresh) return found->second;

    int owner = font;
    const auto has = [&](int i) { return FT_Get_Char_Index(faces[size_t(i)]->face, code) != 0; };
    if (!has(font))
        for (int i = 0; i < int(faces.size()); ++i)
            if (has(i)) {
                owner = i;
                break;
            }
    const Face& face = *faces[size_t(owner)];
    FT_Load_Char(face.face, code, FT_LOAD_NO_SCALE);
    return found->second = {owner, float(face.face->glyph->metrics.horiAdvance) * face.unit};
}

float FontLibrary::Kerning(int font, uint32_t left, uint32_t right) const {
    if (size_t(font) >= faces.size() || !FT_HAS_KERNING(faces[size_t(font)]->face)) return 0;
    const Face& face = *faces[size_t(font)];
    FT_Vector kerning{};
    FT_Get_Kerning(face.face, FT_Get_Char_Index(face.face, left), FT_Get_Char_Index(face.face, right),
                   FT_KERNING_UNSCALED, &kerning);
    return float(kerning.x) * face.unit;
}

const FontLibrary::Picture& FontLibrary::Draw(int font, uint32_t code) {
    static const Picture none{};
    if (size_t(font) >= faces.size()) return none;
    Face& face = *faces[size_t(font)];
    const auto found = face.pictures.find(code);
    if (found != face.pictures.end()) return found->second;

    if (atlas.Width() == 0) atlas.Set(Bitmap(AtlasSize, AtlasSize, 1));
    const FT_GlyphSlot slot = face.face->glyph;
    bool drawn = FT_Load_Char(face.face, code, FT_LOAD_NO_HINTING) == 0;
    if (drawn && face.bolder > 0) FT_Outline_Embolden(&slot->outline, FT_Pos(face.bolder * LetterSize * 64));
    drawn = drawn && FT_Render_Glyph(slot, FT_RENDER_MODE_NORMAL) == 0;
    if (!drawn || slot->bitmap.width == 0) return face.pictures[code] = Picture{};
    const FT_Bitmap& bitmap = slot->bitmap;
    const int width = int(bitmap.width) + 2 * LetterSpread, height = int(bitmap.rows) + 2 * LetterSpread;
    if (penX + width > AtlasSize) {
        penX = 0;
        penY += rowHeight;
        rowHeight = 0;
    }
    if (penY + height > AtlasSize) {
        full = true;  // emptied before the next frame; until then the letter is missing
        return none;
    }
    atlas.SetPart(penX, penY,
                  DistanceField(bitmap.buffer, int(bitmap.width), int(bitmap.rows), bitmap.pitch, LetterSpread));

    Picture picture;
    picture.empty = false;
    picture.place = {
        Vec2(slot->bitmap_left - LetterSpread, slot->bitmap_top + LetterSpread - height) / float(LetterSize),
        Vec2(width, height) / float(LetterSize)};
    picture.uvMin = Vec2(penX, penY + height) / float(AtlasSize);
    picture.uvMax = Vec2(penX + width, penY) / float(AtlasSize);
    penX += width;
    rowHeight = std::max(rowHeight, height);
    return face.pictures[code] = picture;
}

void FontLibrary::BeginFrame() {
    if (!full) return;
    full = false;
    penX = penY = rowHeight = 0;
    for (const auto& face : faces) face->pictures.clear();
    ++version;
}

}  // namespace engine
