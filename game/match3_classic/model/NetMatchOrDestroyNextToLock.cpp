/*
 * Sets up nets, boxes and chains as three presets of one class and takes their layers off hit by
 * hit. Net, Box and Chain fill the properties that flags() and DestroyLayer later read to choose
 * their behaviour. A hit is scored, counted for a goal and heard, then costs a layer. The last
 * layer also takes the piece out of its slot, and the result tells whether the hit goes on to what
 * lies below.
 */
#include "game/match3_classic/model/NetMatchOrDestroyNextToLock.h"

#include "game/match3_classic/actions/DestroyActions.h"
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

using Lockable = NetMatchOrDestroyNextToLock;

Lockable::InitProperties Lockable::Net() {
    return {.chipType = ChipType::Box, .sortingOrder = 50, .canFallthroughPickup = true};
}
Lockable::InitProperties Lockable::Box(int level) {
    return {.chipType = ChipType::Box,
            .sortingOrder = 100,
            .isSlotMatchingSuspended = true,
            .isBlockingBurriedElement = true,
            .isAvailableForDiscoBombSuspended = true,
            .wobbleSettings = ChipWobbleSettings(),
            .soundType = SFXType::BreakBox,
            .level = level};
}
Lockable::InitProperties Lockable::Chain(int level) {
    return {.chipType = ChipType::Chain,
            .sortingOrder = 50,
            .isDestroyByMatchingNeighborSuspended = true,
            .wobbleSettings = ChipWobbleSettings(),
            .soundType = SFXType::BreakChain,
            .level = level};
}

// A net and a chain leave isSlotMatchingSuspended out, a box sets it; a chain also lacks
// isDestroyedByMatchingNextTo, so hits beside it do not count.
Flags Lockable::flags() const {
    return If(properties_.isSlotMatchingSuspended, isSlotMatchingSuspended) |
           If(properties_.isBlockingBurriedElement, isBlockingBurriedElement) |
           If(!properties_.isDestroyByMatchingNeighborSuspended, isDestroyedByMatchingNextTo) | isSlotSwapSuspended |
           isSlotGravitySuspended | isPlaceBubbleSuspended | isMoveIntoSlotSuspended | isBlockingCarpetSpread |
           isBlockingChip | isAttachGrowingElementSuspended | isPowerupReplacementSuspended | isMovingWithConveyor |
           isPreventingGravity;
}
bool Lockable::IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const { return goal.chipType == kind; }
// DestroyLayer counts once for each layer, so a box of level 3 adds 3 here.
void Lockable::AddToGoalsAtStart(Match3Goals& goals) { goals.GetChipTypeCounter({kind}).countAtStart += level; }
SlotDestroyResolution Lockable::DestroyLayer(SlotDestroyParams& params) {
    Effects::PointsForBlocker(*lastConnectedSlot, params);
    CountForGoal(params);
    if (properties_.soundType) game().Play(*properties_.soundType, level);
    // The sound above gets the level from before the hit, Burst below the one after it: a box of 2
    // plays with 2 and bursts with 1.
    --level;
    if (properties_.wobbleSettings) lastConnectedSlot->Wobble(*properties_.wobbleSettings);
    if (level > 0 || kind != ChipType::Box) Burst();  // the last of a box bursts in its action
    if (level > 0) return absorbed;
    // HoldsPickup looks into the slot, so it must be asked before RemoveFromSlot.
    const SlotDestroyResolution result = properties_.canFallthroughPickup && HoldsPickup() ? passedOn : absorbed;
    // Leaving the slot may drop the last other reference; this one keeps the object alive until
    // the method returns.
    const engine::Ref<SlotComponent> life(this);
    RemoveFromSlot();
    if (kind == ChipType::Box)
        game().board->actionManager.Add<DestroyBoxAction>(*this, *lastConnectedSlot);
    else
        RemoveFromGame();
    return result;
}

}  // namespace QzMatch3
