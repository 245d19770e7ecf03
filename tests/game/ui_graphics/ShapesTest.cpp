#include "engine/render/Graphics.h"
#include "game/ui_graphics/BubbleImage.h"
#include "game/ui_graphics/DistortedImage.h"
#include "game/ui_graphics/DistortedSprite.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

namespace {

/// A frame of 10 (left), 20 (bottom), 30 (right) and 40 pixels (top) around a middle of 60 x 40, in a corner of its
/// texture.
Ref<Sprite> FrameSprite() {
    const Ref<Sprite> frame = Make<Sprite>();
    frame->size = {100, 100};
    frame->border = {10, 20, 30, 40};
    frame->uvMin = {0, 0.5f};
    frame->uvMax = {0.5f, 0};
    return frame;
}

struct Area {
    Vec2 low{1e9f}, high{-1e9f};
    float covered = 0;  // by triangles, those that overlap counted twice
};

Area Measure(const Mesh& mesh) {
    Area area;
    for (const Vertex& vertex : mesh.vertices) {
        EXPECT_TRUE(std::isfinite(vertex.position.x) && std::isfinite(vertex.position.y));
        area.low = glm::min(area.low, Vec2(vertex.position));
        area.high = glm::max(area.high, Vec2(vertex.position));
    }
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const auto at = [&](size_t corner) { return mesh.vertices[mesh.indices[i + corner]].position; };
        area.covered += std::abs(glm::cross(at(1) - at(0), at(2) - at(0)).z) / 2;
    }
    return area;
}

/// Where in the texture the mesh shows at a place; the last triangle there counts.
Vec2 TextureAt(const Mesh& mesh, Vec2 place) {
    Vec2 found(-1);
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const Vertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                     &c = mesh.vertices[mesh.indices[i + 2]];
        const glm::mat3 corners({Vec2(a.position), 1}, {Vec2(b.position), 1}, {Vec2(c.position), 1});
        if (std::abs(glm::determinant(corners)) < 1e-3f) continue;
        const Vec3 parts = glm::inverse(corners) * Vec3(place, 1);
        if (parts.x >= -1e-4f && parts.y >= -1e-4f && parts.z >= -1e-4f)
            found = a.uv * parts.x + b.uv * parts.y + c.uv * parts.z;
    }
    return found;
}

class ShapesTest : public EngineTest {
protected:
    template <class T> Ref<T> Show(std::string_view fields, Vec2 size = {300, 200}) {
        Graphics::Current().sprites.Add("frame", FrameSprite());
        const std::string layout =
            fmt::format("Canvas anchor=fill\n  .Canvas\n  Shape size={}x{}\n    {}\n", size.x, size.y, fields);
        World::Current().BuildLayout(*Layout::Parse(layout, "test"), nullptr);
        EXPECT_THAT(problems, testing::IsEmpty());
        return FindFirst<T>();
    }
    template <class T> Mesh Built(const Ref<T>& shape) {
        Mesh mesh;
        shape->Build(mesh);
        return mesh;
    }
};

TEST_F(ShapesTest, AFrameLiesOutsideOfItsCornersAndRepeatsTheBorder) {
    const auto image = Show<DistortedImage>(
        ".DistortedImage sprite=frame tl=5,5,0 innerColor=#ff000080 fixControlPointsToRectCorners");
    const Mesh mesh = Built(image);
    const Area area = Measure(mesh);
    EXPECT_EQ(area.low, Vec2(-160, -120));
    EXPECT_EQ(area.high, Vec2(180, 140));
    EXPECT_NEAR(area.covered, 340 * 260, 1) << "without a gap, without anything twice";
    EXPECT_EQ(mesh.vertices.size(), 4 * (5 + 5 + 5 + 5 + 4 + 1)) << "300 and 200 are five tiles of 60 and of 40";
    EXPECT_EQ(mesh.vertices.back().color, Pack({1, 0, 0, 128 / 255.0f}));
    EXPECT_EQ(mesh.vertices.front().color, Pack({}));

    struct Case {
        Vec2 place, texture;  // the texture's place in pixels of the sprite, from its lower left
    };
    for (const auto& [place, texture] :
         {Case{{-155, -110}, {5, 10}}, Case{{-150 + 75, -110}, {10 + 15, 10}}, Case{{160, -100 + 50}, {80, 30}},
          Case{{150 - 75, 130}, {70 - 15, 90}}, Case{{-155, 0}, {5, 40}}, Case{{0, 0}, {40, 40}}})
        EXPECT_LT(glm::distance(TextureAt(mesh, place), Vec2(texture.x, 100 - texture.y) / 200.f), 0.001f)
            << place.x << ", " << place.y;
}

TEST_F(ShapesTest, ABandRunsAlongItsCorners) {
    const auto image = Show<DistortedImage>(
        ".DistortedImage sprite=frame implementation=CreateMesh2 outlineWidth=20 bl=0,0,0 br=250,0,0 tr=250,150,0 "
        "tl=0,150,0");
    const Mesh mesh = Built(image);
    const Area area = Measure(mesh);
    EXPECT_EQ(area.low, Vec2(-10, -10));
    EXPECT_EQ(area.high, Vec2(260, 160));
    EXPECT_NEAR(area.covered, 270 * 170, 1);
    EXPECT_EQ(mesh.vertices.size(), 16 + 4 * (3 + 2 + 3 + 2) + 6u) << "corners, tiles of 100, two triangles inside";
    EXPECT_LT(glm::distance(mesh.vertices[16].position, Vec3(240, 10, 0)), 0.01f)
        << "the lower side begins on the right";
    // Its outer side shows the sprite's outer rim on all four sides.
    for (const auto& [place, rim] : {std::pair(Vec2(60, -9.9f), 1), std::pair(Vec2(259.9f, 60), 0),
                                     std::pair(Vec2(60, 159.9f), 1), std::pair(Vec2(-9.9f, 60), 0)}) {
        const Vec2 texture = TextureAt(mesh, place) * 200.f;
        EXPECT_LT(std::min(texture[rim], 100 - texture[rim]), 0.3f) << place.x << ", " << place.y;
    }
}

TEST_F(ShapesTest, OddCornersAndSpritesDoNoHarm) {
    const auto image = Show<DistortedImage>(".DistortedImage outlineWidth=20");
    for (const Ref<Sprite>& sprite : {Ref<Sprite>(), FrameSprite(), [] {
                                          const Ref<Sprite> border = FrameSprite();
                                          border->border = {50, 50, 50, 50};  // nothing in the middle to repeat
                                          return border;
                                      }()})
        for (const auto& [tr, tl] :
             {std::pair(Vec3(0), Vec3(0)), std::pair(Vec3(200, 0, 0), Vec3(100, 0, 0)),
              std::pair(Vec3(100, 100, 0), Vec3(100, 100, 0)), std::pair(Vec3(50, 10, 0), Vec3(0, 100, 0))})
            for (const int implementation : {0, 1}) {
                image->sprite = sprite;
                image->br = {100, 0, 0};
                image->tr = tr;
                image->tl = tl;
                image->implementation = DistortedImage::Implementation(implementation);
                const Area area = Measure(Built(image));
                EXPECT_LT(glm::distance(area.low, area.high), 1000) << "a corner that runs away";
            }
    image->implementation = DistortedImage::Implementation(7);
    EXPECT_TRUE(Built(image).Empty());
}

TEST_F(ShapesTest, ASpriteInTheSceneChangesWhenAsked) {
    const auto sprite = Show<DistortedSprite>(
        R"(.DistortedSprite distortedImageRenderer={"sprite":"frame","br":[90,0,0],"tr":[90,90,0],"tl":[0,90,0]})");
    EXPECT_EQ(Measure(sprite->mesh).high, Vec2(120, 130));
    EXPECT_EQ(sprite->sprite, sprite->distortedImageRenderer.sprite);
    sprite->tr({200, 90, 0});
    sprite->br({200, 0, 0});
    EXPECT_EQ(Measure(sprite->mesh).high, Vec2(120, 130));
    sprite->CreateGeometry();
    EXPECT_EQ(Measure(sprite->mesh).high, Vec2(230, 130));
}

TEST_F(ShapesTest, ABubbleIsARectangleUntilItsSidesAreBent) {
    const auto bubble = Show<BubbleImage>(".BubbleImage sprite=frame");
    const Area plain = Measure(Built(bubble));
    EXPECT_LT(glm::distance(plain.low, Vec2(-150, -100)), 0.01f);
    EXPECT_LT(glm::distance(plain.high, Vec2(150, 100)), 0.01f);
    EXPECT_NEAR(plain.covered, 300 * 200, 1);

    bubble->bottomLeft.controlPoint2.x = 0.2f;  // the lower side, outwards from its left half
    Area bent = Measure(Built(bubble));
    EXPECT_LT(bent.low.y, -120);
    EXPECT_GT(bent.covered, 300 * 205);
    bubble->bottomLeft = {};
    bubble->bottomLeft.controlPoint1.x = 0.2f;  // the left side, inwards
    EXPECT_LT(Measure(Built(bubble)).covered, 300 * 199);

    bubble->bottomLeft = {};
    bubble->bottomLeft.maxScale = 0.5f;
    const Mesh round = Built(bubble);
    EXPECT_LT(TextureAt(round, {-149, -99}).x, 0) << "nothing is left at the corner itself";
    EXPECT_GT(TextureAt(round, {-144, -89}).x, 0) << "half way to the middle it begins";
    bubble->bottomLeft = {};

    // What is smaller than its borders keeps its size.
    bubble->GetObject().SetSize({20, 30});
    EXPECT_NEAR(Measure(Built(bubble)).covered, 20 * 30, 0.1f);
    bubble->sprite = nullptr;
    EXPECT_TRUE(Built(bubble).Empty());
}

}  // namespace
