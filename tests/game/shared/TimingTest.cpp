#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "game/shared/timing/TriggerAnimationEvery.h"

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

}  // namespace
