/*
 * Checks the three players of clips: Animator for states, Skeleton for tracks that cover and mix,
 * and Timeline for a scene played when shown. Clips are written as text, and their keys are
 * offsets from where things stand at rest, so most expected numbers are a rest value plus a key.
 * The fixture builds a figure with a body at height 2 and a hat, unless a test brings its own
 * layout. The Listener on the figure collects what clips call.
 */
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/animation/Timeline.h"
#include "engine/render/SpriteRenderer.h"
#include "tests/engine/EngineTest.h"

namespace engine {
namespace {

/// Writes down what clips call.
class Listener : public Component {
    FIELDS(Listener, Component, Hear, Vanish)
public:
    void Hear(const std::string& what) { heard += what + " "; }
    // Takes away the very object whose clip is calling.
    void Vanish() { Destroy(&GetObject()); }
    std::string heard;
};
REGISTER(Listener)

class AnimationTest : public EngineTest {
protected:
    template <class T>
    Ref<T> Player(
        const char* clips,
        const char* layout = "Figure at=10,0\n  .Listener\n  Body at=0,2 angle=10\n    .SpriteRenderer\n  Hat") {
        figure = World::Current().BuildLayout(*Layout::Parse(layout, "test"), nullptr);
        body = figure->Find("Body");
        listener = figure->Get<Listener>();
        // The player is added while the figure is hidden and gets its clips before it is shown,
        // because a timeline starts on being shown.
        figure->SetActive(false);
        const Ref<T> player = figure->Add<T>();
        player->clips = AnimationSet::Parse(clips, "test");
        figure->SetActive(true);
        return player;
    }
    float Y() { return body->LocalPosition().y; }

    Ref<Object> figure, body;
    Ref<Listener> listener;
};

TEST_F(AnimationTest, SamplesKeysFromWhereThingsStand) {
    const auto clips = AnimationSet::Parse(R"(# a comment
Hop length=2
  x 0:1:Linear 1:3:Linear                # the figure itself
  Body
    y 0.5:0 1:4:Linear 1.5:0:[[0,0,1],[1,1,1]]
    scale 0:2 1:1,3:Linear
    color 0:1,0,0 1:0,0,1,0:Linear
    sortingOrder 0:3 1:5:Linear
    flipX 1:true
  Hat
    active 0.5..1
)",
                                           "test");
    Ref<Animator> animator = Player<Animator>("");
    animator->clips = clips;
    // Set before Play, so that it counts as the rest that the scale keys are multiplied with.
    body->SetLocalScale({3, 1, 1});
    animator->Play("Hop");
    const auto sprite = body->Get<SpriteRenderer>();
    struct Moment {
        float time, x, y, scaleX, scaleY, red, alpha;
        int order;
        bool flip, hat;
    };
    // At 0.75 s, x is 10 + 2.5 and y is 2 + 2, halfway from 0 to 4. The scale key is 1.25 by 2.75,
    // times the rest of 3 and 1. The order lies at 4.5 and is cut to 4. A single key, as for
    // flipX, holds from the beginning though it stands at 1.
    const Moment moments[] = {
        {0, 11, 2, 6, 2, 1, 1, 3, true, false},
        {0.75f, 12.5f, 4, 3.75f, 2.75f, 0.25f, 0.25f, 4, true, true},
        {1.25f, 13, 4, 3, 3, 0, 0, 5, true, false},
        {1.75f, 13, 2, 3, 3, 0, 0, 5, true, false},
    };
    float now = 0;
    for (const Moment& moment : moments) {
        // Runs just the time between two moments; the first is checked right after Play, without a
        // step.
        if (moment.time > now) app.Run(moment.time - now, 0.05f);
        now = moment.time;
        SCOPED_TRACE(now);
        EXPECT_NEAR(figure->LocalPosition().x, moment.x, 1e-3f);
        EXPECT_NEAR(Y(), moment.y, 1e-3f);
        EXPECT_NEAR(body->LocalScale().x, moment.scaleX, 1e-3f);
        EXPECT_NEAR(body->LocalScale().y, moment.scaleY, 1e-3f);
        EXPECT_NEAR(sprite->color.r, moment.red, 1e-3f);
        EXPECT_NEAR(sprite->color.a, moment.alpha, 1e-3f);
        EXPECT_EQ(sprite->sortingOrder, moment.order);
        EXPECT_EQ(sprite->flipX, moment.flip);
        EXPECT_EQ(figure->Find("Hat")->IsActive(), moment.hat);
    }
    EXPECT_THAT(problems, testing::IsEmpty());
}

TEST_F(AnimationTest, FaultsInClipsAreNamedOnceAndTheRestPlays) {
    const Ref<Animator> animator = Player<Animator>(
        "Odd speed=3\n  Body\n    y 0:1 nonsense\n    y 0:0 1:2:Swiftly\n    x 0:5\n    shine 0:1\n  Tail\n    x "
        "0:1\n");
    animator->Play("Odd");
    // The second Play must not report the same faults again.
    animator->Play("Odd");
    // The good line between the bad ones still moves the body.
    EXPECT_EQ(body->LocalPosition().x, 5);
    // Faults of the text carry the line and are found while parsing. Names that do not fit the
    // figure are found when the clip is played, so they carry the clip's name.
    EXPECT_THAT(problems,
                testing::ElementsAre("test:1: clips have no \"speed=3\"",
                                     "test:3: a key like 0.5:20 was expected, not \"nonsense\"",
                                     "test:4: there is no ease \"Swiftly\"", "test, Odd: Body has no \"shine\"",
                                     "test, Odd: Figure has no \"Tail\""));
}

TEST_F(AnimationTest, StatesEndAtOneAndATriggerBreaksIn) {
    const Ref<Animator> animator = Player<Animator>(
        "Idle loop length=1\n  Body\n    x 0:7\nEat on=eat then=Idle\n  Body\n    y 0:0 0.5:1\nClose\n  Body\n    y "
        "0:0 0.2:-3");
    animator->state = "Idle";
    // Hiding and showing makes the player start in the state that was just set.
    figure->SetActive(false);
    figure->SetActive(true);
    app.Run(2.5f);
    EXPECT_EQ(animator->CurrentState(), "Idle");
    // The time of a loop goes on counting: two rounds and a half are 2.5.
    EXPECT_NEAR(animator->NormalizedTime(), 2.5f, 0.01f);

    animator->Trigger("eat");
    EXPECT_EQ(animator->CurrentState(), "Eat");
    EXPECT_EQ(animator->NormalizedTime(), 0);
    // Idle had moved x by 7, and Eat has no key for x.
    EXPECT_EQ(body->LocalPosition().x, 0) << "what the new state does not move is back at rest";
    // Eat has to be seen at its end before `then` leads back to Idle, or code that waits for that
    // end would miss it.
    EXPECT_TRUE(app.RunUntil([&] { return animator->CurrentState() == "Eat" && animator->NormalizedTime() >= 1; }, 1))
        << "its end can be seen";
    app.Run(0.1f);
    EXPECT_EQ(animator->CurrentState(), "Idle");

    // Close has no `on`, so its own name serves as the trigger.
    animator->Trigger("Close");
    app.Run(1);
    EXPECT_EQ(animator->CurrentState(), "Close");
    EXPECT_EQ(animator->NormalizedTime(), 1);
    // The rest of 2 and the last key of -3.
    EXPECT_NEAR(Y(), -1, 1e-4f);
    body->SetLocalPosition({0, 50, 0});
    app.Run(0.1f);
    EXPECT_EQ(Y(), 50) << "a finished state lets others move things";
    animator->Play("Eat");
    EXPECT_EQ(Y(), 50) << "and begins where they stand";
    // Without a length of its own, a clip lasts until its last key; a state that does not exist
    // has length 0.
    EXPECT_EQ(animator->Length("Eat"), 0.5f);
    EXPECT_EQ(animator->Length("Sing"), 0);
}

TEST_F(AnimationTest, AStateAskedForWhileHiddenPlaysOnceShownAndAMissingOneEndsAtOnce) {
    const Ref<Animator> animator = Player<Animator>("First loop length=1\nSecond length=1");
    animator->state = "First";
    figure->SetActive(false);
    // Asked for while hidden, this replaces the state set above. Its time stands still until the
    // figure is shown.
    animator->Play("Second");
    app.Run(0.5f);
    figure->SetActive(true);
    EXPECT_EQ(animator->CurrentState(), "Second");
    EXPECT_EQ(animator->NormalizedTime(), 0);
    animator->Play("Third");
    EXPECT_EQ(animator->NormalizedTime(), 1) << "nobody waits for it in vain";
    EXPECT_EQ(problems.size(), 1u);
}

TEST_F(AnimationTest, HigherTracksCoverLowerOnesAndClearedOnesLetGo) {
    const Ref<Skeleton> skeleton =
        Player<Skeleton>("breathe loop\n  Body\n    y 0:1 1:1\n    x 0:2 1:2\njump\n  Body\n    y 0:5 0.5:5");
    skeleton->Play(0, "breathe", true);
    int ends = 0;
    skeleton->Play(1, "jump")->ended.Add([&] { ++ends; });
    app.Run(0.3f);
    // Track 1 replaces the y of track 0 instead of adding to it: 2 + 5 = 7, not 8. It has no x, so
    // that of the lower track shows through.
    EXPECT_EQ(body->LocalPosition(), Vec3(2, 7, 0));
    EXPECT_EQ(ends, 0);
    app.Run(1);
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(Y(), 7) << "the last pose is held";
    skeleton->ClearTrack(1);
    EXPECT_FALSE(skeleton->Current(1));
    app.Step();
    // With the upper track gone, y is 2 + 1 from the lower one.
    EXPECT_EQ(body->LocalPosition(), Vec3(2, 3, 0));
}

TEST_F(AnimationTest, MixingGoesFromOneAnimationToTheNext) {
    const Ref<Skeleton> skeleton = Player<Skeleton>(
        "low loop length=1\n  Body\n    y 0:0\n    x 0:4\nhigh length=1\n  Body\n    y 0:10\n    angle 0:90\nflat "
        "length=1\n  Body\n    y 0:0");
    skeleton->SetMix("low", "high", 0.5f);
    skeleton->Play(1, "low", true);
    app.Run(0.2f);
    skeleton->Play(1, "high");
    app.Run(0.25f, 0.05f);
    // 0.25 s of 0.5 s is half the mix: y is 2 + 10 / 2, x is half of the 4 that high does not
    // have, and the angle is 10 + 90 / 2.
    EXPECT_NEAR(Y(), 7, 0.01f);
    EXPECT_NEAR(body->LocalPosition().x, 2, 0.01f);
    EXPECT_NEAR(body->LocalAngles().z, 55, 0.01f);
    app.Run(0.3f, 0.05f);
    // The mix is over, so high counts in full and nothing of low is left.
    EXPECT_NEAR(Y(), 12, 0.01f);
    EXPECT_NEAR(body->LocalPosition().x, 0, 0.01f);
    skeleton->Play(1, "flat");
    app.Step();
    EXPECT_NEAR(Y(), 2, 0.01f) << "no mix time was set between these";
}

TEST_F(AnimationTest, QueuedAnimationsFollowAndHeldOnesWait) {
    const Ref<Skeleton> skeleton = Player<Skeleton>("open length=0.5\nidle length=0.3\nclose length=0.2");
    skeleton->Play(2, "idle", true);
    app.Run(0.4f);
    // At 0.4 s idle is in its second round, which ends at 0.6 s. So it is still there at 0.5 s,
    // and open has followed at 0.7 s.
    skeleton->Queue(2, "open");
    skeleton->Queue(2, "idle", true);
    app.Run(0.1f);
    EXPECT_EQ(skeleton->Current(2)->Name(), "idle") << "the round goes to its end";
    app.Run(0.2f);
    EXPECT_EQ(skeleton->Current(2)->Name(), "open");
    // An animation that is held does not reach its end, so the queue behind it waits however long
    // that takes.
    skeleton->Current(2)->speed = 0;
    app.Run(2);
    EXPECT_EQ(skeleton->Current(2)->Name(), "open");
    skeleton->Current(2)->speed = 1;
    app.Run(0.6f);
    EXPECT_EQ(skeleton->Current(2)->Name(), "idle");
    // This speed belongs to the whole skeleton and stops its tracks together.
    skeleton->speed = 0;
    const float time = skeleton->Current(2)->NormalizedTime();
    app.Run(1);
    EXPECT_EQ(skeleton->Current(2)->NormalizedTime(), time);
}

TEST_F(AnimationTest, EveryRoundEndsOnceAndMayStartAnother) {
    const Ref<Skeleton> skeleton = Player<Skeleton>("spin length=0.03\nbow length=0.2");
    int rounds = 0;
    // Rounds of 0.03 s are shorter than a frame of 0.05 s, so two of them end within the second
    // frame. The third starts another animation from inside the signal, and no further round of
    // the old one may be reported after that.
    skeleton->Play(0, "spin", true)->ended.Add([&] {
        if (++rounds == 3) skeleton->Play(0, "bow");
    });
    app.Run(0.15f, 0.05f);
    EXPECT_EQ(rounds, 3);
    EXPECT_EQ(skeleton->Current(0)->Name(), "bow");
}

TEST_F(AnimationTest, MomentsComeOnceHoweverFramesFall) {
    const char* const clips =
        "Show length=1\n  @0 Hear:begin\n  @0.31 Hear:a\n  @0.33 Hear:b\n  @1 Hear:end\n  Body\n    clip 0.5:Blink "
        "0.9:none\nBlink loop length=0.1\n  @0.05 Hear:*";
    // At 0.1 s a frame, the moments 0.31 and 0.33 fall into the same frame and must keep their
    // order; at 0.001 s, none may come twice.
    for (const float frame : {0.1f, 0.05f, 1 / 60.0f, 0.001f}) {
        const Ref<Timeline> timeline = Player<Timeline>(clips);
        int ended = 0;
        timeline->ended.Add([&] { ++ended; });
        app.Run(1.2f, frame);
        // Blink runs from 0.5 to 0.9 s and calls 0.05 s into each round, at 0.55, 0.65, 0.75 and
        // 0.85, hence four stars. It plays on the body, but its calls reach the Listener on the
        // figure above.
        EXPECT_EQ(listener->heard, "begin a b * * * * end ") << frame;
        EXPECT_EQ(ended, 1);
        EXPECT_EQ(timeline->Duration(), 1);
    }
}

TEST_F(AnimationTest, ATimelinePlaysClipsSideBySideEachTimeItIsShown) {
    const Ref<Timeline> timeline = Player<Timeline>(
        "Scene length=3\n  Body\n    clip 1:Rise\n  Hat\n    clip 0:Rise 2:none\n    active 0..2.5\nRise\n  y 0:0 "
        "2:2:Linear");
    const Ref<Object> hat = figure->Find("Hat");
    app.Run(1.5f);
    // Rise climbs 1 a second. The body started at 1 s and has gained 0.5 on its rest of 2, while
    // the hat started at 0 and has gained 1.5.
    EXPECT_NEAR(Y(), 2.5f, 0.01f);
    EXPECT_NEAR(hat->LocalPosition().y, 1.5f, 0.01f);
    app.Run(0.6f);
    // The hat's clip was taken off at 2 s, which puts it back at rest.
    EXPECT_EQ(hat->LocalPosition().y, 0);
    app.Run(0.6f);
    EXPECT_FALSE(hat->IsActive());
    figure->SetActive(false);
    // Being shown again starts the scene over: the hat is back, and the body stands at rest, since
    // its clip comes at 1 s.
    figure->SetActive(true);
    EXPECT_TRUE(hat->IsActive());
    EXPECT_EQ(timeline->Elapsed(), 0);
    EXPECT_EQ(Y(), 2);
}

TEST_F(AnimationTest, ObjectsMayGoWhileTheyAreAnimated) {
    const Ref<Animator> animator = Player<Animator>(
        "Go length=1\n  Body\n    y 0:0 1:1\n  Hat\n    y 0:0 1:1:Linear\n  @0.5 Vanish\n  @0.5 Hear:never");
    animator->Play("Go");
    // One of the two animated objects goes before the first step; the other has to move on
    // undisturbed.
    Destroy(body);
    app.Run(0.25f, 0.05f);
    EXPECT_NEAR(figure->Find("Hat")->LocalPosition().y, 0.25f, 0.01f);
    app.Run(1);
    EXPECT_FALSE(animator);
    // Both calls stand at 0.5 s. The first destroys the figure, so the second is not made, and the
    // text can still be read through the reference.
    EXPECT_EQ(listener->heard, "");
    EXPECT_THAT(problems, testing::IsEmpty());
}

}  // namespace
}  // namespace engine
