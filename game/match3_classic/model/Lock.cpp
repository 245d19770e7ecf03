/*
 * Ties locks to slots from both sides: a Lock lists the slots it lies on, and the slots learn of
 * it through AddLock and RemoveLock. To lift a lock for a moment, its slots are parked in
 * temporaryList_, which has room for one saved set.
 */
#include "game/match3_classic/model/Lock.h"

#include <algorithm>

#include "game/match3_classic/model/Slot.h"

namespace QzMatch3 {

// Replaces the flags, so one set earlier is lost unless it is listed here.
void Lock::SuspendAll() {
    using enum Flag;
    flags = isSlotGravitySuspended | isChipGravitySuspended | isChipGeneratorSuspended | isSlotMatchingSuspended |
            isSlotTouchingSuspended | isSlotSwipeSuspended | isDestroySuspended | isAvailableForDiscoBombSuspended |
            isAvailableForSeekingMissileSuspended | isPowerupReplacementSuspended | isAttachGrowingElementSuspended;
}

void Lock::LockSlot(Slot* slot) {
    if (!slot) return;
    if (std::find(connectedSlots_.begin(), connectedSlots_.end(), slot) == connectedSlots_.end())
        connectedSlots_.push_back(slot);
    slot->AddLock(*this);
}
void Lock::LockSlots(const Slots& slots) {
    for (Slot* slot : slots) LockSlot(slot);
}
void Lock::Unlock(Slot* slot) {
    if (!slot) return;
    std::erase(connectedSlots_, slot);
    slot->RemoveLock(*this);
}
void Lock::UnlockAll() {
    for (Slot* slot : connectedSlots_) slot->RemoveLock(*this);
    connectedSlots_.clear();
}

// Put the lock back before calling this again: a second save would overwrite the list with an
// empty one.
void Lock::UnlockAllAndSaveToTemporaryList() {
    SaveToTemporaryList();
    UnlockAll();
}
void Lock::LockTemporaryListAndClear() {
    LockSlots(temporaryList_);
    temporaryList_.clear();
}

void LockContainer::UnlockAll() {
    for (Lock& lock : locks_) lock.UnlockAll();
}
void LockContainer::UnlockAllAndSaveToTemporaryList() {
    for (Lock& lock : locks_) lock.UnlockAllAndSaveToTemporaryList();
}
void LockContainer::LockTemporaryListAndClear() {
    for (Lock& lock : locks_) lock.LockTemporaryListAndClear();
}

bool SetLock::GetIsSwappingSuspended(const Slot& other) const {
    return isSwapingSuspended && std::find(slots.begin(), slots.end(), &other) == slots.end();
}

void SlotComponentLock::UnlockAll() {
    // The list is emptied first, so the loop runs over its own copy whatever RemoveLock does to
    // components_.
    for (const auto& component : std::exchange(components_, {})) component->RemoveLock(*this);
}

}  // namespace QzMatch3
