/*
 * Checks the life of objects and components: the order of their hooks, references, layouts,
 * routines and scenes. Most tests build a small tree from layout text and step the application by
 * hand. The Tracer component writes a mark and a letter for each hook into one shared text, and
 * reading that text empties it, so an expectation covers what happened since the last reading.
 * Mistakes in layouts and errors in routines are looked for in the fixture's list of problems.
 */
#include "tests/engine/EngineTest.h"

namespace engine {
namespace {

std::string trace;  // what the hooks did, in order

// Its letters are a for awake, e for enable, b for begin, u for update, d for disable and x for
// destroy; "!" stands for a call of Note.
class Tracer : public Component {
    // The names listed here can be set from a layout or called by name. `sum` is not among them
    // and is read directly by the tests.
    FIELDS(Tracer, Component, mark, hidesItself, other, others, Note, Add)
public:
    std::string mark = "?";
    bool hidesItself = false;
    Ref<Tracer> other;
    std::vector<Ref<Tracer>> others;
    int sum = 0;

    void Awake() override {
        trace += mark + "a ";
        if (hidesItself) SetActive(false);
    }
    void OnEnable() override { trace += mark + "e "; }
    void Begin() override { trace += mark + "b "; }
    void Update() override { trace += mark + "u "; }
    void OnDisable() override { trace += mark + "d "; }
    void OnDestroy() override { trace += mark + "x "; }
    void Note() { trace += mark + "! "; }
    void Add(int value) { sum += value; }
};
REGISTER(Tracer)

class WorldTest : public EngineTest {
protected:
    // The trace outlives a test, so what the last one left has to go first.
    WorldTest() { trace.clear(); }
    std::string Trace() { return std::exchange(trace, ""); }
    Ref<Object> Build(std::string_view text, Object* parent = nullptr) {
        // The result of the parse is used unchecked, so the text must give a layout even when it
        // holds mistakes. "test" is the file name that problems are reported under.
        return app.world->BuildLayout(*Layout::Parse(text, "test"), parent);
    }
};

TEST_F(WorldTest, WhatARoutineHeldMayHideOthersWhenItEnds) {
    struct Hides {
        Ref<Object> object;
        // This runs when the routine's frame is torn down, so an object is hidden while the
        // routines are being stepped. The counting routine must not lose its turns through that.
        ~Hides() { object->SetActive(false); }
    };
    const Ref<Object> shown = Build("A\n  .Tracer mark=A");
    Tasks::Run([shown]() -> Routine {
        const Hides hides{shown};
        co_await NextFrame();
    });
    int steps = 0;
    Tasks::Run([&steps]() -> Routine {
        for (;; ++steps) co_await NextFrame();
    });
    app.Run(0.1f);
    EXPECT_FALSE(shown->IsActive());
    EXPECT_GT(steps, 3);
}

TEST_F(WorldTest, ASecondClassOfOneNameIsRefused) {
    EXPECT_THROW(ComponentClass::Add(*ComponentClass::Find("Tracer")), std::logic_error);
}

TEST_F(WorldTest, HooksRunInTheOrderOfTheFile) {
    Ref<Object> root = Build(R"(
A
  .Tracer mark=A
  B
    .Tracer mark=B
  C active=false
    .Tracer mark=C)");
    // C is hidden in the layout, so it does not even awake yet.
    EXPECT_EQ(Trace(), "Aa Ae Ba Be ");
    app.Step();
    // Both begin before the first of them updates.
    EXPECT_EQ(Trace(), "Ab Bb Au Bu ");
    root->Find("C")->SetActive(true);
    EXPECT_EQ(Trace(), "Ca Ce ") << "awake and enable run before the call returns";
    root->SetActive(false);
    EXPECT_EQ(Trace(), "Ad Bd Cd ");
    app.Step();
    root->SetActive(true);
    app.Step();
    // A and B are enabled again but do not begin twice. C was hidden before a step could begin it,
    // so its beginning comes now, ahead of the updates.
    EXPECT_EQ(Trace(), "Ae Be Ce Cb Au Bu Cu ") << "one that was hidden before its beginning begins now";
    Destroy(root);
    // Destroying takes effect at the next step, and the hooks wait until then. There each object
    // is disabled and destroyed before the one below it.
    EXPECT_EQ(Trace(), "");
    app.Step();
    EXPECT_EQ(Trace(), "Ad Ax Bd Bx Cd Cx ");
}

TEST_F(WorldTest, OneThatHidesItselfInAwakeBeginsWhenShown) {
    Ref<Object> object = Build("A\n  .Tracer mark=A hidesItself=true");
    app.Step();
    // Hidden in its own Awake, it gets neither enable nor begin, though a step has passed.
    EXPECT_EQ(Trace(), "Aa ");
    object->SetActive(true);
    app.Step();
    EXPECT_EQ(Trace(), "Ae Ab Au ");
}

TEST_F(WorldTest, ReferencesReadAsNoneFromTheDestroyCallOn) {
    Ref<Tracer> tracer = Build("A\n  .Tracer mark=A")->Get<Tracer>();
    const Ref<Tracer> same = tracer;
    Destroy(Ref<Object>(&tracer->GetObject()));
    // The reference reads as empty at once, before the step that carries out the destruction. The
    // memory stays as long as references hold it, which is why the mark can still be read
    // afterwards.
    EXPECT_FALSE(tracer);
    EXPECT_EQ(tracer, nullptr);
    app.Step();
    EXPECT_EQ(tracer->mark, "A") << "plain fields stay readable";
    EXPECT_EQ(tracer->Name(), "A");
    EXPECT_EQ(tracer, same) << "comparing identity still works";
}

/// Holds what no field list names.
class Keeper : public Component {
    FIELDS(Keeper, Component)
public:
    Ref<Keeper> friendly;
    Ref<RunningRoutine> work;
    Tween motion;
};

TEST_F(WorldTest, WhatIsDestroyedIsFreedThoughItHoldsItselfInACircle) {
    // `close` ties the keeper to itself, and the answer is whether its memory is gone after the
    // destruction.
    const auto isFreed = [&](auto close, int laterScenes) {
        Ref<Keeper> keeper = NewObject("Keeper")->Add<Keeper>();
        close(*keeper);
        const Watch memory(*keeper);
        // The exchange empties the test's own reference, which would otherwise keep the object
        // alive and spoil the answer.
        Destroy(Ref<Object>(&std::exchange(keeper, nullptr)->GetObject()));
        app.Run(0.1f);
        // Opens and unloads scenes, for circles that are not undone by the destruction itself.
        for (int i = 0; i < laterScenes; ++i) {
            NewObject("Of a new scene");
            app.world->UnloadScene(app.world->Scenes().back());
            app.Step();
        }
        return !memory.Keep().Identity();
    };
    // A waiting routine and a running tween let go soon after the destruction. A plain reference
    // to itself, in the last case, is given two scene changes to be found.
    EXPECT_TRUE(isFreed([](Keeper& one) { one.work = one.After(9, [] {}); }, 0));
    EXPECT_TRUE(isFreed([](Keeper& one) { one.motion = Tween::Scale(&one, 2.f).Over(9).With(&one); }, 0));
    EXPECT_TRUE(isFreed([](Keeper& one) { one.friendly = &one; }, 2));
}

TEST_F(WorldTest, CopiesPointIntoThemselves) {
    Ref<Object> original = Build(R"(
Panel active=false
  .Tracer other=Inner
  Inner
    .Tracer mark=inner other=Panel
  Others
    One
      .Tracer
    Two
      .Tracer)");
    // No line sets `others`; it is filled from the children of the object called Others.
    EXPECT_EQ(original->Get<Tracer>()->others.size(), 2u) << "bound by the field's name";
    Ref<Tracer> copy = Clone(original->Get<Tracer>());
    // The copy is shown although its original is hidden.
    EXPECT_TRUE(copy->IsActive());
    EXPECT_EQ(copy->other->mark, "inner");
    // From the copy to its inner part and back leads to the copy again, not to the original.
    EXPECT_EQ(copy->other->other, copy);
    EXPECT_EQ(copy->others[1]->GetObject().Parent()->Parent(), &copy->GetObject());
}

TEST_F(WorldTest, ALayoutWithMistakesIsReportedAndTheRestLoads) {
    Ref<Object> root = Build(R"(
A wrong=1
  .Tracer mark=A colour=red
  .Nonsense
  B : NoSuchTemplate
    .Tracer mark=B other=Nobody)");
    EXPECT_EQ(root->Find("B")->Get<Tracer>()->mark, "B");
    ASSERT_EQ(problems.size(), 5u);
    EXPECT_THAT(problems[0], testing::HasSubstr("test:2: A: objects have no \"wrong\""));
}

TEST_F(WorldTest, ALineOfALayoutMayGoOnInTheNext) {
    Ref<Object> root = Build(R"(A
  .Tracer mark=A \
    others=["B", \
      "B"]
  B wrong=1
    .Tracer mark=B)");
    EXPECT_EQ(root->Get<Tracer>()->mark, "A");
    EXPECT_EQ(root->Get<Tracer>()->others.size(), 2u);
    EXPECT_THAT(problems, testing::ElementsAre(testing::StartsWith("test:5: ")));
}

TEST_F(WorldTest, OperationsAreCalledByName) {
    Ref<Object> root = Build("A\n  .Tracer mark=A\n  B\n    .Tracer mark=B\n    C\n      .Tracer mark=C");
    // Throws away what building the tree wrote.
    Trace();
    const Component& from = *root->FindBelow("C")->Get<Tracer>();
    // A bare name is looked for on the caller's own object, a name before the dot picks an object
    // further up, and what follows the colon becomes the argument. A call that finds nothing
    // answers false.
    EXPECT_TRUE(Call{"Note"}(from));
    EXPECT_TRUE(Call{"A.Note"}(from));
    EXPECT_TRUE(Call{"B.Add:4"}(from));
    EXPECT_FALSE(Call{"Missing"}(from));
    EXPECT_EQ(Trace(), "C! A! ");
    EXPECT_EQ(root->Find("B")->Get<Tracer>()->sum, 4);
}

TEST_F(WorldTest, ARepeatedCallKeepsItsPaceOnASlowMachine) {
    const Ref<Tracer> tracer = Build("A\n  .Tracer")->Get<Tracer>();
    for (const float frame : {1 / 60.f, 1 / 10.f}) {
        int calls = 0;
        const auto calling = tracer->Every(0.15f, 0.15f, [&] { ++calls; });
        app.Run(6, frame);
        calling->Stop();
        // 6 s at 0.15 s make 40 calls. At 10 frames a second, waiting a full 0.15 s anew after
        // each call would stretch the pace to 0.2 s and give just 30, so the rest of a frame has
        // to be carried over.
        EXPECT_NEAR(calls, 40, 1) << frame;
    }
}

TEST_F(WorldTest, AHiddenObjectsRoutineWaitsUntilItIsShownAgain) {
    const Ref<Object> parent = Build("A\n  B\n    .Tracer");
    const Ref<Tracer> tracer = parent->GetInChildren<Tracer>();
    int steps = 0, shown = 0, calls = 0;
    const auto count = [](int& of) -> Routine {
        for (;; co_await NextFrame()) ++of;
    };
    // Both count once inside the call and once per step. Hiding the parent pauses the first and
    // ends the second for good.
    const auto waiting = tracer->Start(count(steps)), ending = tracer->StartUntilHidden(count(shown));
    tracer->Every(0, 0.01f, [&] { ++calls; });
    EXPECT_EQ(steps, 1) << "the first step runs inside the call";
    app.Step();
    parent->SetActive(false);
    EXPECT_TRUE(waiting);
    EXPECT_FALSE(ending);
    const int before = calls;
    app.Run(0.1f);
    EXPECT_GT(calls, before) << "repeated calls go on while hidden";
    // 2 comes from the start and one step; the hidden time added nothing.
    EXPECT_EQ(steps, 2);
    parent->SetActive(true);
    app.Step();
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(shown, 2);

    tracer->SetEnabled(false);
    app.Step();
    EXPECT_EQ(steps, 4) << "only hiding holds it up";
    // Called on the parent, it stops the routine that was started on the child.
    parent->StopRoutines();
    EXPECT_FALSE(waiting);
    app.Step();
    EXPECT_EQ(steps, 4);
}

TEST_F(WorldTest, ARoutineThatIsStartedOnAHiddenObjectWaitsAfterItsFirstStep) {
    const Ref<Tracer> tracer = Build("A active=false\n  .Tracer")->Get<Tracer>();
    std::string done;
    const auto write = [&done](std::string name) -> Routine {
        done += name;
        co_await Seconds(0.05f);
        done += name;
    };
    tracer->Start(write("a"));
    // Until hidden means at once here: it writes its first "b" and is over.
    EXPECT_FALSE(tracer->StartUntilHidden(write("b")));
    app.Run(1);
    // A whole second passes, but the wait of 0.05 s does not end while the object is hidden.
    EXPECT_EQ(done, "ab");
    tracer->SetActive(true);
    app.Run(0.1f);
    EXPECT_EQ(done, "aba");
    tracer->Start(write("c"));
    tracer->SetActive(false);
    // The routine of "c" is paused when its object goes, so its second letter is never written.
    Destroy(Ref<Object>(&tracer->GetObject()));
    app.Run(0.1f);
    EXPECT_EQ(done, "abac");
}

TEST_F(WorldTest, AnErrorEndsItsRoutineAlone) {
    bool other = false;
    Tasks::Run([&]() -> Routine {
        co_await NextFrame();
        throw std::runtime_error("broken");
    });
    Tasks::Run([&]() -> Routine {
        co_await Seconds(0.05f);
        other = true;
    });
    app.Run(0.1f);
    EXPECT_TRUE(other);
    // The exception is reported as one problem and does not reach the caller of Run.
    ASSERT_EQ(problems.size(), 1u);
}

TEST_F(WorldTest, PlacesFollowFramesAndSurviveAFlatScale) {
    Ref<Object> root = Build(R"(
Screen size=1920x1080
  Corner anchor=top-right at=-20,-10 size=100x50
  Bar anchor=bottom-wide size=0x80 margin=10,0,30,0)");
    // Places count from the middle of the parent: the right edge is at 960 and the top at 540,
    // which leaves 940 and 530 after the offsets.
    EXPECT_EQ(Vec2(root->Find("Corner")->Position()), Vec2(940, 530));
    // The margins take 10 and 30 from the width: 1920 - 40 = 1880, and 960 once the screen is 1000
    // wide.
    EXPECT_EQ(root->Find("Bar")->Size(), Vec2(1880, 80));
    root->SetSize({1000, 1000});
    EXPECT_EQ(root->Find("Bar")->Size(), Vec2(960, 80));
    // A scale of 0 in depth cannot be inverted as a whole, yet a place in the plane has to come
    // back as it was set.
    root->SetLocalScale({2, 2, 0});
    root->Find("Corner")->SetPosition({10, 20, 0});
    EXPECT_EQ(Vec2(root->Find("Corner")->Position()), Vec2(10, 20));
}

TEST_F(WorldTest, SceneStillUnloadingIsWaitedFor) {
    Assets::AddFolder(std::string(SOURCE_FOLDER) + "/tests/data");
    Ref<Scene> first = app.world->LoadScene("empty");
    ASSERT_TRUE(app.RunUntil([&] { return first->IsDone(); }));
    app.world->UnloadScene(first);
    // The same scene is asked for again while the first is still going.
    Ref<Scene> second = app.world->LoadScene("empty");
    ASSERT_TRUE(app.RunUntil([&] { return second->IsDone(); }));
    EXPECT_EQ(first->state, Scene::State::Gone);
    EXPECT_EQ(second->state, Scene::State::Loaded);
    // A scene that does not exist is not refused at once; it fails later, like a load that goes
    // wrong.
    EXPECT_EQ(app.world->LoadScene("missing")->state, Scene::State::Loading);
    Ref<Scene> missing = app.world->LoadScene("missing");
    ASSERT_TRUE(app.RunUntil([&] { return missing->IsDone(); }));
    EXPECT_EQ(missing->state, Scene::State::Failed);
}

}  // namespace
}  // namespace engine
