#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

namespace engine {

/// A picture of this many (logical) pixels is one unit wide in the world.
constexpr float PixelsPerUnit = 100;

/// A named part of a texture. Sizes are logical pixels: those of the 1920 x 1080 design.
struct Sprite {
    std::string name;
    const Texture* texture = nullptr;
    Vec2 uvMin{0, 1}, uvMax{1, 0};  ///< of the lower left and the upper right corner
    Vec2 size{100, 100};
    Vec4 border{0};  ///< left, bottom, right, top: what a nine-slice keeps
    Vec2 pivot{0.5f, 0.5f};
    float scale = 1;  ///< texture pixels to one logical pixel

    bool Sliced() const { return border != Vec4(0); }
};

/// The sprites of the build's atlases. Pages are decoded on other threads from the start on.
class SpriteLibrary {
public:
    SpriteLibrary();
    ~SpriteLibrary();

    /// Reads `sprites.json` of a folder; sprites of later folders replace earlier ones of the same name.
    /// False (and a line in the log) when there is none or it is damaged; whatever can be used is used.
    bool Load(const std::filesystem::path& folder);

    /// Never null: an unknown name gives a magenta placeholder and is reported once. The empty name is plain white.
    /// The pointer stays good as long as the library lives.
    const Sprite* Get(std::string_view name);
    /// Null for an unknown name.
    const Sprite* Find(std::string_view name) const;
    /// A sprite made at run time, replacing one of its name.
    const Sprite* Add(Sprite sprite);

private:
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    std::unordered_map<std::string, std::unique_ptr<Sprite>, Hash, std::equal_to<>> sprites;
    std::vector<std::unique_ptr<Texture>> pages;
    Texture missing;
};

enum class FillDirection { Horizontal, Vertical, Radial };

/// What of a filled sprite is shown.
struct Fill {
    FillDirection direction = FillDirection::Horizontal;
    float amount = 1;       ///< 0 to 1
    bool reversed = false;  ///< from the right, from the top, counter-clockwise
    float start = 90;       ///< radial: the angle at which it begins, in degrees from the right, counter-clockwise
};

// Each adds a sprite's geometry to a mesh, filling `rect`.
void AddSimple(Mesh& mesh, const Sprite& sprite, Rect rect, Color color = {});
/// The borders keep their size (or shrink together when the rectangle is too small); `center` false leaves the middle
/// open.
void AddSliced(Mesh& mesh, const Sprite& sprite, Rect rect, Color color = {}, bool center = true,
               float borderScale = 1);
/// Repeats the sprite (with a border: its middle) at its own size times `tileScale`.
void AddTiled(Mesh& mesh, const Sprite& sprite, Rect rect, Color color = {}, float tileScale = 1);
void AddFilled(Mesh& mesh, const Sprite& sprite, Rect rect, const Fill& fill, Color color = {});

}  // namespace engine
