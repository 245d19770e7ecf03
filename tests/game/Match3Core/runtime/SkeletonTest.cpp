#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "game/Match3Core/runtime/ItemUtility.h"

using namespace engine;

namespace Match3Core {
namespace {

class SkeletonTest : public testing::Test {
protected:
    SkeletonTest() {
        effect->SetActive(false);
        bone = NewObject("Ray", effect);
        skeleton = effect->Add<Skeleton>();
        skeleton->clips = AnimationSet::Parse(
            "show length=0.5\n  Ray\n    y 0:0\nidle length=0.5\nover length=0.5\n  Ray\n    y 0:10", "test");
        comp = effect->Add<SkeletonComp>();
        comp->skeletonAni = "show";
    }

    Application application;
    Ref<Object> effect = NewObject("Effect"), bone;
    Ref<Skeleton> skeleton;
    Ref<SkeletonComp> comp;
};

TEST_F(SkeletonTest, OneShotsHideTheirEffectOrGoOnInALoop) {
    effect->SetActive(true);
    ItemUtility::PlayOneShotSkeleton(skeleton, "over", false, 1);
    application.Run(0.4f);
    EXPECT_TRUE(effect->IsActive());
    application.Run(0.2f);
    EXPECT_FALSE(effect->IsActive());
    effect->SetActive(true);
    ItemUtility::PlayOneShotToLoopSkeleton(skeleton, "show", "idle", 1);
    application.Run(2);
    EXPECT_EQ(skeleton->Current(1)->Name(), "idle");
    EXPECT_GT(skeleton->Current(1)->NormalizedTime(), 2);
}

TEST_F(SkeletonTest, ACopyPlaysInPlaceOfItsTemplateAndGoesAfterOneRound) {
    ItemUtility::SubstituteEffect(effect, {3, 4, 0}, 0, "idle", true);
    const auto all = FindAll<Skeleton>();
    ASSERT_EQ(all.size(), 1u);
    EXPECT_EQ(all[0]->Position(), Vec3(3, 4, 0));
    application.Run(0.6f);
    EXPECT_FALSE(all[0]);
    EXPECT_TRUE(effect);
}

TEST_F(SkeletonTest, ADelayedSwitchFadesOverAndEndsWithTheEffect) {
    effect->SetActive(true);
    comp->SwitchAnimation("over", false, 0.2f, 1, 1);
    application.Run(0.9f);
    EXPECT_EQ(skeleton->Current(1)->Name(), "show");
    application.Run(0.2f, 0.05f);
    EXPECT_GT(bone->LocalPosition().y, 1);
    EXPECT_LT(bone->LocalPosition().y, 9);
    application.Run(0.2f);
    EXPECT_EQ(bone->LocalPosition().y, 10);

    comp->SwitchAnimation("idle", false, 0, 1, 1);
    effect->SetActive(false);
    effect->SetActive(true);
    application.Run(2);
    EXPECT_EQ(skeleton->Current(1)->Name(), "show") << "hidden, it forgot the switch";
}

TEST_F(SkeletonTest, TracksPauseAloneOrTogether) {
    effect->SetActive(true);
    comp->PauseAnimation(2);  // nothing plays there
    skeleton->speed = 3;
    comp->PauseAnimation(-1);
    application.Run(1);
    EXPECT_EQ(skeleton->Current(1)->NormalizedTime(), 0);
    comp->ResumeAnimation(-1);
    EXPECT_EQ(skeleton->speed, 1);
    comp->PauseAnimation(1);
    application.Run(1);
    EXPECT_EQ(skeleton->Current(1)->NormalizedTime(), 0);
    comp->ResumeAnimation(1);
    application.Run(1);
    EXPECT_EQ(skeleton->Current(1)->NormalizedTime(), 1);
}

}  // namespace
}  // namespace Match3Core
