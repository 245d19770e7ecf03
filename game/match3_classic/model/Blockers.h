#pragma once
#include "game/match3_classic/model/Obstacle.h"

namespace QzMatch3 {

/// A basket around a piece; it falls with it. Over an empty slot it rides on a MovingElement.
class BasketBlocker : public Blocker {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, lightDuration)
        float lightDuration = 0.5f;  // of the flash in the slot that it leaves
    };
    BasketBlocker(int level) : Blocker(ChipType::BasketBlocker, level) {}
    int sortingOrder() const override { return 30; }
    Flags flags() const override {
        return isMovingElementRequired | isSlotSwapSuspended | isSlotMatchingSuspended | isMoveIntoSlotSuspended |
               isBlockingChip | isAttachGrowingElementSuspended | isPowerupReplacementSuspended | isMovingWithConveyor |
               isMovedByGravity | isDestroyedByMatchingNextTo;
    }
    void OnSlotComponentMadeAStartMove(const SlotStartMoveParams& params) override;
    void OnSlotComponentMadeATransformChange(SlotComponent& component) override { Follow(component); }
    void OnUpdate(float deltaTime) override;

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// Ice on a chip, which still matches; the match takes a layer and leaves the chip.
class IceBlocker : public WobblingBlocker {
public:
    IceBlocker(int level) : WobblingBlocker(ChipType::IceOnChip, level) {}
    int sortingOrder() const override { return 20; }
    Flags flags() const override {
        return isSlotSwapSuspended | isBlockingChip | isAttachGrowingElementSuspended | isPowerupReplacementSuspended |
               isMovingWithConveyor | isMovedByGravity;
    }
    bool IsAvailableForDiscoBombSuspended(bool replaceWithBombs) const override { return replaceWithBombs; }
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        return spared;
    }
    void OnSlotComponentMadeATransformChange(SlotComponent& component) override { Follow(component); }
    void OnUpdate(float deltaTime) override;

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// A rock in place of a chip. Blasts wear it down, and a match beside it takes the last layer. It has one more than its
/// level. One of snow also keeps bubbles from spreading.
class RockBlocker : public WobblingBlocker {
public:
    RockBlocker(int level, bool cancelsSnow)
        : WobblingBlocker(ChipType::RockBlocker, level), cancelsSnow(cancelsSnow) {}
    const bool cancelsSnow;
    int blockerLevel() const override { return level + 1; }
    PieceLook look() const override {
        return {cancelsSnow ? ChipType::SnowRockBlocker : kind, ItemColor::Unknown, level + 1};
    }
    bool isMarkedByPlainHit() const override { return level < 1; }
    int sortingOrder() const override { return cancelsSnow ? 200 : 10; }
    Flags flags() const override;
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override;
    void AddToGoalsAtStart(Match3Goals& goals) override;
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        return level > 0 ? spared : Blocker::OnDestroyNeighbourSlotComponent(slotBeingDestroyed, params);
    }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// Snow over a slot.
class SnowCover : public Blocker {
public:
    SnowCover() : Blocker(ChipType::Unknown, 1) {}
    int sortingOrder() const override { return 110; }
    Flags flags() const override;

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// A slate on the floor, which is cleared by what is destroyed on it. Only over buried elements has it more than one
/// layer.
class SlotColorSlate : public Blocker {
public:
    SlotColorSlate(int level) : Blocker(ChipType::PickupGrass, level) {}
    int sortingOrder() const override { return 5; }
    Flags flags() const override { return isBlockingBurriedElement | isBlockingCarpetSpread; }
    bool IsAvailableForDiscoBombSuspended(bool replaceWithBombs) const override { return false; }
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override;
    void AddToGoalsAtStart(Match3Goals& goals) override;
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override {
        return level > 0 ? DestroyLayer(params) : SlotDestroyResolution();
    }
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        return {};
    }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

}  // namespace QzMatch3
