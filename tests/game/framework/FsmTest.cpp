/*
 * Drives a state machine of two states whose owner is a plain log string, so that the order of
 * enter, leave and destroy calls can be read off as text. The fixture creates the machine but
 * leaves it unstarted; a test starts it in a state and lets `app.Step()` call that state's update,
 * where the `then` hook changes states or destroys the machine. Further tests cover the queries of
 * the manager and the typed data slots.
 */
#include "game/framework/fsm/FsmManager.h"
#include "tests/game/framework/FrameworkTest.h"

using namespace engine;

namespace {

struct Door {
    std::string log;
};
template <char name> struct DoorState : FsmState<Door> {
    void OnEnter(Fsm<Door>& door) override { door.Owner().log += fmt::format("+{}", name); }
    void OnUpdate(Fsm<Door>& door, float, float) override {
        if (then) then(door);
    }
    // The braces append two characters: `x` for a leave caused by the end of the machine or `-`
    // for a change of state, then the name.
    void OnLeave(Fsm<Door>& door, bool isShutdown) override { door.Owner().log += {isShutdown ? 'x' : '-', name}; }
    void OnDestroy(Fsm<Door>& door) override { door.Owner().log += fmt::format("~{}", name); }
    std::function<void(Fsm<Door>&)> then;
};
using Open = DoorState<'o'>;
using Shut = DoorState<'s'>;
// Not among the states given to `CreateFsm`, so that changing to it must throw.
struct Locked : FsmState<Door> {};

class FsmTest : public FrameworkTest {
protected:
    FsmTest() {
        // The owner is static and would otherwise carry the log of the test before.
        door = {};
        StartModules<FsmManager>();
        Fsm<Door>::States states;
        states.push_back(engine::Make<Open>());
        states.push_back(engine::Make<Shut>());
        fsm = &GameModule::Fsm->CreateFsm("", door, std::move(states));
    }
    inline static Door door;  // the machine still tells it of its end when the fixture is gone
    Fsm<Door>* fsm;
};

TEST_F(FsmTest, ChangesHappenInsideTheCall) {
    // Start gives `+o`. The update then changes to Shut at once (`-o+s`) before `!` is written,
    // and changing to the state already current still leaves and enters it (`-s+s`).
    fsm->GetState<Open>()->then = [&](Fsm<Door>& fsm) {
        fsm.ChangeState<Shut>();
        door.log += "!";
        fsm.ChangeState<Shut>();
    };
    EXPECT_THROW(fsm->ChangeState<Open>(), FrameworkException);
    fsm->Start<Open>();
    EXPECT_THROW(fsm->Start<Open>(), FrameworkException);
    app.Step();
    EXPECT_EQ(door.log, "+o-o+s!-s+s");
    EXPECT_THROW(fsm->ChangeState<Locked>(), FrameworkException);
    EXPECT_TRUE(fsm->IsIn<Shut>());
}

TEST_F(FsmTest, AStateMayDestroyItsMachine) {
    fsm->Start<Shut>();
    bool after = false;
    // `held` lives inside the callback, which the state owns. Reading it after `DestroyFsm` shows
    // that the state outlives its own running update.
    fsm->GetState<Shut>()->then = [&, held = std::string("still here")](Fsm<Door>&) {
        EXPECT_TRUE(GameModule::Fsm->DestroyFsm<Door>());
        after = held == "still here";
    };
    app.Step();
    // A second frame shows that the destroyed machine is not updated again: the log stays at
    // enter, leave by shutdown, then both states destroyed in the order given.
    app.Step();
    EXPECT_TRUE(after);
    EXPECT_EQ(door.log, "+sxs~o~s");
    EXPECT_FALSE(GameModule::Fsm->DestroyFsm<Door>());
}

TEST_F(FsmTest, TellsWhatItIsAndWhereItStands) {
    EXPECT_TRUE(GameModule::Fsm->HasFsm<Door>() && !GameModule::Fsm->HasFsm<Door>("back door"));
    EXPECT_THROW(GameModule::Fsm->CreateFsm(door, {Make<Open>()}), FrameworkException);
    const FsmBase& known = *GameModule::Fsm->GetAllFsms().at(0);
    EXPECT_EQ(known.FsmStateCount(), 2);
    EXPECT_EQ(fsm->GetAllStates().back().Get(), fsm->GetState<Shut>()) << "in the order given";
    EXPECT_FALSE(known.IsRunning());
    fsm->Start<Open>();
    app.Step(0.05f);
    EXPECT_THAT(known.CurrentStateName(), testing::HasSubstr("DoorState"));
    EXPECT_FLOAT_EQ(known.CurrentStateTime(), 0.05f);
    EXPECT_TRUE(GameModule::Fsm->DestroyFsm(&known));
    EXPECT_EQ(GameModule::Fsm->Count(), 0);
}

TEST_F(FsmTest, SlotsHoldTypedValuesUntilTheyAreRemoved) {
    EXPECT_FALSE(fsm->RemoveData("key"));
    fsm->SetData("key", 3);
    // Keys differ by case, so this string leaves the int under `key` alone, and reading it as an
    // int throws.
    fsm->SetData("Key", std::string("other"));
    fsm->SetData("key", 4);
    EXPECT_EQ(*fsm->GetData<int>("key"), 4);
    EXPECT_EQ(fsm->GetData<int>("none"), nullptr);
    EXPECT_THROW(fsm->GetData<int>("Key"), std::bad_cast);
    EXPECT_THROW(fsm->SetData("", 1), FrameworkException);
    Variable& slot = *fsm->GetData("key");
    // The slot is changed in place through its untyped base, 4 + 1 = 5. It keeps its type: the
    // double below is refused.
    slot.SetValue(std::any_cast<int>(slot.GetValue()) + 1);
    EXPECT_EQ(slot.ToString(), "5");
    EXPECT_THROW(slot.SetValue(1.5), std::bad_any_cast);
    EXPECT_TRUE(fsm->RemoveData("key"));
    EXPECT_FALSE(fsm->HasData("key"));
}

}  // namespace
