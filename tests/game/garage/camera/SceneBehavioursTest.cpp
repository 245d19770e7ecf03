// The small components that designers put on the objects of a car's scene.
#include "engine/core/Layout.h"
#include "engine/render/MeshRenderer.h"
#include "game/garage/camera/CameraSetups.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/story/TalkingDialog.h"
#include "game/garage/tools/DrillModel.h"
#include "tests/game/persistence/GameFixture.h"

using namespace engine;

namespace {

struct SceneBehaviours : GameFixture {
    Ref<Object> Build(std::string_view text) {
        const Ref<Object> root = World::Current().BuildLayout(*Layout::Parse(text, "test"), nullptr);
        game->Step();
        return root;
    }
};

}  // namespace

TEST_F(SceneBehaviours, ObjectsComeAndGoWithOthers) {
    const Ref<Object> root = Build(R"(Root
  Smoke active=false
  Wreck
  Helper
    .AutoDestroyWhenStart
  Driving active=false
    .ExhaustSmokeSwitch smoke=Smoke
    .HideCtrl hideObjWhenThisShow=Wreck)");
    EXPECT_TRUE(!FindObject("Helper") && FindObject("Wreck"));
    root->Find("Driving")->SetActive(true);
    EXPECT_TRUE(FindObject("Smoke") && !FindObject("Wreck"));
    root->Find("Driving")->SetActive(false);
    EXPECT_TRUE(!FindObject("Smoke") && !FindObject("Wreck"));
}

TEST_F(SceneBehaviours, AWallIsGoneWhileTheCameraIsInIt) {
    const Ref<Object> root = Build(R"(Root
  Eye tag=MainCamera
    .Camera
  Corner at=5,0,0
    .OnCameraIn child=Wall size=2,2,2
    Wall)");
    for (const auto& [x, isSeen] : {std::pair(3.9f, true), {4.1f, false}, {6.1f, true}}) {
        root->Find("Eye")->SetPosition({x, 0, 0});
        game->Step();
        EXPECT_EQ(bool(FindObject("Wall")), isSeen) << x;
    }
}

TEST_F(SceneBehaviours, AHubCapDoesNotRollWithItsWheel) {
    const Ref<Object> wheel = Build("Wheel angle=0,0,50\n  Cap\n    .LockZRotation");
    EXPECT_NEAR((wheel->Find("Cap")->Rotation() * Vec3(0, 1, 0)).y, 1, 1e-5f);
}

TEST_F(SceneBehaviours, AMeshOfItsOwnHasTheSameShape) {
    Mesh mesh;
    mesh.Quad({{-1, -1}, {2, 2}}, {0, 0}, {1, 1}, 0);
    const Ref<Model> shared = Make<Model>(mesh);
    const Ref<Object> root = Build("Root\n  Door active=false\n    .MeshRenderer\n    .CarMeshFix");
    const auto door = root->GetInChildren<MeshRenderer>(true);
    door->model = shared;
    door->SetActive(true);
    game->Step();
    EXPECT_FALSE(door->model == shared);
    EXPECT_EQ(door->model->Geometry().indices, mesh.indices);
    EXPECT_EQ(door->model->High(), shared->High());
}

TEST_F(SceneBehaviours, PosesComeFromMarkersAndThenFromTheCatalogue) {
    CarsDB::instance()->carSettings = {{"Van", {{.settingsName = "Side", .fov = 10}, {.settingsName = "Top"}}}};
    const Ref<Object> root = Build("Poses\n  .CameraSetups roomName=Van\n  Side : Pose from=-3,3,0 to=0,0,0 fov=50");
    CameraSetups& poses = *root->Get<CameraSetups>();
    EXPECT_EQ(poses.GetCarCamera("Side")->fov, 50);
    EXPECT_NEAR(poses.GetCarCamera("Side")->startVerticalAngle, 45, 0.01f);
    EXPECT_TRUE(poses.GetCarCamera("Top") && !poses.GetCarCamera("Below"));

    // A designer shows a marker and moves what it looks at.
    root->Find("Side")->SetActive(true);
    root->Find("Side/Aim")->SetPosition({0, 3, 0});
    game->Step();
    EXPECT_NEAR((root->Find("Side/Lens")->Rotation() * Vec3(0, 0, 1)).x, 1, 1e-4f);
    poses.RefreshCarCameraSettings();
    poses.HideAllCameras();
    EXPECT_EQ(poses.GetCarCamera("Side")->rotationCenter, Vec3(0, 3, 0));
    EXPECT_FALSE(FindObject("Side"));
}

TEST_F(SceneBehaviours, ABubbleIsFilledAndFaded) {
    const auto bubble = Build(R"(Bubble
  .CharacterSpeachBubble label=Words mainCanvasGroup=Ground
  Ground size=200x80
    .Image
    Words : Body)")
                            ->Get<CharacterSpeachBubble>();
    bubble->SetText("Toot toot");
    bubble->SetAlpha(0.5f);
    EXPECT_EQ(FindObject("Words")->Get<Label>()->text, "Toot toot");
    EXPECT_EQ(FindObject("Ground")->Get<Image>()->color.a, 0.5f);
}

TEST_F(SceneBehaviours, AToolMovesItsBodyAndTintsItsMaterials) {
    const auto tool = Build(R"(Tool at=1,0,0
  .DrillModel localOffset=Body colorChanges=[{"material":"chrome","propertyName":"base"},{"propertyName":"base"}]
  Body)")
                          ->Get<DrillModel>();
    tool->SetOffsetted({0, 2, 0});
    EXPECT_EQ(FindObject("Body")->Position(), Vec3(1, 2, 0));
    for (const MaterialColorChange& change : tool->colorChanges) change.SetColor({1, 0, 0, 1});
    EXPECT_EQ(Assets::Get<Material>("chrome")->values.GetColor("base"), Color(1, 0, 0, 1));
}
