#include "engine/render/Sprite.h"

#include <filesystem>
#include <fstream>

namespace engine {
namespace {

struct Span {
    Vec2 low{1e9f}, high{-1e9f};
};
Span SpanOf(const Mesh& mesh) {
    Span span;
    for (const Vertex& vertex : mesh.vertices) {
        span.low = glm::min(span.low, Vec2(vertex.position));
        span.high = glm::max(span.high, Vec2(vertex.position));
    }
    return span;
}
float Area(const Mesh& mesh) {
    float area = 0;
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const auto at = [&](size_t n) { return Vec2(mesh.vertices[mesh.indices[i + n]].position); };
        const Vec2 a = at(1) - at(0), b = at(2) - at(0);
        area += std::abs(a.x * b.y - a.y * b.x) / 2;
    }
    return area;
}
/// The picture's place that shows at a position.
std::optional<Vec2> UvAt(const Mesh& mesh, Vec2 position) {
    for (size_t i = 0; i < mesh.vertices.size(); i += 4) {
        const Vertex &low = mesh.vertices[i], &high = mesh.vertices[i + 2];
        const Vec2 from(low.position), size = Vec2(high.position) - from, part = (position - from) / size;
        if (part.x >= 0 && part.y >= 0 && part.x <= 1 && part.y <= 1) return glm::mix(low.uv, high.uv, part);
    }
    return {};
}

// 40 x 40 in the middle of a texture of 100 x 100.
struct FramedSprite : Sprite {
    FramedSprite() {
        uvMin = {0.2f, 0.6f};
        uvMax = {0.6f, 0.2f};
        size = {40, 40};
        border = {10, 5, 10, 15};
    }
} const Framed;
struct PlainSprite : Sprite {
    PlainSprite() { size = {40, 40}; }
} const Plain;

TEST(SpriteShapes, ASlicedSpriteKeepsItsBorders) {
    Mesh mesh;
    AddSliced(mesh, Framed, {{100, 100}, {200, 100}});
    EXPECT_EQ(mesh.vertices.size(), 36u);
    EXPECT_FLOAT_EQ(Area(mesh), 20000);
    const struct {
        Vec2 position, pixel;  // the pixel counts from the sprite's lower left corner
    } cases[] = {{{105, 102}, {5, 2}}, {{295, 195}, {35, 35}}, {{200, 102}, {20, 2}}, {{200, 145}, {20, 15}}};
    for (const auto& [position, pixel] : cases) {
        const auto uv = UvAt(mesh, position);
        ASSERT_TRUE(uv);
        EXPECT_NEAR(uv->x, 0.2f + pixel.x / 100, 1e-5f) << position.x;
        EXPECT_NEAR(uv->y, 0.6f - pixel.y / 100, 1e-5f) << position.x;
    }
    mesh.Clear();
    AddSliced(mesh, Framed, {{0, 0}, {200, 100}}, {}, false);
    EXPECT_FLOAT_EQ(Area(mesh), 20000 - 180 * 80);
}

TEST(SpriteShapes, BordersShrinkWhenThereIsNoRoom) {
    Mesh mesh;
    AddSliced(mesh, Framed, {{0, 0}, {10, 10}});
    EXPECT_NEAR(Area(mesh), 100, 0.01f);
    EXPECT_EQ(SpanOf(mesh).high, Vec2(10, 10));
    mesh.Clear();
    AddSliced(mesh, Framed, {{0, 0}, {0, 0}});
    EXPECT_FLOAT_EQ(Area(mesh), 0);
}

TEST(SpriteShapes, AMiddleWithoutRoomIsCutUnlessItHasAShape) {
    struct RibbonSprite : FramedSprite {
        RibbonSprite() { border = {5, 5, 5, 5}; }
    };
    const struct {
        const Sprite& sprite;
        float border, shown;  // how much of the picture stands in the middle
    } cases[] = {{Framed, 10, 12}, {RibbonSprite(), 5, 30}};
    for (const auto& [sprite, border, shown] : cases) {
        Mesh mesh;
        AddSliced(mesh, sprite, {{0, 0}, {2 * border + 12, 100}});
        const auto from = UvAt(mesh, {border + 0.001f, 50}), to = UvAt(mesh, {border + 11.999f, 50});
        ASSERT_TRUE(from && to);
        EXPECT_NEAR((to->x - from->x) * 100, shown, 0.1f);
    }
}

TEST(SpriteShapes, TilesRepeatAndEndCut) {
    Mesh mesh;
    AddTiled(mesh, Plain, {{0, 0}, {100, 40}});
    EXPECT_EQ(mesh.vertices.size(), 12u);
    EXPECT_FLOAT_EQ(Area(mesh), 4000);
    EXPECT_NEAR(UvAt(mesh, {90, 20})->x, 0.25f, 1e-5f);
    mesh.Clear();
    AddTiled(mesh, Plain, {{0, 0}, {1e6f, 1e6f}});
    EXPECT_LT(mesh.vertices.size(), 100u) << "a tiny tile must not drown the frame";
}

TEST(SpriteShapes, AFilledSpriteShowsItsPart) {
    for (const FillDirection direction : {FillDirection::Horizontal, FillDirection::Vertical, FillDirection::Radial})
        for (const bool reversed : {false, true})
            for (const float amount : {0.f, 0.125f, 0.25f, 0.5f, 0.625f, 1.f, 1.5f}) {
                Mesh mesh;
                AddFilled(mesh, Plain, {{0, 0}, {100, 100}},
                          {.direction = direction, .amount = amount, .reversed = reversed});
                EXPECT_NEAR(Area(mesh), 10000 * std::min(amount, 1.f), 1) << int(direction) << reversed << amount;
            }
    Mesh quarter;
    AddFilled(quarter, Plain, {{0, 0}, {100, 100}}, {.direction = FillDirection::Radial, .amount = 0.25f});
    EXPECT_NEAR(SpanOf(quarter).low.x, 50, 0.01f) << "clockwise from the top";
    EXPECT_NEAR(SpanOf(quarter).low.y, 50, 0.01f);
    Mesh bar;
    AddFilled(bar, Framed, {{0, 0}, {200, 40}}, {.amount = 0.5f});
    EXPECT_FLOAT_EQ(SpanOf(bar).high.x, 100);
    EXPECT_NEAR(UvAt(bar, {5, 20})->x, 0.25f, 1e-5f) << "a bar's rounded end is not stretched";
}

TEST(SpriteLibrary, DamagedListsLeaveWhatIsGood) {
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "sprite_library_test";
    std::filesystem::create_directories(folder);
    Bitmap(20, 10).SavePng(folder / "page.png");
    const auto write = [&](std::string_view text) { std::ofstream(folder / "sprites.json") << text; };

    SpriteLibrary library;
    EXPECT_FALSE(library.Load(folder / "nowhere.json"));
    write(R"({"pages": ["page.png", "lost.png"], "sprites": {
        "good": {"page": 0, "rect": [10, 0, 10, 10], "border": [2, 2, 2, 2], "scale": 2},
        "lost": {"page": 1, "rect": [0, 0, 5, 5]}, "far": {"page": 7, "rect": [0, 0, 5, 5]}, "bad": {"page": "x"}}})");
    EXPECT_FALSE(library.Load(folder / "sprites.json"));
    const Ref<Sprite> good = library.Find("good");
    ASSERT_TRUE(good);
    EXPECT_EQ(good->size, Vec2(5, 5));
    EXPECT_EQ(good->border, Vec4(1));
    EXPECT_EQ(good->uvMin, Vec2(0.5f, 1));
    for (const char* name : {"lost", "far", "bad"}) {
        EXPECT_FALSE(library.Find(name)) << name;
        EXPECT_TRUE(library.Get(name)->texture) << "a placeholder";
    }
    write("{\"pages\": [\"page.png\"], \"spri");
    EXPECT_FALSE(library.Load(folder / "sprites.json"));
    EXPECT_EQ(library.Find("good"), good);
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace engine
