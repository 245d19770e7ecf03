#include "game/garage/tools/PaintVolume.h"

#include <gtest/gtest.h>

#include "engine/Engine.h"

using namespace engine;

TEST(PaintVolume, CountsTheSurfaceThatWasSprayed) {
    Application application;
    Mesh wall;
    wall.Quad({{-1, -1}, {2, 2}}, {0, 0}, {1, 1}, 0);
    PaintVolume paint;
    EXPECT_EQ(paint.PaintInPercentage(), 1) << "nothing to do";
    paint.Begin({-1, -1, 0}, {1, 1, 0});
    paint.AddSurface(wall, 0, 6, Mat4(1));
    EXPECT_EQ(paint.PaintInPercentage(), 0);
    paint.RenderSphere({5, 0, 0}, 0.5f);
    EXPECT_EQ(paint.PaintInPercentage(), 0) << "beside it";
    paint.RenderSphere({0, 0, 0}, 0.5f);
    const float once = paint.PaintInPercentage();
    EXPECT_NEAR(once, 3.14f * 0.25f / 4, 0.03f);
    paint.RenderSphere({0, 0, 0}, 0.5f);
    EXPECT_EQ(paint.PaintInPercentage(), once) << "a second coat covers nothing new";
    paint.Fill(1);
    EXPECT_EQ(paint.PaintInPercentage(), 1);
}
