#pragma once
#include <deque>
#include <vector>

#include "engine/core/Ref.h"
#include "game/match3_classic/model/Flags.h"
#include "game/match3_classic/model/Slots.h"

namespace QzMatch3 {

class Slot;
class SlotComponent;

/// Keeps the rules away from slots on which an effect is at work: as long as it lies on them, they say yes to its
/// flags. `Lock lock{Flag::isSlotGravitySuspended | Flag::isChipGeneratorSuspended}; lock.LockSlot(slot);`
class Lock {
public:
    Lock(Flags flags = {}) : flags(flags) {}
    Lock(const Lock&) = delete;
    ~Lock() { UnlockAll(); }

    Flags flags;
    /// Everything but that the slot is about to be destroyed.
    void SuspendAll();

    // Whatever is missing is passed over.
    void LockSlot(Slot* slot);  // once, however often it is asked to
    void LockSlots(const Slots& slots);
    void Unlock(Slot* slot);
    void UnlockAll();

    /// Lifts the lock for a moment, to ask what the rules would do without it, and puts it back.
    void UnlockAllAndSaveToTemporaryList();
    void LockTemporaryListAndClear();
    void SaveToTemporaryList() { temporaryList_ = connectedSlots_; }

    // --- the game itself calls none of these ---
    const Slots& connectedSlots() const { return connectedSlots_; }

private:
    friend class Slot;
    Slots connectedSlots_, temporaryList_;
};

/// The locks of one owner.
class LockContainer {
public:
    Lock& NewLock(Flags flags = {}) { return locks_.emplace_back(flags); }
    void UnlockAll();  // they stay here and can be applied again
    void UnlockAllAndSaveToTemporaryList();
    void LockTemporaryListAndClear();

private:
    std::deque<Lock> locks_;
};

/// Slots that are swapped among themselves only.
class SetLock {
public:
    std::vector<const Slot*> slots;
    bool isSwapingSuspended = false;

    bool GetIsSwappingSuspended(const Slot& other) const;
};

/// Protects things wherever they are, from SlotComponent::AddLock on, until it is removed from them or ends.
class SlotComponentLock {
public:
    SlotComponentLock() = default;
    SlotComponentLock(const SlotComponentLock&) = delete;
    ~SlotComponentLock() { UnlockAll(); }

    bool isDestroySuspended = false, isRemoveFromGameDestroySuspended = false;
    void UnlockAll();

private:
    friend class SlotComponent;
    std::vector<engine::Ref<SlotComponent>> components_;
};

}  // namespace QzMatch3
