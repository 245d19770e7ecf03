#include "engine/app/Pace.h"
#include "game/shared/timing/GameSpeedMgr.h"
#include "game/shared/timing/TriggerAnimationEvery.h"
#include "tests/game/shared/LayoutFixture.h"

using namespace engine;

namespace {

class Yawns : public Component {
    FIELDS(Yawns, Component, Note)
    void Note() { times.push_back(float(Time::Now())); }
    std::vector<float> times;
};

TEST(Timing, AnAnimationPlaysNowAndThenWhileItsObjectIsShown) {
    Application application;
    const Ref<Object> object = NewObject("Cat");
    const Ref<Yawns> yawns = object->Add<Yawns>();
    const Ref<Animator> animator = object->Add<Animator>();
    animator->clips = AnimationSet::Parse("Yawn length=0.5\n  @0 Note", "test");
    object->SetActive(false);
    const Ref<TriggerAnimationEvery> every = object->Add<TriggerAnimationEvery>();
    every->fromTime = 1;
    every->toTime = 2;
    every->animationWait = 3;
    every->animator = animator;
    every->stateToPlay = "Yawn";
    object->SetActive(true);

    application.Run(20);
    ASSERT_GE(yawns->times.size(), 4u);
    float before = -3;
    for (const float time : yawns->times) {
        EXPECT_GT(time - before, 3.99f);
        EXPECT_LT(time - before, 5.1f);
        before = time;
    }
    object->SetActive(false);
    yawns->times.clear();
    application.Run(6);
    EXPECT_TRUE(yawns->times.empty());
    object->SetActive(true);
    application.Run(0.9f);
    EXPECT_TRUE(yawns->times.empty()) << "the pause begins anew";
    application.Run(1.3f);
    EXPECT_EQ(yawns->times.size(), 1u);
}

TEST(Pace, LeavesTheBeatToTheScreen) {
    const struct {
        int frameRate, screen, refreshes;
        float frame;
    } cases[] = {{60, 60, 1, 1 / 60.f},  {60, 59, 1, 1 / 59.f},  {60, 75, 1, 1 / 75.f}, {60, 50, 1, 1 / 50.f},
                 {60, 120, 2, 1 / 60.f}, {60, 144, 2, 1 / 72.f}, {30, 60, 2, 1 / 30.f}};
    for (const auto& [frameRate, screen, refreshes, frame] : cases) {
        Pace pace;
        pace.frameRate = frameRate;
        EXPECT_EQ(pace.On(screen).refreshes, refreshes) << frameRate << " on " << screen;
        EXPECT_LT(pace.On(screen).atLeast, frame - 0.001f) << "or a frame comes too late for its refresh now and then";
        EXPECT_GT(pace.On(screen).atLeast, frame - 0.004f) << "for where drawing does not wait";
    }
}

using FrameHelpers = LayoutFixture;

TEST_F(FrameHelpers, ShowTheRateAndAskForTheirOwn) {
    Build("Counted\n  .Label\n  .UpdateFrame m_Text=. FPS=30 showFPS");
    EXPECT_EQ(Pace::Current().frameRate, 30);
    Build("Mean\n  .Label\n  .FPSDisplay label=. iterationsBeforeDisplay=0 targetFrameRate=45");
    app.Run(1.2f, 0.02f);
    EXPECT_NEAR(std::stoi(TextOf("Counted")), 50, 2);
    EXPECT_EQ(TextOf("Mean"), "50");
    EXPECT_EQ(Pace::Current().frameRate, 45);
}

TEST_F(FrameHelpers, ADelayedCallWaitsWhileTheGameStands) {
    const Ref<Object> helpers = Build("Helpers\n  .GameSpeedMgr gameSpeed=0\n  .DelayProcessor");
    bool isCalled = false;
    DelayProcessor::Instance()->DelayProcessFunc(1, [&] { isCalled = true; });
    app.Run(2);
    EXPECT_FALSE(isCalled);
    helpers->Get<GameSpeedMgr>()->SetGameSpeed(4);
    app.Run(0.3f);
    EXPECT_TRUE(isCalled);
    EXPECT_EQ(helpers->Get<GameSpeedMgr>()->GameSpeed(), 4);
}

}  // namespace
