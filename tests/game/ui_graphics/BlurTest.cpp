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

}  // namespace
