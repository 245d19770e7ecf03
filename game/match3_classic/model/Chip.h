/*
 * Declares the piece that fills slots and falls through them, with one class for all its kinds:
 * chipType, not a subclass, decides how it reacts. The small predicates sort the kinds into
 * groups, and the hit methods and flags() branch on those. Falling and portals are left to
 * PieceMotion, while the idle jump and the wobble only change the look. The slot drives it through
 * the overrides.
 */
#pragma once
#include "game/match3_classic/model/ChipMotion.h"
#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/MonsterElements.h"
#include "game/match3_classic/model/SlotComponent.h"
#include "game/match3_classic/model/WobbleAnimation.h"

namespace QzMatch3 {

// A kind added here also needs a case in DestroyBomb, or setting it off falls through to the
// default and does nothing.
constexpr bool IsPowerup(ChipType type) {
    return type == ChipType::Bomb || type == ChipType::HorizontalRocket || type == ChipType::VerticalRocket ||
           type == ChipType::DiscoBall || type == ChipType::SeekingMissle;
}
constexpr bool IsRocket(ChipType type) {
    return type == ChipType::HorizontalRocket || type == ChipType::VerticalRocket;
}

/// Every piece that falls: colours, powerups, pickups. It knows what becomes of it when it is hit, and who plays that
/// out.
class Chip : public SlotComponent {
public:
    Chip(ChipType chipType, ItemColor itemColor);

    // Not fixed for life: DestroyPowerup turns a rocket into the other direction, and GoalKind()
    // and look() follow.
    ChipType chipType;
    ItemColor itemColor;
    // Reaches -1 with the hit that takes the piece away.
    int itemLevel = 0;     // layers that a pickup still has; a more-moves piece gives one more than this
    int chipTag = 0;       // of a falling pickup
    int carriesCoins = 0;  // fly to the counter when it is destroyed
    bool hasGrowingElement = false;

    bool isPowerup() const { return IsPowerup(chipType); }
    bool isRocket() const { return IsRocket(chipType); }
    bool canBeTappedToActivate() const { return isPowerup() && chipType != ChipType::DiscoBall; }
    // A MonsterChip matches by colour like a plain chip, yet flags() does not treat it as plain,
    // so other chips may not replace it.
    bool canFormColorMatches() const { return chipType == ChipType::Chip || chipType == ChipType::MonsterChip; }
    bool isPickupElement() const {
        return chipType == ChipType::BunnyChip || chipType == ChipType::CookiePickup ||
               chipType == ChipType::MoreMovesChip;
    }
    // Kept out of isPickupElement() because hits do not wear it down: canBeDestroyed() refuses it,
    // and it leaves through an exit slot in OnUpdate.
    bool isFallingPickupElement() const { return chipType == ChipType::FallingGingerbreadMan; }
    bool isStoppingRocket() const { return chipType == ChipType::CookiePickup; }
    int moreMovesCount() const { return chipType == ChipType::MoreMovesChip ? itemLevel + 1 : 0; }
    // Both ways of being hit, directly and from beside, ask this before anything is taken from the
    // piece.
    bool canBeDestroyed() const { return !isFallingPickupElement() && !isDestroySuspendedByLock(); }
    /// It falls or goes through a portal.
    bool isInMotion() const { return motion_.isActive(); }

    ChipTypeDef GoalKind() const { return ChipTypeDef::Create(chipType, itemColor); }
    bool isPartOfActiveGoal() const;
    MonsterElements::MonsterElementPieces* pieceThatWillBeFedThisPiece() const;  // null when none is hungry for it

    // While this is set the chip is not fed to a monster, and it can serve the growing element's
    // goal for its colour.
    void AttachGrowingElement() { hasGrowingElement = true; }
    void DestroyGrowingElement() { hasGrowingElement = false; }

    /// Sets this powerup off.
    void DestroyBomb(const SlotDestroyParams& params);
    /// Takes it away, to a goal if one wants it.
    void RemoveFromGameWithPickupGoal(const SlotDestroyParams& params);
    /// A falling pickup leaves the board.
    void DoDestroyFallingPickupElement();

    const PieceMotion& motion() const { return motion_; }

    int sortingOrder() const override { return 10; }
    // The look counts layers from 1, so an itemLevel of 0 is shown as level 1.
    PieceLook look() const override { return {chipType, itemColor, itemLevel + 1}; }
    Flags flags() const override;
    int64_t lastMoveFrameIndex() const override { return motion_.lastMoveFrameIndex(); }
    float lastMoveTime() const override { return motion_.lastMoveTime(); }
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& kind) const override;
    bool isMarkedByPlainHit() const override { return canBeDestroyed(); }
    void AddToGoalsAtStart(Match3Goals& goals) override;
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) override;
    void Wobble(const WobbleAnimation::Settings& settings) override { wobble_.Init(settings); }
    void OnUpdate(float deltaTime) override;
    // PieceMotion keeps no link to its piece, so the chip passes itself along with each call.
    void OnMovedBySlotGravity(Slot& fromSlot, Slot& toSlot, MoveContentsToSlotParams params) override {
        motion_.OnMovedBySlotGravity(*this, fromSlot, toSlot, params.isFromPortal);
    }
    void OnCreatedBySlot(Slot& toSlot) override { motion_.OnCreatedBySlot(*this, toSlot); }

private:
    void DestroyPlainChip(Slot& from, SlotDestroyParams& params);
    void DestroyPowerup(SlotDestroyParams& params);
    SlotDestroyResolution RemoveLevelOnDestroy(SlotDestroyParams& params);
    SlotDestroyResolution RemoveLevelOnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                                     SlotDestroyParams& params);
    void DoDestroyLevel(Slot& slotBeingDestroyed, SlotDestroyParams& params);
    void PickupMoreMovesChip(Slot& slotBeingDestroyed, SlotDestroyParams& params);
    // Naming the class here declares it as well, so the header needs no include for a pointer.
    class GoalBase* FindGoal() const;
    void Show(float deltaTime);

    PieceMotion motion_;
    ChipJumpBehaviour jumpBehaviour_;
    WobbleAnimation wobble_;
};

}  // namespace QzMatch3
