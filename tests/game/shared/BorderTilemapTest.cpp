#include "game/shared/view/BorderTilemap.h"

#include "engine/core/World.h"
#include "tests/engine/EngineTest.h"

class BorderTilemapTest : public engine::EngineTest {
protected:
    /// Cells of 2 x 2 units, drawn as text with the top row first.
    struct Drawn : RenderSlotsProvider {
        std::vector<std::string> rows;

        engine::Vec2 StartPosition(float) const override { return {10, 20}; }
        Slot GetSlot(IntVector2 at) const override {
            const int row = int(rows.size()) - 1 - at.y;
            return {at, row >= 0 && row < int(rows.size()) && at.x >= 0 && at.x < int(rows[row].size()) &&
                            rows[row][at.x] == 'x'};
        }
        std::vector<Slot> GetAllSlots() const override {
            std::vector<Slot> slots;
            for (int y = 0; y < int(rows.size()); ++y)
                for (int x = 0; x < int(rows[0].size()); ++x) slots.push_back(GetSlot({x, y}));
            return slots;
        }
    };
    engine::Ref<BorderTilemapRenderer> Show(const char* tiles, std::vector<std::string> rows) {
        const auto renderer = engine::NewObject("Border")->Add<BorderTilemapRenderer>();
        renderer->slotSize = 2;
        renderer->tilemap = engine::Make<BorderTilemap>();
        engine::Reading reading{.where = "tiles"};
        BorderTilemap::Fields().Read(renderer->tilemap.operator->(), engine::Data::Parse(tiles), reading);
        Drawn cells;
        cells.rows = std::move(rows);
        renderer->ShowBorder(cells);
        return renderer;
    }
};

TEST_F(BorderTilemapTest, EachQuarterTakesTheFirstTileThatFits) {
    const auto border = Show(R"({"uvSize": [0.25, 0.25], "tiles": [
        {"rowColumnInTileMap": {"x": 1, "y": 2}, "positions": [{"position": "BottomLeft", "conditions": [{"offset": {"x": -1, "y": 0}, "conditionEnum": "Empty"}]}]},
        {"rowColumnInTileMap": {"x": 3, "y": 0}, "positions": [{"position": "BottomLeft"}, {"position": "TopRight", "conditions": [{"offset": {"x": 1, "y": 0}}]}]}]})",
                             {".x", "xx"});
    // Three lower left quarters, and one upper right one that has a neighbour on its right.
    ASSERT_EQ(border->mesh.vertices.size(), 16u);
    const engine::Vertex& first = border->mesh.vertices[0];
    EXPECT_EQ(first.position, engine::Vec3(10, 20, 0));
    EXPECT_FLOAT_EQ(first.uv.x, 0.2525f);
    EXPECT_FLOAT_EQ(first.uv.y, 0.5025f);
    EXPECT_FLOAT_EQ(border->mesh.vertices[4].uv.x, 0.7525f) << "the second cell has a neighbour on its left";
    EXPECT_EQ(border->mesh.vertices[12].position, engine::Vec3(11, 21, 0));
}

TEST_F(BorderTilemapTest, PartsOfTheSheetCanLieAnywhere) {
    const auto border = Show(R"({"uvSize": [1, 1], "tiles": [{"positions": [{"position": "TopRight",
        "drawableRects": [{"localImageRect": [0.1, 0.2, 0.3, 0.4], "uvRect": [0, 0, 1, 1]}]}]}]})",
                             {"x"});
    ASSERT_EQ(border->mesh.vertices.size(), 4u);
    EXPECT_NEAR(border->mesh.vertices[0].position.x, 11.2f, 1e-5);
    EXPECT_NEAR(border->mesh.vertices[0].position.y, 21.4f, 1e-5);
    EXPECT_NEAR(border->mesh.vertices[2].position.y, 22.2f, 1e-5);
}
