#include "engine/physics/Physics.h"

#include <gmock/gmock.h>

#include "engine/core/World.h"
#include "engine/physics/Ragdoll.h"
#include "engine/render/Camera.h"
#include "engine/render/VirtualCamera.h"
#include "tests/engine/EngineTest.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class Bumper : public Component, public CollisionHandler {
    FIELDS(Bumper, Component)
public:
    std::vector<std::string> met;
    void OnCollisionEnter(Solid& other) override { met.push_back(other.Name()); }
};
REGISTER(Bumper)

struct PhysicsTest : EngineTest {
    Ref<Object> Build(std::string_view text) { return app.world->BuildLayout(*Layout::Parse(text, "test"), nullptr); }
};

TEST_F(PhysicsTest, AThrownBodyComesToRestFlatOnTheGroundWhateverItsParentDoes) {
    const Ref<Object> all = Build(R"(All
  Ground at=0,-5,0
    .BoxSolid size=200,10,200
  Car
    Door at=0,2,0 angle=20,0,30
      .BoxSolid size=1,0.2,2
      .RigidBody isKinematic)");
    const Ref<Object> car = all->Find("Car"), door = car->Find("Door");
    Tween::Move(car, {0, 0, 200}).Over(20).Ease(Ease::Linear);
    app.Run(1);
    door->Get<RigidBody>()->isKinematic = false;
    app.Run(8);
    const Vec3 rest = door->Position();
    EXPECT_NEAR(rest.y, 0.1f, 0.05f);
    EXPECT_GT(rest.z, 15) << "it took the car's speed along";
    app.Run(1);
    EXPECT_LT(glm::distance(door->Position(), rest), 0.05f);
}

TEST_F(PhysicsTest, SolidsTellOnceWhenTheyBeginToTouch) {
    const Ref<Object> all = Build(R"(All
  Post at=2,0,2 angle=0,45,0
    .BoxSolid size=4,1,0.2
  Car
    .BoxSolid isTrigger size=2,1,2
    .Bumper)");
    const Ref<Object> car = all->Find("Car");
    app.Run(0.1f);
    EXPECT_THAT(car->Get<Bumper>()->met, ElementsAre()) << "only the boxes around them overlap";
    car->SetPosition({1.2f, 0, 1.2f});
    app.Run(0.1f);
    EXPECT_THAT(car->Get<Bumper>()->met, ElementsAre("Post"));
}

TEST_F(PhysicsTest, PointsAndRaysMeetWhatIsThinInItsOrder) {
    const Ref<Object> all = Build(R"(All
  Far at=6,0,0 layer=Ground
    .BoxSolid size=0.01,1,1
  Near at=3,0,0
    .BoxSolid size=0.01,1,1
  Shot
    .PointSolid
    .Bumper)");
    app.Step();
    all->Find("Shot")->SetPosition({10, 0, 0});
    app.Step();
    EXPECT_THAT(all->Find("Shot")->Get<Bumper>()->met, ElementsAre("Near", "Far"));
    EXPECT_NEAR(Physics::Raycast({0, 0, 0}, {1, 0, 0})->point.x, 3, 0.01f);
    EXPECT_EQ(Physics::Raycast({0, 0, 0}, {1, 0, 0}, 1u << ObjectLayer("Ground"))->solid->Name(), "Far");
    EXPECT_FALSE(Physics::Raycast({0, 0, 0}, {-1, 0, 0}));
}

TEST_F(PhysicsTest, ARagdollSlumpsOnlyOnceItIsLetGo) {
    const Ref<Object> figure = Build(R"(Figure
  .Ragdoll limbs=[{"joint":"Arm","tip":[0,0,0.3],"reach":60}] pinWeight=0 muscleWeight=0.2
  Arm)");
    const auto height = [&] { return figure->Find("Arm")->ToWorld({0, 0, 1}).y; };
    app.Run(1);
    EXPECT_EQ(height(), 0);
    figure->Get<Ragdoll>()->mode = RagdollMode::Active;
    app.Run(3);
    EXPECT_NEAR(height(), -std::sin(glm::radians(60.f)), 0.02f);
}

TEST_F(PhysicsTest, TheCameraGlidesToAnotherViewAndFollowsAGroupByItsWeights) {
    const Ref<Object> all = Build(R"(All
  Eye
    .Camera orthographic=false
    .CameraBrain blendTime=2
  A at=10,0,0
  B at=30,0,0
  Group
    .TargetGroup targets=[{"target":"A","weight":3},{"target":"B","weight":1}]
  Still at=5,0,-4
    .VirtualCamera fieldOfView=30
  Chase active=false
    .VirtualCamera fieldOfView=50 follow=Group followOffset=0,0,-4 lookAt=Group)");
    const Ref<Object> eye = all->Find("Eye");
    app.Step();
    EXPECT_EQ(eye->Position().x, 5);
    all->Find("Chase")->SetActive(true);
    app.Run(1);
    EXPECT_NEAR(eye->Position().x, 10, 0.2f);
    EXPECT_NEAR(eye->Get<Camera>()->fieldOfView, 40, 0.4f);
    app.Run(1.1f);
    EXPECT_NEAR(eye->Position().x, 15, 1e-3f);
    Destroy(all->Find("A"));
    app.Step();
    EXPECT_NEAR(eye->Position().x, 30, 1e-3f);
}

}  // namespace
