/*
 * Checks how locks hold slots and how actions run on the board's time. A Lock carries flags and a
 * list of slots; a slot stays suspended for as long as some lock on it asks for that, so the tests
 * release locks one by one and watch the slot's answers change. Actions tie into this through
 * their lockContainer, whose locks fall away when the action ends. ActionManager drives the
 * actions with the time steps that the tests hand to it.
 */
#include <gtest/gtest.h>

#include "tests/game/match3_classic/ClassicBoard.h"

namespace QzMatch3 {

// The application is declared before the board, so it is built first and destroyed last.
struct ClassicLocksTest : testing::Test {
    engine::Application app;
    ClassicBoard board{"r b\n g y"};
};

TEST_F(ClassicLocksTest, ASlotIsHeldUntilTheLastLockLetsGo) {
    Slot& slot = board.At(0, 0);
    Lock one(Flag::isSlotGravitySuspended), other;
    other.SuspendAll();
    one.LockSlot(&slot);
    // Locking the same slot again with the same lock adds nothing: the count below is 2, for one
    // and other, and a single Unlock is enough later.
    one.LockSlot(&slot);
    // Null entries in the list are skipped.
    other.LockSlots({&slot, nullptr, &board.At(1, 1)});
    EXPECT_EQ(slot.LockCount(), 2);
    EXPECT_TRUE(slot.isDestroySuspended());
    EXPECT_EQ(slot.IsAboutToBeDestroyedLocksCount(), 0);
    other.UnlockAll();
    EXPECT_FALSE(slot.isDestroySuspended());
    // The remaining lock names gravity alone, yet that also bars swaps and falling chips.
    EXPECT_TRUE(slot.isSlotSwapSuspended());
    EXPECT_FALSE(slot.CanAcceptFallingChip());
    one.Unlock(&slot);
    EXPECT_FALSE(slot.isSlotSwapSuspended());
}

TEST_F(ClassicLocksTest, LocksAreLiftedForAMomentAndPutBack) {
    Lock lock(Flag::isSlotMatchingSuspended);
    lock.LockSlots({&board.At(0, 0), &board.At(1, 1)});
    lock.UnlockAllAndSaveToTemporaryList();
    EXPECT_FALSE(board.At(1, 1).isSlotMatchingSuspended());
    lock.LockTemporaryListAndClear();
    EXPECT_TRUE(board.At(1, 1).isSlotMatchingSuspended());
    // The slot drops its locks by itself, and UnlockAll must still cope with it and free the other
    // slot.
    board.At(1, 1).ClearLocks();
    lock.UnlockAll();
    EXPECT_EQ(board.At(0, 0).LockCount(), 0);
}

TEST_F(ClassicLocksTest, LocksOutliveTheirBoard) {
    Lock lock(Flag::isSlotMatchingSuspended);
    lock.LockSlots(board.game->GetAllPlayingSlots());
    // A new board replaces the slots, so the lock has to forget the old ones rather than keep
    // pointers to them.
    board.game->CreateBoard(LevelDefinition());
    EXPECT_TRUE(lock.connectedSlots().empty());
}

TEST_F(ClassicLocksTest, ASetIsSwappedWithinItselfOnly) {
    SetLock set{{&board.At(0, 0), &board.At(1, 0)}, true};
    board.At(0, 0).AddSetLock(set);
    EXPECT_FALSE(board.At(0, 0).isSlotSwipingSuspendedForSlot(board.At(1, 0)));
    EXPECT_TRUE(board.At(0, 0).isSlotSwipingSuspendedForSlot(board.At(0, 1)));
    // Up leads from {0, 0} to {0, 1}, which is outside the set, so the swap is refused.
    EXPECT_FALSE(board.Swap(0, 0, IntVector2::up));
}

TEST_F(ClassicLocksTest, AProtectedPieceCannotBeDestroyed) {
    // Ref does not keep the chip alive: it turns false once the chip is gone, which the last line
    // relies on.
    const engine::Ref<Chip> chip(board.At(0, 0).chip());
    {
        SlotComponentLock lock;
        lock.isDestroySuspended = true;
        chip->AddLock(lock);
        board.At(0, 0).OnDestroySlot({});
        EXPECT_TRUE(board.At(0, 0).chip());
    }
    board.At(0, 0).OnDestroySlot({});
    EXPECT_FALSE(board.At(0, 0).chip());
    board.Settle();
    EXPECT_FALSE(chip);
}

namespace {
struct Recorder : BoardAction {
    Recorder(std::vector<float>& times, int steps) : times(times), steps(steps) {}
    void OnUpdate(float deltaTime) override {
        times.push_back(deltaTime);
        // The callback is cleared before it is called, so it runs in one update and not again in
        // the next.
        if (during) std::exchange(during, nullptr)();
        if (--steps <= 0) isAlive = false;
    }
    std::vector<float>& times;
    int steps;
    std::function<void()> during;
};
}  // namespace

TEST_F(ClassicLocksTest, ActionsBeginAtOnceAndFreeTheirSlotsAtTheirEnd) {
    ActionManager actions;
    std::vector<float> first, second, third;
    const auto one = engine::Make<Recorder>(first, 2);
    one->lockContainer.NewLock(Flag::isDestroySuspended).LockSlot(&board.At(0, 0));
    actions.AddAction(one);
    actions.Add<Recorder>(second, 3);
    // Adding an action updates it at once with a time of 0, so one has already used the first of
    // its two steps.
    EXPECT_EQ(first, std::vector<float>{0});
    EXPECT_TRUE(board.At(0, 0).isDestroySuspended());

    one->during = [&] { actions.Add<Recorder>(third, 9); };
    // This is the second and last step of one: its callback adds the third action, then it dies
    // and its lock lets go of the slot.
    actions.OnUpdate(0.5f);
    EXPECT_FALSE(board.At(0, 0).isDestroySuspended());
    EXPECT_EQ(second, (std::vector<float>{0, 0.5f}));
    EXPECT_EQ(third, (std::vector<float>{0, 0.5f}));  // one that was added during the step takes part in it
    EXPECT_EQ(actions.ActionCount(), 2);
}

TEST_F(ClassicLocksTest, ActionsAreRoutinesOnTheBoardsTime) {
    struct Flight : BoardAction {
        explicit Flight(std::vector<float>& parts) : parts(parts) {}
        Routine Play() override {
            co_await Wait(0.25f);
            co_await Over(0.5f, [&](float part) { parts.push_back(part); });
        }
        std::vector<float>& parts;
    };
    ActionManager actions;
    std::vector<float> parts;
    actions.Add<Flight>(parts);
    // The first step uses up the wait; the next two bring 0.25 / 0.5 = 0.5 and then 1.
    for (int i = 0; i < 3; ++i) actions.OnUpdate(0.25f);
    EXPECT_EQ(parts, (std::vector<float>{0.5f, 1}));
    EXPECT_EQ(actions.ActionCount(), 1);  // its last pose is seen for a step
    actions.OnUpdate(0.25f);
    EXPECT_EQ(actions.ActionCount(), 0);
}

TEST_F(ClassicLocksTest, SlotsCanShakeALockOffWithoutItsOwner) {
    Lock lock(Flag::isSlotGravitySuspended);
    lock.LockSlots(board.game->GetAllPlayingSlots());
    // The lock comes off the listed slot alone, and its owner can still release the rest
    // afterwards.
    Slot::RemoveLocks({&board.At(0, 0), nullptr}, lock);
    EXPECT_EQ(board.At(0, 0).LockCount(), 0);
    EXPECT_EQ(board.At(1, 0).LockCount(), 1);
    lock.UnlockAll();
    EXPECT_EQ(board.At(1, 0).LockCount(), 0);
}

}  // namespace QzMatch3
