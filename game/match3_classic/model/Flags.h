#pragma once
#include <cstdint>

namespace QzMatch3 {

/// The yes-or-no questions of the rules. What lies in a slot answers with the ones that are true for it, locks add
/// theirs, and a slot says yes as soon as one of them does.
enum class Flag : uint8_t {
    // --- of what lies in the slot, and of locks ---
    isSlotGravitySuspended,   // nothing moves away or is generated
    isSlotMatchingSuspended,  // takes no part in matches
    isAttachGrowingElementSuspended,
    isPowerupReplacementSuspended,  // no powerup may take the chip's place
    // --- of what lies in the slot ---
    isSlotSwapSuspended,
    isSlotTapSuspended,
    isPlaceBubbleSuspended,  // bubbles do not spread here
    isMoveIntoSlotSuspended,
    isCreatePowerupWithThisSlotSuspended,
    isMoveByConveyorSuspended,
    isMovingElementRequired,
    isMoving,
    isBlockingBurriedElement,
    isBlockingCarpetSpread,
    isBlockingChip,  // holds a chip in its place
    canReactWithBomb,
    isMovingWithConveyor,
    isMovedByGravity,
    isDestroyedByMatchingNextTo,
    isPreventingGravity,  // whatever looks for pieces that may arrive stops here
    isPreventingOtherChipsToFallIntoSlot,
    isPreventingReplaceByOtherChips,
    isBlockingUp,  // walls
    isBlockingDown,
    isBlockingLeft,
    isBlockingRight,
    // --- of locks ---
    isChipGravitySuspended,  // pieces in flight stop in mid-air
    isChipGeneratorSuspended,
    isSlotTouchingSuspended,
    isSlotSwipeSuspended,
    isDestroySuspended,
    isAvailableForDiscoBombSuspended,
    isAvailableForSeekingMissileSuspended,
    isAboutToBeDestroyed,  // counted: so many hits are on their way
};

/// A set of flags: `isSlotSwapSuspended | isMovedByGravity`.
class Flags {
public:
    constexpr Flags() = default;
    constexpr Flags(Flag flag) : bits_(uint64_t(1) << int(flag)) {}

    constexpr bool Has(Flag flag) const { return bits_ & Flags(flag).bits_; }
    constexpr bool HasAny(Flags flags) const { return bits_ & flags.bits_; }
    constexpr Flags& operator|=(Flags other) {
        bits_ |= other.bits_;
        return *this;
    }
    friend constexpr Flags operator|(Flags a, Flags b) { return a |= b; }
    constexpr bool operator==(const Flags&) const = default;

private:
    uint64_t bits_ = 0;
};
constexpr Flags operator|(Flag a, Flag b) { return Flags(a) | Flags(b); }
/// `If(level > 0, isSlotSwapSuspended | isBlockingChip)`
constexpr Flags If(bool condition, Flags flags) { return condition ? flags : Flags(); }

}  // namespace QzMatch3
