/*
 * Tests the core of the framework in four groups: the module registry with the settings of the
 * run, events, the reference pool and timers. Order is mostly checked through strings that
 * callbacks append to. Module and event tests advance by whole frames with `app.Step()`, whereas
 * the timer tests call the manager's update directly to choose the elapsed time. The pool is
 * static and outlives a test, so the tests that look into it empty it first.
 */
#include "engine/app/Pace.h"
#include "game/framework/core/BaseManager.h"
#include "game/framework/core/FrameworkException.h"
#include "game/framework/core/KnownType.h"
#include "game/framework/event/GameEvents.h"
#include "game/framework/timer/TimerManager.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace {

// Shared by all `Traced` modules, so a test clears it before each phase it wants to read alone.
std::string trace;

/// Writes down when it is called.
template <int number, int priority> class Traced : public FrameworkModule {
    FIELDS(Traced, Component)
    int Priority() const override { return priority; }
    void OnInit() override { trace += fmt::format("i{} ", number); }
    void OnUpdate(float, float) override { trace += fmt::format("u{} ", number); }
    void Shutdown() override { trace += fmt::format("s{} ", number); }
};

class ModuleTest : public FrameworkTest {};

TEST_F(ModuleTest, ModulesAreCalledByPriorityThenByTheOrderOfRegistration) {
    trace.clear();
    // Lower priorities go first: 4 has -2, then 1 and 2 share 5 and keep their order of
    // registration, and 3 has 900. Init, update and shutdown all follow this order.
    StartModules<Traced<1, 5>, Traced<2, 5>, Traced<3, 900>, Traced<4, -2>, TimerManager>();
    EXPECT_EQ(trace, "i4 i1 i2 i3 u4 u1 u2 u3 ");
    NewObject("second")->Add<Traced<1, 5>>();
    trace.clear();
    app.Step();
    EXPECT_EQ(trace, "u4 u1 u2 u3 ") << "a second module of a class is ignored";
    trace.clear();
    // The modules are shut down by the end of the next frame, and the frame after that adds
    // nothing, so each is shut down just once.
    Destroy(FindObject("GameModule"));
    app.Step();
    EXPECT_EQ(trace, "s4 s1 s2 s3 ");
    app.Step();
    EXPECT_EQ(trace, "s4 s1 s2 s3 ");
}

TEST_F(ModuleTest, APlainModuleIsMadeWhenAskedForAndOneOfASceneIsNot) {
    // No modules were started here, yet the event manager exists on request. The timer manager
    // gives null instead, and a type that is no module throws.
    EXPECT_EQ(GameModule::GetModule<EventManager>(), GameModule::Event.Get());
    EXPECT_FALSE(GameModule::GetModule<TimerManager>());
    EXPECT_ANY_THROW(GameModule::GetModule(typeid(std::string)));
}

TEST_F(ModuleTest, SpeedIsNeverNegative) {
    StartModules<BaseManager>();
    // The negative speed ends up as 0, which also counts as paused.
    GameModule::Base->SetGameSpeed(-3);
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_TRUE(GameModule::Base->IsGamePaused());
    EXPECT_FALSE(GameModule::Base->IsNormalGameSpeed());
    GameModule::Base->ResetNormalGameSpeed();
    EXPECT_EQ(Time::Scale(), 1);
    EXPECT_TRUE(GameModule::Base->IsNormalGameSpeed());
}

TEST_F(ModuleTest, TheSettingsOfTheRunReachTheMainLoop) {
    StartModules<BaseManager>();
    BaseManager& base = *GameModule::Base.Get();
    // A reference, so the checks below see each change that the manager makes to it.
    const Pace& pace = Pace::Current();
    EXPECT_FALSE(pace.runsInBackground || pace.IsScreenKeptOn());
    base.SetRunInBackground(true);
    EXPECT_TRUE(base.RunInBackground() && pace.runsInBackground && !base.NeverSleep());
    base.SetNeverSleep(true);
    EXPECT_TRUE(base.NeverSleep() && pace.IsScreenKeptOn());
    base.SetFrameRate(30);
    EXPECT_TRUE(base.FrameRate() == 30 && pace.frameRate == 30);
    base.PauseGame();
    EXPECT_TRUE(base.GameSpeed() == 0 && Time::Scale() == 0);
}

// --- events ---

class Listener : public Component {
    FIELDS(Listener, Component)
    std::string heard;
    // Runs after the score is written down, so whatever it sets off shows up later in `heard`.
    std::function<void(int)> then;
    void OnScore(UserScoreEventArgs& e) {
        heard += fmt::format("{} ", e.userScore);
        if (then) then(e.userScore);
    }
};

class EventTest : public FrameworkTest {
protected:
    EventTest() {
        StartModules<>();
        listener = NewObject("listener")->Add<Listener>();
        GameModule::Event->Subscribe(listener.Get(), &Listener::OnScore);
    }
    void Fire(int score) { GameModule::Event->Fire(UserScoreEventArgs::Create(score)); }
    Ref<Listener> listener;
};

TEST_F(EventTest, QueuedEventsArriveInOrderAndThoseFiredMeanwhileToo) {
    // The handler is already subscribed by the fixture; a second entry would write each score
    // twice.
    GameModule::Event->Subscribe(listener.Get(), &Listener::OnScore);  // once is enough
    listener->then = [&](int score) {
        // Only score 1 sends more, which keeps the nested calls from going on without end. 9 is
        // delivered inside the handling of 1, while 3 queues up behind 2 and still arrives in the
        // same frame: `1 9 2 3`.
        if (score == 1) {
            Fire(3);
            GameModule::Event->FireNow(UserScoreEventArgs::Create(9));
        }
    };
    Fire(1);
    Fire(2);
    EXPECT_EQ(listener->heard, "");
    app.Step();
    EXPECT_EQ(listener->heard, "1 9 2 3 ");
}

TEST_F(EventTest, HandlersMayLeaveWhileTheyAreCalled) {
    Ref<Listener> other = NewObject("other")->Add<Listener>();
    GameModule::Event->Subscribe(other.Get(), &Listener::OnScore);
    // Leaves during the first event. The other handler must still get that event, and the second
    // one must reach only the other.
    listener->then = [&](int) { GameModule::Event->Unsubscribe(listener.Get(), &Listener::OnScore); };
    Fire(1);
    Fire(2);
    app.Step();
    EXPECT_EQ(listener->heard, "1 ");
    EXPECT_EQ(other->heard, "1 2 ");
    // Ends the component alone. The reference held here keeps `heard` readable afterwards.
    Destroy(Ref<Component>(other));
    Fire(3);
    app.Step();
    EXPECT_EQ(other->heard, "1 2 ") << "a subscription ends with its owner";
}

TEST_F(EventTest, ArgumentsAreClearedAndUsedAgain) {
    // Without this, an object left over from another test could be handed out instead of the one
    // released here.
    ReferencePool::ClearAll();
    const UserScoreEventArgs* first = nullptr;
    listener->then = [&](int) { listener->heard = "told"; };
    {
        Pooled<UserScoreEventArgs> args = UserScoreEventArgs::Create(7);
        first = args.get();
        // Ownership passes to the queue. Once the frame has delivered the event the object is back
        // in the pool, so the next `Create` returns the same address with a score of 0 instead of
        // 7.
        GameModule::Event->Fire(std::move(args));
    }
    app.Step();
    const Pooled<UserScoreEventArgs> next = UserScoreEventArgs::Create();
    EXPECT_EQ(next.get(), first);
    EXPECT_EQ(next->userScore, 0);
    EXPECT_THROW(GameModule::Event->Fire(nullptr), std::runtime_error);
}

// --- the pool ---

struct Cup : IReference {
    int tea = 0;
    void Clear() override { tea = 0; }
};

TEST(ReferencePool, TheOneThatRestedLongestComesFirst) {
    ReferencePool::ClearAll();
    Pooled<Cup> a = ReferencePool::Acquire<Cup>(), b = ReferencePool::Acquire<Cup>();
    // Named by the order of release below, not of acquisition: `b` goes back first and so must
    // come out first.
    const Cup *first = b.get(), *second = a.get();
    b->tea = 3;
    b.reset();
    a.reset();
    a = ReferencePool::Acquire<Cup>();
    b = ReferencePool::Acquire<Cup>();
    EXPECT_EQ(a.get(), first);
    EXPECT_EQ(b.get(), second);
    EXPECT_EQ(a->tea, 0);
    const ReferencePoolInfo info = ReferencePool::GetAllReferencePoolInfos().at(0);
    // Two objects were made, and the second pair of acquisitions reused them: 2 added, 4 acquired,
    // 2 in use now.
    EXPECT_EQ(info.AddReferenceCount, 2);
    EXPECT_EQ(info.AcquireReferenceCount, 4);
    EXPECT_EQ(info.UsingReferenceCount, 2);
}

struct Token : IReference {
    void Clear() override {}
};
KNOWN_TYPE(Token)

TEST(ReferencePool, ClassesKnownOnlyAtRunTimeAreCountedAndChecked) {
    ReferencePool::ClearAll();
    // Four are added and one is taken, leaving 3 unused. Removing -1 changes nothing and removing
    // 1 leaves 2, with 1 in use and 1 counted as removed.
    ReferencePool::Add(&typeid(Token), 4);
    const auto used = ReferencePool::Acquire(&typeid(Token));
    ReferencePool::Remove(&typeid(Token), -1);
    ReferencePool::Remove(&typeid(Token), 1);
    ASSERT_EQ(ReferencePool::Count(), 1);
    const ReferencePoolInfo info = ReferencePool::GetAllReferencePoolInfos().front();
    EXPECT_EQ(std::tie(info.UnusedReferenceCount, info.UsingReferenceCount, info.RemoveReferenceCount),
              std::tuple(2, 1, 1));
    ReferencePool::RemoveAll(&typeid(Token));
    EXPECT_EQ(ReferencePool::GetAllReferencePoolInfos().front().UnusedReferenceCount, 0);

    // The flag is static and shared by all pools, so it has to be switched off again for the tests
    // that follow.
    ReferencePool::EnableStrictCheck = true;
    EXPECT_THAT([] { ReferencePool::Acquire(&typeid(EventManager)); },
                testing::ThrowsMessage<std::runtime_error>("Reference type 'EventManager' is invalid."));
    ReferencePool::EnableStrictCheck = false;
}

TEST(ReferencePool, ASecondReleaseIsRefused) {
    ReferencePool::ClearAll();
    ReferencePool::EnableStrictCheck = true;
    // `release()` takes the object away from its smart pointer, which would otherwise give it back
    // by itself; the test can then return it by hand, twice.
    Cup* cup = ReferencePool::Acquire<Cup>().release();
    ReferencePool::Release(cup);
    EXPECT_THROW(ReferencePool::Release(cup), std::runtime_error);
    ReferencePool::EnableStrictCheck = false;
    // The refused second release must not have put the same object into the pool twice. Null,
    // below, is refused even without the strict check.
    EXPECT_EQ(ReferencePool::GetAllReferencePoolInfos().at(0).UnusedReferenceCount, 1);
    EXPECT_THROW(ReferencePool::Release(nullptr), std::runtime_error);
}

// --- timers ---

class TimerTest : public FrameworkTest {
protected:
    TimerTest() { StartModules<TimerManager>(); }
    std::string done;
    // The text is captured by value, since the callback runs long after this call has returned.
    auto Note(std::string what) {
        return [this, what] {
            done += what;
            done += " ";
        };
    }
    // Passes the same time as game time and as real time, without running a frame.
    void Tick(float seconds) { GameModule::Timer->OnUpdate(seconds, seconds); }
};

TEST_F(TimerTest, ALongFrameCompletesInTheOrderOfTheTimeLeftAndCountsEveryPeriod) {
    GameModule::Timer->AddTimer(3, {}, Note("three"));
    GameModule::Timer->AddTimer(1, {}, Note("one"));
    const int loop = GameModule::Timer->AddTimer(1.5f, {}, Note("loop"), true);
    // Within 5 seconds `one` is due at 1, the loop at 1.5, 3 and 4.5, and `three` at 3, where it
    // comes before the loop. The next period would end at 6, hence 1 second left.
    Tick(5);
    EXPECT_EQ(done, "one loop three loop loop ");
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(loop), 1);
}

TEST_F(TimerTest, CallbacksMayChangeTimers) {
    // Declared ahead and captured by reference, because the first callback needs an id that is
    // assigned only after it has been written.
    int second = 0;
    const int first = GameModule::Timer->AddTimer(1, {}, [&] {
        done += "first ";
        GameModule::Timer->RemoveTimer(second);
        GameModule::Timer->AddTimer(0, {}, Note("new"));
    });
    second = GameModule::Timer->AddTimer(2, [&](float) { done += "tick "; }, Note("second"));
    // Long enough for both timers, but the first completes at 1 and removes the second, so neither
    // its tick nor its end is heard. The timer of 0 seconds added meanwhile waits for the next
    // update.
    Tick(3);
    EXPECT_EQ(done, "first ") << "a new one waits for the next frame, a removed one says nothing more";
    Tick(0.1f);
    EXPECT_EQ(done, "first new ");
    EXPECT_FALSE(GameModule::Timer->IsRunning(first));
    // Both are due together. The earlier one removes them all, so the later one must stay silent
    // although its time has come.
    GameModule::Timer->AddTimer(1, {}, [&] { GameModule::Timer->RemoveAllTimer(); });
    GameModule::Timer->AddTimer(1, {}, Note("gone"));
    Tick(2);
    EXPECT_EQ(done, "first new ");
}

TEST_F(TimerTest, StoppedOnesKeepTheirTimeAndUnscaledOnesIgnoreAPause) {
    const int stopped = GameModule::Timer->AddTimer(2, {}, {});
    const int unscaled = GameModule::Timer->AddTimer(2, {}, {}, false, true, {std::string("anew ")});
    const int scaled = GameModule::Timer->AddTimer(2, {}, {});
    GameModule::Timer->Stop(stopped);
    // No game time but half a second of real time, as in a pause: only the unscaled timer moves,
    // from 2 to 1.5.
    GameModule::Timer->OnUpdate(0, 0.5f);
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(unscaled), 1.5f);
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(scaled), 2);
    GameModule::Timer->Reset(scaled, 4, false, true);
    Tick(1);
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(scaled), 3);
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(stopped), 2);
    GameModule::Timer->Resume(stopped);
    // Goes back to the full 4 seconds set by `Reset`, so one more second leaves 3 again and not 2.
    GameModule::Timer->Restart(scaled);
    const auto note = [&](const TimerManager::Arguments& args) { done += std::any_cast<std::string>(args.at(0)); };
    // The new callback is given no arguments here; it receives those stored when the timer was
    // added.
    GameModule::Timer->Reset(unscaled, 1, {}, note, false, true);
    Tick(1);
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(stopped), 1);
    EXPECT_FLOAT_EQ(GameModule::Timer->GetLeftTime(scaled), 3);
    EXPECT_EQ(done, "anew ");
}

TEST_F(TimerTest, ASystemTimerCallsFromAThreadOfItsOwnUntilItIsDestroyed) {
    std::atomic<std::thread::id> caller;
    const auto call = [&] {
        caller = std::this_thread::get_id();
        caller.notify_one();
    };
    GameModule::Timer->AddSystemTimer(call, std::chrono::milliseconds(1));
    // Blocks until the value differs from a default id, which stands for no thread, that is until
    // the first call has come.
    caller.wait({});
    // The callback refers to locals of this test, so the timer has to end before they do.
    GameModule::Timer->DestroySystemTimer();
    EXPECT_NE(caller.load(), std::this_thread::get_id());
}

}  // namespace
