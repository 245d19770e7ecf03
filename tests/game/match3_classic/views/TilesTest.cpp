#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/views/tiles/SlotsRendererPool.h"
#include "game/match3_classic/views/tiles/TiledSpriteRenderer.h"
#include "game/match3_classic/views/tiles/TilesRenderer.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

namespace QzMatch3 {

struct Tiles : EngineTest {
    static LevelDefinition Level(std::string_view drawing) {
        LevelDefinition level;
        LevelDrawing::Draw(level, drawing);
        return level;
    }
    static float Area(const Mesh& mesh) {
        float area = 0;
        for (size_t i = 0; i < mesh.vertices.size(); i += 4) {
            const Vec3 size = mesh.vertices[i + 2].position - mesh.vertices[i].position;
            area += size.x * size.y;
        }
        return area;
    }
    /// Those that show the middle of the frame's picture.
    static int InnerCorners(const Mesh& mesh) {
        int count = 0;
        for (size_t i = 0; i < mesh.vertices.size(); i += 4) {
            const Vec2 middle = (mesh.vertices[i].uv + mesh.vertices[i + 2].uv) / 2.f - 0.5f;
            count += std::abs(middle.x) < 0.2f && std::abs(middle.y) < 0.2f;
        }
        return count;
    }
};

TEST_F(Tiles, OutlinesCloseAroundEveryShapeWithoutOverlap) {
    const float b = 0.25f, o = 0.05f;
    // A band around a shape with one rim, which is pulled inward.
    const auto band = [&](float rim) { return (rim - 8 * o) * b + 4 * b * b; };
    struct Case {
        const char* drawing;
        bool apart;
        size_t quads;
        int innerCorners;
        float area;
    };
    for (const Case& one : {Case{"r", false, 8, 0, band(4)}, Case{"r g", false, 10, 0, band(6)},
                            Case{"r g \n g r", true, 12, 0, band(8)}, Case{"r # \n g r", false, 14, 1, band(8)},
                            Case{"g r \n r #", true, 14, 1, band(8)}, Case{"r # \n # r", false, 16, 2, band(8)},
                            Case{"# r \n r #", true, 16, 0, 2 * band(4)}, Case{"# #", false, 0, 0, 0}}) {
        SCOPED_TRACE(one.drawing);
        const auto outline = NewObject("Outline")->Add<TilesBorderRenderer>();
        outline->borderOffset = o;
        outline->dontConnectDiagonalSlots = one.apart;
        outline->ShowBorderOnLevel(Level(one.drawing));
        EXPECT_EQ(outline->mesh.vertices.size(), one.quads * 4);
        EXPECT_EQ(InnerCorners(outline->mesh), one.innerCorners);
        EXPECT_NEAR(Area(outline->mesh), one.area, 1e-4f);
    }
}

TEST_F(Tiles, AFloorStopsShortOfItsFreeSidesWhenCellsStandApart) {
    const auto floor = NewObject("Floor")->Add<TilesBorderRenderer>();
    floor->borderOffset = 0.1f;
    floor->ShowSlotsOnLevel(Level("r # \n g r"));
    EXPECT_NEAR(Area(floor->mesh), 3, 1e-4f);
    floor->dontConnectDiagonalSlots = true;
    floor->ShowSlotsOnLevel(Level("r # \n g r"));
    EXPECT_NEAR(Area(floor->mesh), 2 * 1.8f * 0.8f - 0.8f * 0.8f, 1e-4f);
    EXPECT_EQ(floor->mesh.vertices.size(), 4 * (1 + 1 + 3u)) << "the ends are one quad each; the bend has a notch";
    floor->ShowSlotsOnLevel(Level("r"));
    EXPECT_LT(glm::distance(floor->mesh.vertices[0].uv, Vec2(0.1f)), 1e-5f);
}

TEST_F(Tiles, AListOfCellsAnswersForAnyPlaceAndCanBeginAnew) {
    ListSlotsProvider cells;
    cells.AddSlot({{1, 2}, true});
    cells.AddSlot({{1, 2}, false});
    EXPECT_TRUE(cells.IsOccupiedSlot({1, 2})) << "the first counts";
    EXPECT_EQ(cells.GetSlot({-3, 9}), (RenderSlotsProvider::Slot{{-3, 9}}));
    cells.Clear();
    EXPECT_FALSE(cells.ContainsPosition({1, 2}));
}

TEST_F(Tiles, ALevelsOwnFrameIsThePlainOutline) {
    const LevelDefinition level = Level("r # g \n # r b");
    const auto tiles = NewObject("Tiles")->Add<TilesRenderer>();
    const auto outline = NewObject("Outline")->Add<TilesBorderRenderer>();
    tiles->Show(level);
    outline->ShowBorderOnLevel(level);
    EXPECT_NEAR(Area(tiles->mesh), 4, 1e-4f);
    EXPECT_NEAR(Area(tiles->frameMesh), Area(outline->mesh) + 4, 1e-4f) << "it also lies below the floor";
}

TEST_F(Tiles, AStripThatRunsStaysWholeAndInsideItsSprite) {
    const auto strip = NewObject("Strip")->Add<TiledSpriteRenderer>();
    strip->ClearAndInit(1);
    strip->DrawRectangle({{0, 0}, {1, 3}}, {{0, 0}, {1, 3}});
    strip->SetTextureOffset(-0.25f);
    EXPECT_NEAR(Area(strip->mesh), 3, 1e-4f);
    EXPECT_FLOAT_EQ(strip->mesh.vertices[0].uv.y, 0.75f);
    for (const Vertex& vertex : strip->mesh.vertices) EXPECT_TRUE(vertex.uv.y >= 0 && vertex.uv.y <= 1);
}

TEST_F(Tiles, AnOutlineThatIsReturnedTwiceIsLentOnce) {
    const auto pool =
        app.world
            ->BuildLayout(
                *Layout::Parse(
                    "Pool\n  .SlotsRendererPool parent=. prefab=One\n  One active=false\n    .TilesBorderRenderer",
                    "test"),
                nullptr)
            ->Get<SlotsRendererPool>();
    const auto first = pool->Next();
    pool->ReturnRenderer(first);
    pool->ReturnRenderer(first);
    EXPECT_FALSE(first->IsActive());
    EXPECT_EQ(pool->Next(), first);
    EXPECT_FALSE(pool->Next() == first);
}

}  // namespace QzMatch3
