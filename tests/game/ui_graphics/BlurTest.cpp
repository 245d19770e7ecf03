#include "engine/render/Graphics.h"
#include "game/framework/postprocess/GaussianBlurParameter.h"
#include "game/framework/postprocess/PostProcessingManager.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

namespace {

TEST(Blur, LastsAsLongAsAPanelWantsItAndIsAsStrongAsItsSettingsSay) {
    Application app;
    const auto shown = [&app] {
        app.Run(0.5f);
        return app.graphics->sceneBlur;
    };
    PostProcessingManager::ShowBlurredBack();
    PostProcessingManager::ShowBlurredBack();
    PostProcessingManager::HideBlurredBack();
    EXPECT_NEAR(shown(), 22, 0.1f) << "rounds of 1, 3.5, 6 and 8.5 at half the size";
    PostProcessingManager::HideBlurredBack();
    PostProcessingManager::HideBlurredBack();
    EXPECT_EQ(shown(), 0);

    Single<GaussianBlurParameter>()->iterations = 1;
    PostProcessingManager::ShowBlurredBack();
    EXPECT_NEAR(shown(), 2, 0.01f) << "one hide too many does not count";
}

TEST(Blur, EachRoundCarriesAnEdgeFurther) {
    Application app({.pictures = true, .width = 64, .height = 1080});
    Graphics::Current().sprites.Add("white", Make<Sprite>());
    World::Current().BuildLayout(*Layout::Parse(R"(Eye at=0,0,-10 tag=MainCamera
  .Camera size=540 background=black
  .GaussianBlurRenderFeature
  UpperHalf at=0,300,10
    .SpriteRenderer sprite=white size=600,600
)",
                                                "test"),
                                 nullptr);
    const auto lightBelowTheEdge = [&app](int iterations) {
        Single<GaussianBlurParameter>()->iterations = iterations;
        PostProcessingManager::ShowBlurredBack();
        app.Run(0.3f);
        app.draw();
        const int light = Graphics::Current().TakePicture().At(32, 548)[0];
        PostProcessingManager::HideBlurredBack();
        return light;
    };
    EXPECT_EQ(lightBelowTheEdge(0), 0);
    const int afterTwo = lightBelowTheEdge(2);
    EXPECT_GT(afterTwo, 0);
    EXPECT_GT(lightBelowTheEdge(4), afterTwo);
}

TEST(Blur, AThinLineIsNeitherLostNorThickened) {
    for (const float height : {300.5f, 301.5f}) {  // in the upper and in the lower half of a coarse pixel
        Application app({.pictures = true, .width = 64, .height = 1080});
        Graphics::Current().sprites.Add("white", Make<Sprite>());
        World::Current().BuildLayout(*Layout::Parse(fmt::format(R"(Eye at=0,0,-10 tag=MainCamera
  .Camera size=540 background=black
  .GaussianBlurRenderFeature parameter={{"iterations":0,"downSample":2}}
  Line at=0,{},10
    .SpriteRenderer sprite=white size=64,1
)",
                                                                height),
                                                    "test"),
                                     nullptr);
        PostProcessingManager::ShowBlurredBack();
        app.Run(0.3f);
        app.draw();
        const auto picture = Graphics::Current().TakePicture();
        int light = 0;
        for (int y = 228; y < 250; ++y) light += picture.At(32, y)[0];
        EXPECT_NEAR(light, 255, 30) << height;
    }
}

}  // namespace
