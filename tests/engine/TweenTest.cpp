/*
 * Checks how tweens start, finish, loop and die, alone, in sequences and in groups. The tests move
 * one object and step the application by hand, so the expected positions follow from the time that
 * was run. Callbacks set a flag or add a word to a log, which shows whether they ran and in what
 * order.
 */
#include "tests/engine/EngineTest.h"

namespace engine {
namespace {

class TweenTest : public EngineTest {
protected:
    Ref<Object> object = NewObject("Piece");
    float X() { return object->Position().x; }
};

TEST_F(TweenTest, MovesCompletesAndReadsItsStartLate) {
    bool complete = false;
    // The start is read when the delay ends, not when the tween is made. The object is put at 5
    // during the delay; after 1 s in all, half of the motion is done, which gives 5 + (10 - 5) / 2
    // = 7.5.
    Tween::MoveX(object, 10).Over(1).Delay(0.5f).Ease(Ease::Linear).OnComplete([&] { complete = true; });
    app.Run(0.25f);
    object->SetPosition({5, 0, 0});
    app.Run(0.75f);
    EXPECT_NEAR(X(), 7.5f, 0.01f);
    app.Run(0.6f);
    EXPECT_EQ(X(), 10);
    EXPECT_TRUE(complete);
}

TEST_F(TweenTest, AKilledTweenNeverCompletesAlsoInsideASequence) {
    std::string log;
    Tween inner = Tween::MoveX(object, 10).Over(0.1f).OnComplete([&] { log += "inner "; });
    Tween::Sequence().Append(inner).Call([&] { log += "call "; }).OnComplete([&] { log += "done "; });
    app.Step();
    // The killed part drops out without its callback, yet the sequence around it goes on to its
    // own end.
    Tween::KillAll(object);
    app.Run(0.3f);
    EXPECT_EQ(log, "call done ");
    EXPECT_LT(X(), 10);
}

TEST_F(TweenTest, ADestroyedTargetEndsItSilently) {
    bool complete = false;
    Tween tween = Tween::MoveX(object, 10).Over(0.1f).OnComplete([&] { complete = true; });
    // The target goes before the first step, so the tween has to notice this by itself.
    Destroy(object);
    app.Run(0.3f);
    EXPECT_FALSE(complete);
    EXPECT_FALSE(tween.IsAlive());
}

TEST_F(TweenTest, SequencesKeepTheirOrder) {
    std::string log;
    Tween sequence = Tween::Sequence();
    sequence.Call([&] { log += "0 "; })
        .Append(Tween::MoveX(object, 1).Over(0.1f).OnComplete([&] { log += "1 "; }))
        .Join(Tween::MoveY(object, 1).Over(0.2f).OnComplete([&] { log += "2 "; }))
        .Interval(0.1f)
        .Call([&] { log += "3 "; })
        .Loops(2)
        .OnComplete([&] { log += "end"; });
    // The joined motion runs beside the appended one, so a round lasts 0.2 + 0.1 s and two rounds
    // 0.6 s.
    EXPECT_NEAR(sequence.Length(), 0.6f, 1e-5f);
    app.Run(1);
    EXPECT_EQ(log, "0 1 2 3 0 1 2 3 end");
    bool empty = false;
    // With nothing to wait for, a sequence still completes, at the next step.
    Tween::Sequence().OnComplete([&] { empty = true; });
    app.Step();
    EXPECT_TRUE(empty);
}

TEST_F(TweenTest, KeepsCanBeReplayed) {
    int times = 0;
    // Keep leaves the tween usable after its end; the restart below depends on it.
    Tween tween = Tween::Sequence().Append(Tween::MoveX(object, 1).Over(0.1f)).Keep().OnComplete([&] { ++times; });
    app.Run(0.2f);
    EXPECT_TRUE(tween.IsComplete());
    tween.Restart();
    app.Step();
    // The replay begins from the old start and not from where the first run ended, and its end
    // calls OnComplete a second time.
    EXPECT_LT(X(), 1);
    app.Run(0.2f);
    EXPECT_EQ(times, 2);
}

TEST_F(TweenTest, WaysEndWhereTheyShould) {
    struct Case {
        const char* name;
        std::function<Tween()> make;
        float end;
    };
    // Each way ends with y at 0 as well: the path comes down from 1, and the jump lands after its
    // second hop.
    const Case cases[] = {
        {"path", [&] { return Tween::Path(object, {{1, 1, 0}, {3, 0, 0}}); }, 3},
        {"jump", [&] { return Tween::Jump(object, {2, 0, 0}, 5, 2); }, 2},
        {"there and back", [&] { return Tween::MoveX(object, 4).Loops(2, true); }, 0},
        {"at once", [&] { return Tween::MoveX(object, 4).Over(0); }, 4},
    };
    for (const Case& each : cases) {
        object->SetPosition({0, 0, 0});
        each.make();
        // Long enough for the slowest case, which goes there and back in two rounds.
        app.Run(0.7f);
        EXPECT_NEAR(X(), each.end, 1e-4f) << each.name;
        EXPECT_NEAR(object->Position().y, 0, 1e-4f) << each.name;
    }
}

TEST_F(TweenTest, APunchSwingsAndComesBack) {
    Tween::PunchScale(object, {2, 0, 0});
    app.Run(0.05f);
    // In the middle of the swing the direction does not matter, just that the scale is clearly off
    // 1. At the end it has to be exactly 1, so that repeated punches leave no trace.
    EXPECT_GT(std::abs(object->LocalScale().x - 1), 0.1f);
    app.Run(0.5f);
    EXPECT_EQ(object->LocalScale(), Vec3(1));
}

TEST_F(TweenTest, AGroupIsHeldAndClearedTogether) {
    TweenGroup board;
    {
        // Tweens made while the scope lives belong to the group, and running the application does
        // not move them.
        TweenGroup::Scope scope(board);
        Tween::MoveX(object, 10).Over(0.1f);
    }
    app.Run(0.2f);
    EXPECT_EQ(X(), 0) << "its owner steps it";
    board.Step(0.05f, 0.05f);
    EXPECT_GT(X(), 0);
    // Killing by object reaches into groups too; the group's count is looked at after its next
    // step.
    Tween::KillAll(object);
    board.Step(0.05f, 0.05f);
    EXPECT_EQ(board.Count(), 0u);
}

}  // namespace
}  // namespace engine
