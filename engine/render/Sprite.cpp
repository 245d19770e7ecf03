#include "engine/render/Sprite.h"

#include <SDL_log.h>

#include <fstream>
#include <nlohmann/json.hpp>

namespace engine {
namespace {

/// A loud pattern that no artist would draw.
Image MissingPicture() {
    Image image(8, 8);
    for (int y = 0; y < 8; ++y)
        for (int x = 0; x < 8; ++x) {
            const uint8_t shade = (x / 4 + y / 4) % 2 ? 255 : 200;
            const uint8_t pixel[] = {shade, 0, shade, 255};
            std::memcpy(image.At(x, y), pixel, 4);
        }
    return image;
}

/// The size that a PNG file names in its header, so that its pixels can wait.
glm::ivec2 PngSize(const std::filesystem::path& file) {
    std::ifstream in(file, std::ios::binary);
    unsigned char header[24] = {};
    if (!in.read(reinterpret_cast<char*>(header), sizeof header) || std::memcmp(header + 1, "PNG", 3) != 0)
        return {0, 0};
    const auto number = [&](int at) {
        return header[at] << 24 | header[at + 1] << 16 | header[at + 2] << 8 | header[at + 3];
    };
    return {number(16), number(20)};
}

}  // namespace

SpriteLibrary::SpriteLibrary() : missing(MissingPicture()) { Add({.name = "", .texture = nullptr}); }
SpriteLibrary::~SpriteLibrary() = default;

bool SpriteLibrary::Load(const std::filesystem::path& folder) {
    const std::filesystem::path file = folder / "sprites.json";
    const auto complain = [&](std::string_view what) {
        SDL_LogWarn(SDL_LOG_CATEGORY_APPLICATION, "%s: %.*s", file.c_str(), int(what.size()), what.data());
        return false;
    };
    std::ifstream in(file);
    if (!in) return complain("there is no such file; sprites will be missing");
    bool whole = true;
    try {
        const nlohmann::json list = nlohmann::json::parse(in);
        std::vector<const Texture*> textures;
        for (const auto& entry : list.at("pages")) {
            const std::filesystem::path page = folder / entry.get<std::string>();
            const glm::ivec2 size = PngSize(page);
            textures.push_back(nullptr);
            if (size.x <= 0 || size.y <= 0) {
                whole = complain("cannot read the page " + page.filename().string());
                continue;
            }
            auto pixels = std::async(std::launch::async, [page] {
                Image image = Image::Load(page);
                image.MultiplyAlpha();
                return image;
            });
            textures.back() = pages.emplace_back(std::make_unique<Texture>(std::move(pixels), size.x, size.y)).get();
        }
        for (const auto& [name, entry] : list.at("sprites").items()) {
            try {
                const size_t page = entry.at("page");
                const auto rect = entry.at("rect").get<std::array<float, 4>>();
                if (page >= textures.size() || !textures[page]) continue;  // stays missing; the page was reported
                const Vec2 texture(textures[page]->Width(), textures[page]->Height());
                Sprite sprite{.name = name, .texture = textures[page]};
                sprite.scale = std::max(entry.value("scale", 1.f), 0.01f);
                sprite.uvMin = Vec2(rect[0], rect[1] + rect[3]) / texture;
                sprite.uvMax = Vec2(rect[0] + rect[2], rect[1]) / texture;
                sprite.size = Vec2(rect[2], rect[3]) / sprite.scale;
                const auto border = entry.value("border", std::array<float, 4>{});
                sprite.border = Vec4(border[0], border[1], border[2], border[3]) / sprite.scale;
                const auto pivot = entry.value("pivot", std::array<float, 2>{0.5f, 0.5f});
                sprite.pivot = Vec2(pivot[0], pivot[1]);
                Add(std::move(sprite));
            } catch (const nlohmann::json::exception& error) {
                whole = complain("sprite " + name + ": " + error.what());
            }
        }
    } catch (const nlohmann::json::exception& error) {
        return complain(error.what());
    }
    return whole;
}

const Sprite* SpriteLibrary::Find(std::string_view name) const {
    const auto found = sprites.find(name);
    return found == sprites.end() ? nullptr : found->second.get();
}

const Sprite* SpriteLibrary::Get(std::string_view name) {
    if (const Sprite* sprite = Find(name)) return sprite;
    SDL_LogWarn(SDL_LOG_CATEGORY_APPLICATION, "no sprite is called \"%.*s\"", int(name.size()), name.data());
    return Add({.name = std::string(name), .texture = &missing});
}

const Sprite* SpriteLibrary::Add(Sprite sprite) {
    std::unique_ptr<Sprite>& place = sprites[sprite.name];
    if (place)
        *place = std::move(sprite);  // whoever holds the old one sees the new
    else
        place = std::make_unique<Sprite>(std::move(sprite));
    return place.get();
}

}  // namespace engine
