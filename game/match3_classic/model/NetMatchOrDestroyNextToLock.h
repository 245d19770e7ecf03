/*
 * Describes a blocker whose kinds differ only in data: the constructor keeps an InitProperties,
 * and the overrides answer from it instead of from subclasses. The number of layers is handed to
 * Blocker, where it counts down, while the stored properties stay as they were given.
 */
#pragma once
#include "game/match3_classic/model/Obstacle.h"

namespace QzMatch3 {

/// Nets, boxes and chains: they hold what lies in their slot.
class NetMatchOrDestroyNextToLock : public WobblingBlocker {
public:
    // The presets name these fields in designated initialisers, which C++ accepts only in the
    // order of declaration, so keep that order when adding or moving one.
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
        : WobblingBlocker(properties.chipType, properties.level), properties_(properties) {}
    int sortingOrder() const override { return properties_.sortingOrder; }
    PieceLook look() const override {
        // A net has the chip type of a box; what tells the two apart is that a net leaves matching
        // in its slot allowed.
        const bool isNet = kind == ChipType::Box && !properties_.isSlotMatchingSuspended;
        return {properties_.displayChipType(), ItemColor::Unknown, level, isNet};
    }
    Flags flags() const override;
    bool IsAvailableForDiscoBombSuspended(bool replaceWithBombs) const override {
        // The two properties have opposite senses: with both at their default of false, the answer
        // is true when bombs replace chips and false otherwise.
        return replaceWithBombs ? !properties_.isAvailableForDiscoBombReplaceBombs
                                : properties_.isAvailableForDiscoBombSuspended;
    }
    void Wobble(const WobbleAnimation::Settings&) override {
        // The caller's settings are ignored in favour of the piece's own, and without those
        // nothing moves.
        if (properties_.wobbleSettings) WobblingBlocker::Wobble(*properties_.wobbleSettings);
    }
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override;
    void AddToGoalsAtStart(Match3Goals& goals) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        // Without the flag, as for a chain, the hit costs no layer and still stops here.
        return Is(isDestroyedByMatchingNextTo) ? Blocker::OnDestroyNeighbourSlotComponent(slotBeingDestroyed, params)
                                               : spared;
    }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
    const InitProperties properties_;
};

}  // namespace QzMatch3
