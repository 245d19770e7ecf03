#pragma once
#include <array>
#include <span>
#include <string_view>

#include "engine/core/Layers.h"
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"
#include "engine/render/Model.h"
#include "engine/render/Sprite.h"
#include "engine/render/TextBlock.h"
#include "engine/render/Texture.h"

namespace engine {

/// The place in the one order that sprites, meshes, text, particles and canvases share: layer, then order;
/// equals keep the order in which they were added. Touches ask the same order from its end.
struct Sorting {
    SortingLayer layer;
    int order = 0;

    auto operator<=>(const Sorting& other) const {
        return std::pair(layer.id, order) <=> std::pair(other.layer.id, other.order);
    }
    bool operator==(const Sorting& other) const = default;
};

/// A rectangular clip or a mask of any shape, made anew each frame by the list. 0 is none.
using ClipId = uint32_t;
using MaskId = uint32_t;

/// How a thing is drawn. Equal styles next to each other in the order share a draw call.
struct DrawStyle {
    Sorting sorting;
    int layer = 0;                           ///< the object's layer (0 to 31): cameras choose by it
    bool overlay = false;                    ///< positions are pixels of the window, drawn after all cameras
    const Texture* texture = nullptr;        ///< none: plain white
    const Material* material = nullptr;      ///< none: picture times colour
    const MaterialValues* values = nullptr;  ///< this renderer's own values over the material's
    Color tint;                              ///< multiplied in; a group's alpha goes here
    bool additive = false;                   ///< adds light instead of covering
    ClipId clip = 0;
    MaskId mask = 0;
    bool outsideMask = false;  ///< draw where the mask is not
};

/// What one camera sees. Views are drawn in ascending order; equals in the order in which they were added.
struct View {
    Mat4 matrix{1};         ///< world to clip space
    Vec3 eye{0, 0, 10};     ///< for shine on models
    uint32_t layers = ~0u;  ///< one bit for each object layer
    float order = 0;
    Rect viewport{{0, 0}, {1, 1}};  ///< part of the target
    bool clearColor = false;
    bool clearDepth = true;
    Color background{0, 0, 0, 1};
    RenderTexture* target = nullptr;  ///< none: the window
    float blur = 0;                   ///< Gaussian blur over the finished picture, in pixels of a 1080 high target
};

/// What lights the models: a sun, and the colours of the sky above and the ground below.
struct Lighting {
    Vec3 direction{-0.4f, -1, 0.9f};
    Color sun{0.8f, 0.75f, 0.65f};
    Color sky{0.55f, 0.6f, 0.7f};
    Color ground{0.45f, 0.4f, 0.36f};
};

/// Everything to be drawn in a frame, collected in any order. Owners call Add... every frame; the memory is reused,
/// so a warm frame allocates nothing. What is handed in by pointer must live until the frame is drawn.
class DrawList {
public:
    void Clear();

    /// A mesh, copied and moved by `transform`.
    void Add(const Mesh& mesh, const Mat4& transform, const DrawStyle& style);
    /// A plain sprite that fills `rect` (in the space of `transform`). Takes the texture from the sprite.
    void Add(const Sprite& sprite, Rect rect, const Mat4& transform, const DrawStyle& style);
    /// A laid-out text in its box, whose lower left corner is the origin of `transform`. Texture and material are its
    /// own.
    void Add(TextBlock& text, const Mat4& transform, const DrawStyle& style);
    /// A section of a solid model kept by the graphics processor, with depth and light.
    void Add(const Model& model, size_t section, const Mat4& transform, const DrawStyle& style);

    /// Blurs whatever the view has drawn below `sorting` (panels open over it). `radius` as in View::blur.
    void AddBlur(float radius, const DrawStyle& style);

    void Add(const View& view);
    Lighting light;        ///< stays from frame to frame, as do these:
    MaterialValues scene;  ///< for every shader that knows their names; a material's own go over them

    /// Cuts what uses it to a rectangle in the space of `transform`, and to `parent`.
    ClipId Clip(Rect rect, const Mat4& transform, ClipId parent = 0);
    /// A mask is the union of its shapes, cut to `parent`. Shapes count where their picture is more than half opaque.
    MaskId Mask(MaskId parent = 0);
    MaskId sceneMask = 0;  ///< of the scene's sprite masks, set anew each frame
    void AddShape(MaskId mask, const Mesh& mesh, const Mat4& transform, const Texture* texture);

    /// One stretch of what was collected, with all that a draw call must know.
    struct Command {
        uint64_t place = 0;  ///< sorting and sequence in one number
        const Texture* texture = nullptr;
        const Material* material = nullptr;
        const MaterialValues* values = nullptr;
        const Model* model = nullptr;
        MaskId mask = 0;
        uint8_t layer = 0;
        bool overlay = false, outsideMask = false;
        float blur = 0;                 ///< above 0: no triangles, but a blur of what lies below
        uint32_t first = 0, count = 0;  ///< its indices; of a model: its place, and the section
        Vec3 min{0}, max{0};            ///< the box around it

        bool SameState(const Command& other) const;
    };
    struct MaskShape {
        MaskId mask;
        Command shape;
    };
    struct Placed {
        Mat4 transform;
        Color tint;
    };

    // What the renderer reads.
    std::span<const uint32_t> Sorted();  ///< numbers of the commands, in drawing order
    std::span<const View> Views();       ///< in drawing order
    const std::vector<Command>& Commands() const { return commands; }
    const std::vector<Vertex>& Vertices() const { return vertices; }
    const std::vector<uint32_t>& Indices() const { return indices; }
    const std::vector<MaskShape>& Shapes() const { return shapes; }
    const std::vector<MaskId>& MaskParents() const { return maskParents; }
    const Placed& ModelOf(const Command& command) const { return models[command.first]; }

private:
    struct Region {
        std::array<Vec4, 4> planes;  ///< points on the inner side of all stay
        ClipId parent;
    };
    Command Describe(const DrawStyle& style) const;
    void Append(Command command, size_t firstVertex, size_t firstIndex, ClipId clip);
    bool Cut(const Region& region, size_t firstVertex, size_t firstIndex);

    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;
    std::vector<Command> commands;
    std::vector<Placed> models;
    std::vector<Region> regions;
    std::vector<MaskId> maskParents;
    std::vector<MaskShape> shapes;
    std::vector<View> views;
    std::vector<uint32_t> order;
    std::vector<uint32_t> kept;  ///< scratch of Cut
};

}  // namespace engine
