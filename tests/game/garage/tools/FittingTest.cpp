#include <gtest/gtest.h>

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/ui/Interface.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/tools/CarWorkbench.h"

using namespace engine;

namespace {

/// A part that is fitted by hand, with a finger on a real display.
struct FittingTest : testing::Test {
    Application game;
    Ref<CarWorkbench> workbench;
    Ref<CarModelPart> part;

    void SetUp() override {
        World::Current().BuildLayout(*Layout::Parse(R"(Display anchor=fill
  .Canvas
  Workbench : CarWorkbench
Car
  .CarModel
  Wheels
    .CarModelPart partInfo={"confirmEachSubpart":true}
    Old at=1,0.3,0
      .CarModelSubpart subpartInfo={"removing":true,"offset":[1,0,0]}
      1_nut
      2_nut
    New at=1,0.3,0
      .CarModelSubpart subpartInfo={"offset":[1,0,0],"showAtStart":true,"directControl":true}
Rig
  .CarCamera mainCamera=Eye
  Eye
    .Camera orthographic=false
)",
                                                    "test"),
                                     nullptr);
        workbench = FindFirst<CarWorkbench>();
        workbench->car = FindFirst<CarModel>();
        workbench->camera = FindFirst<CarCamera>();
        workbench->car->InitForRuntime();
        workbench->camera->Init(workbench->inputHandler);
        part = workbench->car->parts.at(0);
        part->partInfo.SetOwned(true);
        part->SetActiveIfOwned();
    }
    static Vec2 At(const char* object) { return Interface::WindowPosition(*FindObject(object)); }
    bool Appears(const char* object) {
        return game.RunUntil([&] { return bool(FindObject(object)); }, 5);
    }
    void DragToRing() {
        ASSERT_TRUE(Appears("DragTarget"));
        game.Run(0.5f);  // it has settled
        Input::Drag(At("DragButton"), At("DragTarget"));
        ASSERT_TRUE(game.RunUntil([] { return !FindObject("DragTarget"); }, 3));
    }
};

}  // namespace

TEST_F(FittingTest, TheOldWheelComesOffAndTheNewOneGoesOn) {
    const Ref<Object> oldOne = FindObject("Wheels/Old", true), newOne = FindObject("Wheels/New", true);
    bool isDone = false;
    const Ref<CarModelPart>& wheels = part;
    workbench->Start([&]() -> Routine {
        co_await wheels->AnimateIn(workbench);
        isDone = true;
    });
    EXPECT_TRUE(oldOne->IsActive());
    EXPECT_FALSE(newOne->IsActive());

    game.Run(2);
    EXPECT_FALSE(FindObject("DragTarget")) << "its nuts are still in";
    Input::Drag({900, 300}, {910, 300}, 40);  // a finger that stays long enough
    DragToRing();
    EXPECT_FALSE(oldOne->IsActive());

    ASSERT_TRUE(Appears("DragTarget"));
    EXPECT_EQ(newOne->LocalPosition().x, 2) << "floats beside its seat";
    DragToRing();
    EXPECT_TRUE(game.RunUntil([&] { return isDone; }, 5));
    EXPECT_EQ(newOne->LocalPosition().x, 1);
}

TEST_F(FittingTest, TheViewTurnsWithAFingerAndTravelsBetweenPoses) {
    CarCamera& camera = *workbench->camera;
    const Object& eye = camera.mainCamera->GetObject();
    const Vec3 before = eye.Position();
    Input::Drag({900, 500}, {1100, 500});
    game.Run(0.4f);
    const Vec3 turned = eye.Position();
    EXPECT_GT(glm::distance(before, turned), 1);
    EXPECT_NEAR(glm::distance(turned, Vec3(0, 0.6f, 0)), 7, 1e-3f) << "still as far from the car";
    game.Run(3);  // it turns on for a moment

    camera.AnimateIntoSettings(
        {.rotationCenter = {0, 1, 0}, .cameraDistance = 3, .fov = 20, .startHorizontalAngle = 90});
    EXPECT_TRUE(camera.IsMoving());
    EXPECT_GE(camera.BlendDuration(), 0.8f);
    game.Run(camera.BlendDuration() + 0.1f);
    EXPECT_FALSE(camera.IsMoving());
    EXPECT_NEAR(glm::distance(eye.Position(), Vec3(-3, 1, 0)), 0, 1e-3f);
    EXPECT_NEAR(camera.mainCamera->fieldOfView, 20, 1e-3f);
    camera.AnimateIntoSettings({.rotationCenter = {0, 1, 0}, .cameraDistance = 3, .startHorizontalAngle = 90});
    EXPECT_FALSE(camera.IsMoving()) << "it is there";
}
