#include "engine/core/Layers.h"
#include "game/ui_graphics/HalvexCameraFix.h"
#include "tests/engine/EngineTest.h"

using namespace engine;

namespace {

class CamerasTest : public EngineTest {
protected:
    Ref<Object> Show(std::string_view layout) {
        return World::Current().BuildLayout(*Layout::Parse(layout, "test"), nullptr);
    }
};

TEST_F(CamerasTest, RoomsLieOverTheNavigationsCameraWhileTheyAreShown) {
    Show(R"(Navigation
  .NavigationManager objectsList=[{"gameObject":"Eye","isScreen":false}]
  Eye
    .Camera
)");
    const Ref<Camera> base = FindObject("Eye")->Get<Camera>();
    const Ref<Object> first = Show("First\n  .Camera\n  .HalvexCameraFix\n"),
                      second = Show("Second\n  .Camera\n  .HalvexCameraAssist\n");
    EXPECT_THAT(base->stack, testing::ElementsAre(second->Get<Camera>(), first->Get<Camera>()))
        << "the later one first";
    EXPECT_TRUE(first->Get<Camera>()->overlay);
    EXPECT_EQ(uint32_t(first->Get<Camera>()->layers), ~0u);
    EXPECT_EQ(uint32_t(second->Get<Camera>()->layers), 1u << ObjectLayer("3DRoom") | 1u << ObjectLayer("3DRoomEnv"));

    first->SetActive(false);
    EXPECT_THAT(base->stack, testing::ElementsAre(second->Get<Camera>()));
    first->SetActive(true);
    Destroy(second);
    app.Step();
    EXPECT_THAT(base->stack, testing::ElementsAre(first->Get<Camera>()));
}

TEST_F(CamerasTest, WithoutNavigationOnlyTheOwnCameraChanges) {
    const Ref<Object> room = Show("Room\n  .Camera\n  .HalvexCameraAssistFix\n");
    EXPECT_TRUE(room->Get<Camera>()->overlay);
    room->SetActive(false);
    EXPECT_THAT(problems, testing::IsEmpty());
}

}  // namespace
