#include "engine/render/DrawList.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/render/Graphics.h"

namespace engine {
namespace {

const Sprite Plain;

/// A sprite of a texture that lives elsewhere.
Sprite Showing(const Texture& texture) {
    return Sprite(std::shared_ptr<const Texture>(std::shared_ptr<void>(), &texture));
}

TEST(DrawList, OneOrderForEverything) {
    DrawList list;
    Texture textures[5];
    const Sorting places[] = {{1, 0}, {0, 5}, {0, -3}, {1, 0}, {0, 5}};
    Mesh mesh;
    mesh.Quad({{0, 0}, {1, 1}}, {0, 0}, {1, 1}, 0xffffffff);
    for (size_t i = 0; i < 5; ++i) {
        const DrawStyle style{.sorting = places[i], .texture = &textures[i]};
        if (i % 2)
            list.Add(mesh, Mat4(1), style);
        else
            list.Add(Showing(textures[i]), {{0, 0}, {1, 1}}, Mat4(1), style);
    }
    std::vector<long> drawn;
    for (const uint32_t number : list.Sorted()) drawn.push_back(list.Commands()[number].texture - textures);
    EXPECT_EQ(drawn, (std::vector<long>{2, 1, 4, 0, 3}));
}

TEST(DrawList, ClipsCutWhatReachesOut) {
    const auto span = [](const DrawList& list) {
        return list.Commands().empty() ? Rect{}
                                       : Rect{list.Commands()[0].min, list.Commands()[0].max - list.Commands()[0].min};
    };
    const Rect whole{{0, 0}, {100, 100}};
    // A depth scale of 0 is common.
    const Mat4 flat = glm::scale(Mat4(1), Vec3(1, 1, 0));
    const struct {
        Rect clip, inner, expected;
    } cases[] = {{{{-5, -5}, {200, 200}}, whole, whole},
                 {{{20, 30}, {200, 200}}, whole, {{20, 30}, {80, 70}}},
                 {{{20, 30}, {200, 200}}, {{0, 0}, {50, 50}}, {{20, 30}, {30, 20}}},
                 {{{20, 30}, {20, 20}}, {{60, 60}, {50, 50}}, {}},
                 {{{200, 0}, {20, 20}}, whole, {}},
                 {{{20, 30}, {0, 20}}, whole, {}}};
    for (const auto& [clip, inner, expected] : cases) {
        DrawList list;
        const ClipId outer = list.Clip(clip, flat);
        list.Add(Plain, whole, flat, {.clip = list.Clip(inner, flat, outer)});
        EXPECT_LT(glm::distance(span(list).Min(), expected.Min()), 0.001f) << clip.position.x << " " << clip.size.x;
        EXPECT_LT(glm::distance(span(list).Max(), expected.Max()), 0.001f) << clip.position.x << " " << clip.size.x;
    }
}

/// A small picture, in pixels from its lower left corner.
class PictureTest : public testing::Test {
protected:
    static constexpr int Size = 64;
    PictureTest() : graphics({.mode = Graphics::Mode::Offscreen, .width = Size, .height = Size}) {}

    void Fill(Rect rect, DrawStyle style) {
        style.overlay = true;
        graphics.list.Add(Plain, rect, Mat4(1), style);
    }
    void Shape(MaskId mask, Rect rect) {
        Mesh mesh;
        mesh.Quad(rect, {0, 0}, {1, 1}, 0xffffffff);
        graphics.list.AddShape(mask, mesh, Mat4(1), nullptr);
    }
    void Draw() { picture = graphics.TakePicture(); }
    /// As 0xrrggbb.
    uint32_t At(int x, int y) const {
        const uint8_t* pixel = picture.At(x, Size - 1 - y);
        return uint32_t(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
    }

    Graphics graphics;
    Bitmap picture;
    const Rect all{{0, 0}, {Size, Size}}, left{{0, 0}, {32, 64}}, low{{0, 0}, {64, 32}};
};

TEST_F(PictureTest, LaysThingsOverEachOther) {
    Fill(left, {.sorting = {0, 2}, .tint = {1, 0, 0, 0.5f}});
    Fill(low, {.sorting = {0, 3}, .tint = {0, 0, 1, 1}, .additive = true});
    Fill(all, {.sorting = {0, 1}, .tint = {0, 1, 0, 1}});
    Draw();
    EXPECT_EQ(At(48, 48), 0x00ff00u);
    EXPECT_EQ(At(16, 48) >> 16, 0x80u);
    EXPECT_EQ(At(48, 16), 0x00ffffu);
}

TEST_F(PictureTest, CamerasSeeTheirLayersIntoTheirTargets) {
    RenderTexture target(Size, Size);
    const Mat4 camera = glm::ortho(0.f, 64.f, 0.f, 64.f, -10.f, 10.f);
    graphics.list.Add({.matrix = camera, .layers = 1 << 3, .clearColor = true, .background = {0, 0, 1, 1}});
    graphics.list.Add({.matrix = camera,
                       .layers = 1 << 5,
                       .order = 7,
                       .clearColor = true,
                       .background = {0, 0, 0, 0},
                       .target = &target});
    graphics.list.Add(Plain, left, Mat4(1), {.layer = 3, .tint = {1, 0, 0, 1}});
    graphics.list.Add(Plain, low, Mat4(1), {.layer = 5, .tint = {0, 1, 0, 1}});
    // The texture is drawn before the views that show it, whatever their order.
    graphics.list.Add(Showing(target), {{32, 32}, {32, 32}}, Mat4(1), {.layer = 3});
    Draw();
    EXPECT_EQ(At(16, 16), 0xff0000u);
    EXPECT_EQ(At(48, 16), 0x0000ffu);
    EXPECT_EQ(At(48, 40), 0x00ff00u) << "lower half of the texture";
    EXPECT_EQ(At(48, 56), 0x0000ffu) << "its upper half is clear";
}

TEST_F(PictureTest, SolidThingsHideWhatIsBehindAndGlassDoesNot) {
    const auto sheet = [](Rect rect, float depth, Color color) {
        Mesh mesh;
        mesh.Quad(rect, {0, 0}, {1, 1}, Pack(color));
        for (Vertex& vertex : mesh.vertices) vertex.position.z = depth;
        return Model(std::move(mesh));
    };
    Material solid, glass;
    glass.queue = 3000;
    const Model near = sheet(left, 1, {1, 0, 0}), far = sheet(all, 5, {0, 1, 0}), pane = sheet(low, 0, {0, 0, 1, 0.5f}),
                behind = sheet(all, 3, {0, 0, 1, 0.5f});
    graphics.list.Add({.matrix = glm::orthoLH(0.f, 64.f, 0.f, 64.f, -10.f, 10.f), .clearColor = true});
    // Glass comes after all that is solid, whoever was first, and a thing may be turned inside out by its scale.
    graphics.list.Add(pane, 0, Mat4(1), {.material = &glass});
    graphics.list.Add(behind, 0, Mat4(1), {.material = &glass});
    graphics.list.Add(near, 0, Mat4(1), {.material = &solid});
    graphics.list.Add(far, 0, glm::scale(glm::translate(Mat4(1), Vec3(64, 0, 0)), Vec3(-1, 1, 1)),
                      {.material = &solid});
    Draw();
    EXPECT_EQ(At(16, 48), 0xff0000u);
    EXPECT_EQ(At(16, 16), 0x7f0080u);
    EXPECT_EQ(At(48, 48), 0x007f80u);
    EXPECT_EQ(At(48, 16) >> 8 & 0xff, 0x3fu) << "through both panes";
}

TEST_F(PictureTest, MasksLetThroughAndKeepOut) {
    const MaskId outer = graphics.list.Mask(), inner = graphics.list.Mask(outer);
    Shape(outer, left);
    Shape(outer, {{0, 0}, {16, 16}});  // shapes that overlap count once
    Shape(inner, low);
    Fill(all, {.sorting = {0, 1}, .tint = {1, 0, 0, 1}, .mask = inner});
    Fill(all, {.sorting = {0, 2}, .tint = {0, 1, 0, 1}, .mask = inner, .outsideMask = true});
    Draw();
    EXPECT_EQ(At(8, 8), 0xff0000u);
    EXPECT_EQ(At(24, 24), 0xff0000u);
    EXPECT_EQ(At(16, 48), 0x00ff00u);
    EXPECT_EQ(At(48, 16), 0u);
    EXPECT_EQ(At(48, 48), 0u);
}

TEST_F(PictureTest, BlursOnlyWhatLiesBelow) {
    Fill(left, {.sorting = {0, 1}});
    graphics.list.AddBlur(60, {.sorting = {0, 2}, .overlay = true});
    Fill({{48, 0}, {16, 64}}, {.sorting = {0, 3}, .tint = {0, 1, 0, 1}});
    Draw();
    EXPECT_GT(At(34, 32), 0x202020u);
    EXPECT_LT(At(29, 32), 0xe0e0e0u);
    EXPECT_EQ(At(49, 32), 0x00ff00u);
}

/// Each change shows in the very next picture, though pictures of what stays the same are kept.
TEST_F(PictureTest, AKeptPictureIsNeverOld) {
    Mesh sheet;
    sheet.Quad({{8, 8}, {48, 48}}, {0, 0}, {1, 1}, 0xffffffff, PackNormal({0, 0, -1}));
    const Ref<Model> solid = Make<Model>(sheet);
    Bitmap pixel(1, 1);
    std::ranges::fill(pixel.pixels, uint8_t(255));
    Texture texture(pixel);
    MaterialValues values;
    values.Set("brightness", 1.f);
    View view{.matrix = glm::ortho(0.f, 64.f, 0.f, 64.f, -10.f, 10.f), .clearColor = true};
    Color tint{1, 1, 1, 1};
    Rect flat{{0, 0}, {16, 16}};
    bool isSolidShown = true;
    Mat4 place(1);

    const auto draw = [&] {
        graphics.list.Add(view);
        if (isSolidShown) graphics.list.Add(*solid, 0, place, {.tint = tint});
        graphics.list.Add(Showing(texture), flat, Mat4(1), {.sorting = {0, 1}, .values = &values});
        Fill({{60, 60}, {4, 4}}, {.tint = {1, 0, 0, 1}});
        Draw();
        return picture.pixels;
    };
    const std::function<void()> changes[] = {
        [&] { view.matrix = glm::ortho(0.f, 80.f, 0.f, 64.f, -10.f, 10.f); },
        [&] { view.background = {0, 0.5f, 0, 1}; },
        [&] { tint = {1, 0, 1, 1}; },
        [&] { place = glm::translate(place, {3, 0, 0}); },
        [&] { flat.size.x = 20; },
        [&] { values.Set("brightness", 0.5f); },
        [&] {
            pixel.pixels[0] = 0;
            texture.Set(pixel);
        },
        [&] {
            pixel.pixels[1] = 0;
            texture.SetPart(0, 0, pixel);
        },
        [&] { graphics.list.light.sun = {0, 0, 1, 1}; },
        [&] { isSolidShown = false; },
    };
    auto last = draw();
    for (size_t i = 0; i < std::size(changes); ++i) {
        for (int frame = 0; frame < 3; ++frame) ASSERT_EQ(draw(), last) << "frame " << frame << " before change " << i;
        EXPECT_EQ(graphics.DrawCalls(), 1) << "only what lies over it";
        changes[i]();
        const auto now = draw();
        EXPECT_NE(now, last) << "change " << i;
        last = now;
    }
}

TEST_F(PictureTest, ThingsApartShareDrawCalls) {
    Bitmap red(1, 1);
    red.pixels = {255, 0, 0, 255};
    const Texture other(red);
    for (int i = 0; i < 10; ++i) {  // ten buttons, each with a sign on it
        const Rect rect{{float(i * 6), 0}, {5, 5}};
        Fill(rect, {});
        Fill(rect, {.texture = &other});
        graphics.list.Add(Showing(other), rect, Mat4(1), {.overlay = true});
    }
    Draw();
    EXPECT_EQ(graphics.DrawCalls(), 2);
    EXPECT_EQ(At(2, 2), 0xff0000u);
    EXPECT_EQ(At(56, 2), 0xff0000u);
}

TEST_F(PictureTest, AMissingSpriteIsPlainToSee) {
    graphics.list.Add(*graphics.sprites.Get("no/such"), all, Mat4(1), {.overlay = true});
    Draw();
    EXPECT_EQ(At(5, 5) & 0xff, At(5, 5) >> 16);
    EXPECT_GT(At(5, 5) >> 16, 0x80u);
    EXPECT_EQ(At(5, 5) >> 8 & 0xff, 0u);
}

TEST(Graphics, WorksWithoutAnyDevice) {
    Graphics graphics({.mode = Graphics::Mode::None});
    EXPECT_FALSE(graphics.Drawing());
    graphics.list.Add(Plain, {{0, 0}, {1, 1}}, Mat4(1), {});
    graphics.Draw();
    EXPECT_TRUE(graphics.list.Commands().empty());
    EXPECT_TRUE(graphics.TakePicture().Empty());
    graphics.Resize(800, 600);
    EXPECT_EQ(graphics.Width(), 800);
}

}  // namespace
}  // namespace engine
