#pragma once
#include "game/match3_classic/model/ChipMotion.h"
#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/SlotComponent.h"
#include "game/match3_classic/model/WobbleAnimation.h"
#include "game/shared/sound/SoundTypes.h"

namespace QzMatch3 {

/// What stands in a slot of its own accord, and takes a hit in place of what lies below it.
class Obstacle : public SlotComponent {
public:
    explicit Obstacle(ChipType kind) : kind(kind) {}
    const ChipType kind;  // as goals and views know it

    bool IsAvailableForDiscoBombSuspended(bool replaceWithBombs) const override { return true; }
    bool isMarkedByPlainHit() const override { return true; }
    void OnAddedToSlot(Slot& slot) override;

protected:
    static constexpr SlotDestroyResolution taken{.isDestroyed = true, .stopPropagation = true};
    static constexpr SlotDestroyResolution absorbed{
        .isDestroyed = true, .stopPropagation = true, .isNeigbourDestroySuspendedForThisChipOnly = true};
};

/// Covers, holds or replaces what lies in its slot until it has been hit often enough. Taps do nothing to it.
class Blocker : public Obstacle {
public:
    Blocker(ChipType kind, int level) : Obstacle(kind), level(level) {}
    int level;  // layers that are left

    int blockerLevel() const override { return level; }
    PieceLook look() const override { return {kind, ItemColor::Unknown, level}; }
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override {
        return params.isFromTap ? taken : DestroyLayer(params);
    }
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        return params.isFeltBeside() ? DestroyLayer(params) : SlotDestroyResolution();
    }
    void Wobble(const WobbleAnimation::Settings& settings) override { wobble_.Init(settings); }
    void OnUpdate(float deltaTime) override { wobble_.Update(deltaTime, transform); }

protected:
    static constexpr SlotDestroyResolution spared{.stopPropagation = true};  // and whatever lies below
    static constexpr SlotDestroyResolution passedOn{.isDestroyed = true,
                                                    .isNeigbourDestroySuspendedForThisChipOnly = true};

    /// Takes one layer, at the end itself.
    virtual SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) = 0;
    void CountForGoal(SlotDestroyParams& params);
    void Feel(SFXType sound, int variation = 0);  // for the hand and the ear
    void Burst();                                 // for the eye
    bool HoldsPickup() const;

private:
    WobbleAnimation wobble_;
};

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
    void Follow(const SlotComponent& component);
};

/// Ice on a chip, which still matches; the match takes a layer and leaves the chip.
class IceBlocker : public Blocker {
public:
    IceBlocker(int level) : Blocker(ChipType::IceOnChip, level) {}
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
    void OnSlotComponentMadeATransformChange(SlotComponent& component) override {
        transform.localPosition = component.transform.localPosition;
    }
    void OnUpdate(float deltaTime) override;

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// A rock in place of a chip. Blasts wear it down, and a match beside it takes the last layer. It has one more than its
/// level. One of snow also keeps bubbles from spreading.
class RockBlocker : public Blocker {
public:
    RockBlocker(int level, bool cancelsSnow) : Blocker(ChipType::RockBlocker, level), cancelsSnow(cancelsSnow) {}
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

/// Nets, boxes and chains: they hold what lies in their slot.
class NetMatchOrDestroyNextToLock : public Blocker {
public:
    struct InitProperties {
        ChipType chipType;
        int sortingOrder;
        bool isSlotMatchingSuspended = false, isBlockingBurriedElement = false;
        bool isDestroyByMatchingNeighborSuspended = false;
        bool isAvailableForDiscoBombSuspended = false, isAvailableForDiscoBombReplaceBombs = false;
        bool canFallthroughPickup = false;                        // its last layer lets the hit through to a pickup
        std::optional<WobbleAnimation::Settings> wobbleSettings;  // none: it keeps still
        std::optional<SFXType> soundType;
        std::optional<ChipType> overrideDisplayChipType;
        int level = 1;

        ChipType displayChipType() const { return overrideDisplayChipType.value_or(chipType); }
        void SetDisplayChipType(ChipType type) { overrideDisplayChipType = type; }
    };
    static InitProperties Net(), Box(int level), Chain(int level);

    explicit NetMatchOrDestroyNextToLock(const InitProperties& properties)
        : Blocker(properties.chipType, properties.level), properties_(properties) {}
    int sortingOrder() const override { return properties_.sortingOrder; }
    PieceLook look() const override {
        const bool isNet = kind == ChipType::Box && !properties_.isSlotMatchingSuspended;
        return {properties_.displayChipType(), ItemColor::Unknown, level, isNet};
    }
    Flags flags() const override;
    bool IsAvailableForDiscoBombSuspended(bool replaceWithBombs) const override {
        return replaceWithBombs ? !properties_.isAvailableForDiscoBombReplaceBombs
                                : properties_.isAvailableForDiscoBombSuspended;
    }
    void Wobble(const WobbleAnimation::Settings&) override {
        if (properties_.wobbleSettings) Blocker::Wobble(*properties_.wobbleSettings);
    }
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override;
    void AddToGoalsAtStart(Match3Goals& goals) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        return Is(isDestroyedByMatchingNextTo) ? Blocker::OnDestroyNeighbourSlotComponent(slotBeingDestroyed, params)
                                               : spared;
    }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
    const InitProperties properties_;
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

/// An empty place that falls like a piece: what an empty basket rides on. It goes when nothing rides on it any more.
class MovingElement : public SlotComponent {
public:
    int sortingOrder() const override { return 10; }
    Flags flags() const override {
        return isMovingWithConveyor | isMovedByGravity | isPreventingOtherChipsToFallIntoSlot | motion_.flags();
    }
    int64_t lastMoveFrameIndex() const override { return motion_.lastMoveFrameIndex(); }
    float lastMoveTime() const override { return motion_.lastMoveTime(); }
    void OnAddedToSlot(Slot& slot) override;
    void OnUpdate(float deltaTime) override;
    void OnMovedBySlotGravity(Slot& fromSlot, Slot& toSlot, MoveContentsToSlotParams params) override {
        motion_.OnMovedBySlotGravity(*this, fromSlot, toSlot, params.isFromPortal);
    }
    void OnCreatedBySlot(Slot& toSlot) override { motion_.OnCreatedBySlot(*this, toSlot); }

private:
    PieceMotion motion_;
};

}  // namespace QzMatch3
