#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "game/shared/effects/Lifetimes.h"
#include "game/shared/effects/Movers.h"
#include "game/shared/effects/Samples.h"
#include "game/shared/effects/UIQzParticleCreator.h"
#include "tests/game/shared/LayoutFixture.h"

using namespace engine;

namespace {

using SmallEffects = LayoutFixture;

TEST_F(SmallEffects, ThingsTurnFadeAndKeepLooking) {
    Build(R"(All
  Wheel
    .RotateZ Speed=90
  Sky
    .RotateY
  Leaf
    .RandomRotateOnEnable minRotation=20 maxRotation=30
    .SpriteRenderer sprite=ui/coin
    .SpriteGroup sprites=["."] alphaValue=0.25
  Eye at=-4,0,0
    .Camera
    .CameraLookAt lookAt=Wheel
    .FixedPointCameraSetting
  Below at=0,-4,0
    .CameraLookAt lookAt=Wheel
)");
    app.Run(0.5f);
    EXPECT_NEAR(FindObject("Wheel")->LocalAngles().z, -45, 4);
    EXPECT_NEAR(FindObject("Sky")->LocalAngles().y, 0.5f, 0.05f);
    EXPECT_NEAR(FindObject("Leaf")->LocalAngles().z, 25, 5.01f);
    EXPECT_EQ(FindObject("Leaf")->Get<SpriteRenderer>()->color.a, 0.25f);
    EXPECT_NEAR((FindObject("Eye")->Rotation() * Vec3(0, 0, 1)).x, 1, 0.001f);
    EXPECT_NEAR((FindObject("Below")->Rotation() * Vec3(0, 0, 1)).y, 1, 0.001f) << "straight up";
    EXPECT_EQ(std::popcount(unsigned(FindObject("Eye")->Get<Camera>()->layers)), 2);
}

TEST_F(SmallEffects, ParticlesComeByNameAndGoWhenOverOrCleared) {
    const Ref<Object> screen = Build(R"(Screen
  Star at=3,2
  Shine active=false
    .ParticleSystem sprites=["ui/sparkle"] bursts=[[0,5]] duration=0.1 life=0.4,0.5
    .DestroyParticleSystemAfterFinish
)");
    UIQzParticleCreator creator;
    creator.settings = {{"Shine", FindObject("Shine", true), screen}};
    creator.CreateAndRunParticles("Nothing");
    creator.CreateAndRunParticles("Shine", FindObject("Star"));
    ASSERT_EQ(creator.createdObjects.size(), 1u);
    const Ref<Object> first = creator.createdObjects[0];
    app.Run(0.3f);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->Position(), Vec3(3, 2, 0));
    app.Run(0.5f);
    EXPECT_FALSE(first);

    creator.CreateAndRunParticles("Shine");
    const Ref<Object> second = creator.createdObjects.back();
    creator.DestroyCreatedObjects();
    EXPECT_FALSE(second);
}

TEST_F(SmallEffects, KeptObjectsOutliveAChangeOfScene) {
    const Ref<Object> byLayout = Build("Kept\n  .DontDestroyObject"), byCode = Build("Kept"), other = Build("Other");
    DestroyUtil::KeepAcrossScenes(byCode);
    Assets::AddFolder(SOURCE_FOLDER "/tests/data");
    app.world->LoadScene("empty", false);
    app.Run(0.2f);
    EXPECT_TRUE(byLayout && byCode);
    EXPECT_FALSE(other);
    EXPECT_THAT(DestroyUtil::allObjects(), testing::ElementsAre(byCode));
}

TEST_F(SmallEffects, TheSampleGridIsWholeAndOnlyALittleOff) {
    const Ref<Object> grid = Build("Grid\n  .MeshRendererDemo distance=1 rows=2 columns=3");
    grid->Get<MeshRendererDemo>()->DoUpdateMesh();
    const Mesh& mesh = grid->Get<MeshRenderer>()->mesh;
    ASSERT_EQ(mesh.vertices.size(), 12u);
    EXPECT_EQ(mesh.indices.size(), 36u);
    EXPECT_EQ(std::ranges::max(mesh.indices), 11u);
    EXPECT_LE(glm::distance(Vec3(mesh.vertices.back().position), Vec3(1.5f, 1, 0)), 0.1001f);
}

TEST(RocketDemo, ATangentStandsSquareOnBothRadii) {
    const RocketDemo::Circle big{{5, 1, 0}, 2}, small{{0, 0, 0}, 1};
    const auto found = RocketDemo::FindOuterTangents(big, small);
    EXPECT_EQ(found.c1.radius, 1);
    for (const auto& [onBig, onSmall] : {std::pair(found.c1Tan1, found.c2Tan1), {found.c1Tan2, found.c2Tan2}}) {
        EXPECT_NEAR(glm::distance(onBig, big.position), 2, 0.001f);
        EXPECT_NEAR(glm::dot(onBig - onSmall, onSmall - small.position), 0, 0.001f);
    }
}

}  // namespace
