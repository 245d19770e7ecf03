#include <gtest/gtest.h>

#include "engine/core/Layout.h"
#include "engine/render/Graphics.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "tests/game/Match3Core/runtime/ShownBoard.h"

namespace Match3Core {

/// A board of one row before a black ground.
struct BoardViewTest : testing::Test {
    static constexpr int width = 256, height = 64, perUnit = 32;
    engine::Application app{{.pictures = true, .width = width, .height = height}};
    engine::Bitmap picture;

    BoardViewTest() {
        engine::World::Current().BuildLayout(
            *engine::Layout::Parse("Eye at=0,0,-10\n  .Camera size=1 background=#000000", "eye"), nullptr);
    }
    /// Many steps of the board for one picture.
    void Look(const ShownBoard& shown, float after) {
        shown.logic().Update(after);
        app.Step(UpdateManager::step);
        app.draw();
        picture = engine::Graphics::Current().TakePicture();
    }
    /// The mean of the middle of a cell, from 0 to 255.
    engine::Vec3 ColorOf(const Cell& cell) const {
        constexpr int reach = 6;
        const int middle = width / 2 + int(cell.Middle().x * perUnit);
        engine::Vec3 sum(0);
        for (int x = -reach; x < reach; ++x)
            for (int y = -reach; y < reach; ++y) {
                const uint8_t* pixel = picture.At(middle + x, height / 2 + y);
                sum += engine::Vec3(pixel[0], pixel[1], pixel[2]);
            }
        return sum / float(4 * reach * reach);
    }
    float LightOf(const Cell& cell) const { return glm::length(ColorOf(cell)); }
};

TEST_F(BoardViewTest, ShowsEachPieceInItsCellAndARayAcrossTheHoles) {
    const ShownBoard shown("C # # # g b -");
    Look(shown, 3);
    const engine::Vec3 green = ColorOf(shown.At(4, 0)), blue = ColorOf(shown.At(5, 0));
    EXPECT_GT(green.g, green.b + 30);
    EXPECT_GT(blue.b, blue.g + 30);
    EXPECT_EQ(LightOf(shown.At(2, 0)), 0);

    const float rocket = LightOf(shown.At(6, 0));  // it has a view of its own
    shown.At(6, 0).element->hidden = true;
    shown.At(0, 0).element->Explode(false, ElementType::Standard_0);
    Look(shown, 0.3f);
    EXPECT_GT(rocket, LightOf(shown.At(6, 0)) + 50);
    EXPECT_GT(LightOf(shown.At(2, 0)), 30);
}

TEST_F(BoardViewTest, WhatLiesBeyondTheAreaIsDarkAndBeltsRunBelowThePieces) {
    LevelData level = BoardUnderTest::LevelOf("y F y");
    level.boardData[0].areaList = {{0, {0, 0}, {1, 0}}, {1, {2, 0}, {2, 0}}};
    level.boardData[0].transporterPathList = {{{{0, 0}, {1, 0}}}};
    const ShownBoard shown(level);
    shown.logic().maxWaitTime = 100;
    shown.logic().Update(6);
    shown.board().place = {0, 0};
    Look(shown, 0);
    EXPECT_GT(LightOf(shown.At(0, 0)), 1.5f * LightOf(shown.At(2, 0)));

    for (Cell& cell : shown.board().Cells()) cell.element->hidden = true;
    Look(shown, 0);
    const auto still = picture.pixels;
    shown.board().beltPlace = 0.4f;
    Look(shown, 0);
    EXPECT_NE(picture.pixels, still);
}

}  // namespace Match3Core
