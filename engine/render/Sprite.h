#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <thread>

#include "engine/core/Assets.h"
#include "engine/core/Enum.h"
#include "engine/render/Mesh.h"
#include "engine/render/Texture.h"

namespace engine {

/// A picture of this many (logical) pixels is one unit wide in the world.
constexpr float PixelsPerUnit = 100;

/// A picture, or a named part of one. Sizes are logical pixels: those of the 1920 x 1080 design.
class Sprite : public Asset {
public:
    Sprite() = default;
    /// A whole texture, at one logical pixel for each of its own.
    explicit Sprite(std::shared_ptr<const Texture> texture);

    std::shared_ptr<const Texture> texture;  ///< none: plain white
    Vec2 uvMin{0, 1}, uvMax{1, 0};           ///< of the lower left and the upper right corner
    Vec2 size{100, 100};
    Vec4 border{0};  ///< left, bottom, right, top: what a nine-slice keeps
    Vec2 pivot{0.5f, 0.5f};
    float scale = 1;  ///< texture pixels to one logical pixel

    bool Sliced() const { return border != Vec4(0); }
    /// Where it lies around its pivot in the world, in units. A size of 0 is its own.
    Rect Bounds(Vec2 size = {0, 0}) const;
    static Ref<Sprite> Load(std::string_view name);
};

/// The sprites of the build's atlases.
class SpriteLibrary {
public:
    SpriteLibrary();

    /// Reads a list like the build's `sprites.json`; sprites of later ones replace earlier ones of the same name.
    /// False (and a line in the log) when it is missing or damaged; whatever can be used is used.
    /// Pages are decoded when first drawn; with `ahead` another thread begins at once.
    bool Load(const std::filesystem::path& file, bool ahead = false);

    /// Never none: an unknown name gives a magenta placeholder and is reported once. The empty name is plain white.
    Ref<Sprite> Get(std::string_view name);
    /// None for an unknown name.
    Ref<Sprite> Find(std::string_view name) const;
    /// A sprite made at run time.
    void Add(std::string name, Ref<Sprite> sprite);

private:
    std::map<std::string, Ref<Sprite>, std::less<>> sprites;
    std::shared_ptr<Texture> missing;
    std::jthread helper;
};

ENUM(FillDirection, int, Horizontal, Vertical, Radial)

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
