#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/World.h"
#include "engine/render/MeshRenderer.h"
#include "game/garage/paint/QzPaintableTexture.h"
#include "game/garage/tools/PaintTransformation.h"

using namespace engine;

TEST(PaintableTexture, CountsWhatASpherePaintsOfAMesh) {
    const Application game({.pictures = true, .width = 64, .height = 64});
    // A wall of 2 x 2 that takes the left half of the texture.
    Mesh wall;
    wall.Quad({{-1, -1}, {2, 2}}, {0, 0}, {0.5f, 1}, 0);
    const Ref<Object> object = NewObject("Wall");
    object->SetPosition({10, 0, 0});
    object->Add<MeshRenderer>()->model = Make<Model>(wall);
    const auto texture = object->Add<QzPaintableTexture>();
    texture->meshes = {object->Add<QzPaintableMesh>()};
    const auto coat = object->Add<PaintTransformation>();
    coat->paintableTextures = {texture};

    coat->ClearTexturesToColor({0, 0, 0, 1});
    coat->RenderSphere({{0, 0, 0}, Color(), 1, 1});
    EXPECT_EQ(coat->FillPercent(), 0) << "the wall stands elsewhere";
    coat->RenderSphere({{10, 0, 0}, Color(), 0.8f, 1});
    EXPECT_NEAR(coat->FillPercent(), glm::pi<float>() * 0.64f / 4, 0.04f);
    coat->RenderSphere({{10, 0, 0}, Color(), 5, 1});
    EXPECT_EQ(coat->FillPercent(), 1);

    const Bitmap mask = texture->renderTexture().Read();
    const auto red = [&](size_t x) { return mask.pixels[(64 * 128 + x) * 4]; };
    EXPECT_EQ(red(64), 255) << "one texel beyond the edge, for filtering";
    EXPECT_EQ(red(66), 0);

    coat->ClearTexturesToColor({0, 0, 0, 1});
    EXPECT_EQ(coat->FillPercent(), 0);
    coat->ReleaseAll();
    EXPECT_EQ(object->Get<MeshRenderer>()->values.GetFloat("_LayerLerpSlider"), 0) << "nothing draws with what is gone";
}
