/*
 * Reads the list of an atlas and hands out its sprites by name. Load first makes a texture for
 * each page from the size in its PNG header, then a sprite for each entry, which shares its page
 * and turns pixels into texture coordinates. The pixels come later, for some pages by way of a
 * helper thread. Get puts a placeholder into the same map when a name is unknown.
 */
#include "engine/render/Sprite.h"

#include <fstream>

#include "engine/core/Application.h"
#include "engine/core/Fields.h"
#include "engine/core/Log.h"
#include "engine/render/Graphics.h"
#include "engine/render/PageTexture.h"
#include "engine/render/Rehearsal.h"

namespace engine {
namespace {

/// A loud pattern that no artist would draw.
Bitmap MissingPicture() {
    Bitmap image(8, 8);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) {
            // Squares of 4 pixels: (0, 0) gives 200, (4, 0) gives 255 and (4, 4) gives 200 again.
            const uint8_t shade = (x / 4 + y / 4) % 2 ? 255 : 200;
            const uint8_t pixel[] = {shade, 0, shade, 255};
            std::memcpy(image.At(x, y), pixel, 4);
        }
    return image;
}

/// What the list of an atlas says of a sprite, in pixels of its page, from the top left.
struct AtlasEntry {
    FIELDS(AtlasEntry, Record, page, rect, border, pivot, scale)
    int page = 0;
    // `rect` is left, top, width and height.
    Vec4 rect{0}, border{0};
    Vec2 pivot{0.5f, 0.5f};
    float scale = 1;
};

bool IsOfTheInterface(std::string_view sprite) {
    const auto isIn = [&](const char* folder) { return sprite.starts_with(folder); };
    return isIn("ui/") || isIn("icon/") || isIn("glyph/") || isIn("booster/");
}

/// The size that a PNG file names in its header, so that its pixels can wait.
glm::ivec2 PngSize(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    unsigned char header[24] = {};
    // The letters come after one other byte. A file that is too short or no PNG gives 0 by 0,
    // which Load takes as unreadable.
    if (!in.read(reinterpret_cast<char*>(header), sizeof header) || std::memcmp(header + 1, "PNG", 3) != 0)
        return {0, 0};
    const auto number = [&](int at) {
        // The highest byte comes first: 0, 0, 4, 0 is 1024. A set top bit makes the number
        // negative, which Load refuses as it does 0.
        return header[at] << 24 | header[at + 1] << 16 | header[at + 2] << 8 | header[at + 3];
    };
    return {number(16), number(20)};
}

}  // namespace

// `picture` must not be null, as its size is read at once.
Sprite::Sprite(std::shared_ptr<const Texture> picture) : texture(std::move(picture)) {
    size = Vec2(texture->Width(), texture->Height());
    // A rendered picture has its first row at the bottom, so it needs the coordinates that are not
    // flipped.
    if (dynamic_cast<const RenderTexture*>(texture.get())) {
        uvMin = {0, 0};
        uvMax = {1, 1};
    }
}

Rect Sprite::Bounds(Vec2 units) const {
    // 100 by 100 pixels make 1 by 1 unit; with the pivot in the middle it starts at (-0.5, -0.5).
    if (units == Vec2(0)) units = size / PixelsPerUnit;
    return {-units * pivot, units};
}

Ref<Sprite> Sprite::Load(std::string_view name) { return Graphics::Current().sprites.Get(name); }

// The empty name is added at once, so Get("") finds a sprite without a texture and reports
// nothing.
SpriteLibrary::SpriteLibrary() : missing(std::make_shared<Texture>(MissingPicture())) { Add("", Make<Sprite>()); }

bool SpriteLibrary::Load(const std::filesystem::path& file, bool ahead) {
    const auto complain = [&](std::string_view what) {
        Log::Error("{}: {}", file.string(), what);
        return false;
    };
    std::ifstream in(file);
    if (!in) return complain("there is no such file, so sprites will be missing");
    std::string error;
    const Data list = Data::Parse(std::string(std::istreambuf_iterator<char>(in), {}), &error);
    if (!error.empty()) return complain(error);

    bool whole = true;
    std::vector<std::shared_ptr<Texture>> pages;
    std::vector<std::shared_ptr<BitmapToCome>> coming;
    for (const Data& entry : list["pages"].AsList()) {
        const std::filesystem::path page = file.parent_path() / entry.AsText();
        const glm::ivec2 size = PngSize(page);
        const auto& all = list["sprites"].AsMap();
        // pages.size() is the number of the page at hand. The name of the first sprite on it
        // stands for what the whole page holds.
        const auto first =
            std::ranges::find(all, int64_t(pages.size()), [](const auto& one) { return one.value["page"].AsInt(); });
        const std::string location = first == all.end() ? "" : first->key;
        // Comes before the checks, so that a page that cannot be read still takes its number and
        // later pages keep theirs.
        pages.push_back(nullptr);
        if (size.x <= 0 || size.y <= 0) {
            whole = complain("cannot read the page " + entry.AsText());
            continue;
        }
        const auto texture = std::make_shared<PageTexture>(page, location, size);
        pages.back() = texture;
        const bool isShared = entry.AsText().starts_with("sprites-");
        if (!ahead || !isShared || !IsOfTheInterface(location)) continue;
        coming.push_back(texture->Coming());
        Single<Rehearsal>()->pages.push_back(texture);
    }
    for (const auto& [name, entry] : list["sprites"].AsMap()) {
        AtlasEntry place;
        if (ReadRecord(place, entry, file.string() + ", sprite " + name) > 0) {
            whole = false;
            continue;
        }
        // A negative page becomes a huge size_t and is turned away here too.
        if (size_t(place.page) >= pages.size() || !pages[size_t(place.page)]) continue;  // stays missing
        // `mipmaps` belongs to the page, so the last of its sprites in the list decides. 1920 by
        // 1080 is over a million pixels and gives 0; 200 by 100 gives 2.
        const auto& page = pages[size_t(place.page)];
        // Backgrounds have pages of their own and are shown about as large as they are.
        // Further down, neighbours in an atlas would run together.
        page->mipmaps = place.rect.z * place.rect.w < 1e6f ? 2 : 0;
        // This is the size of the page and hides the flag of the same name outside the loop.
        const Vec2 whole(page->Width(), page->Height());
        const Ref<Sprite> sprite = Make<Sprite>();
        sprite->texture = page;
        sprite->scale = std::max(place.scale, 0.01f);
        // The lower left corner has the larger y, as y runs down the page. A rect of (100, 50,
        // 200, 80) on a page of 1000 by 500 gives (0.1, 0.26) and (0.3, 0.1); at a scale of 2 its
        // size is 100 by 40.
        sprite->uvMin = Vec2(place.rect.x, place.rect.y + place.rect.w) / whole;
        sprite->uvMax = Vec2(place.rect.x + place.rect.z, place.rect.y) / whole;
        sprite->size = Vec2(place.rect.z, place.rect.w) / sprite->scale;
        sprite->border = place.border / sprite->scale;
        sprite->pivot = place.pivot;
        Add(name, sprite);
    }
    // Every screen needs the shared pages of the interface; the others wait until they are drawn.
    if (ahead)
        helper = std::jthread([coming](std::stop_token stop) {
            for (size_t i = 0; i < coming.size() && !stop.stop_requested(); ++i) coming[i]->Prepare();
        });
    return whole;
}

Ref<Sprite> SpriteLibrary::Find(std::string_view name) const {
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second;
}

Ref<Sprite> SpriteLibrary::Get(std::string_view name) {
    if (Ref<Sprite> sprite = Find(name)) return sprite;
    Log::Error("No sprite is called \"{}\".", name);
    const Ref<Sprite> sprite = Make<Sprite>();
    sprite->texture = missing;
    sprite->standsIn = true;
    // Kept under the unknown name, so the next Get is quiet and Find returns the placeholder too.
    // A later Add replaces it in the map, but not for those who already hold it.
    Add(std::string(name), sprite);
    return sprite;
}

void SpriteLibrary::Add(std::string name, Ref<Sprite> sprite) {
    // The name is copied here before the next line moves it away. `sprite` must not be null.
    sprite->assetName = name;
    sprites[std::move(name)] = std::move(sprite);
}

}  // namespace engine
