#pragma once
#include "game/match3_classic/model/ChipTypeDef.h"
#include "game/match3_classic/model/SlotComponent.h"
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

protected:
    static constexpr SlotDestroyResolution spared{.stopPropagation = true};  // and whatever lies below
    static constexpr SlotDestroyResolution passedOn{.isDestroyed = true,
                                                    .isNeigbourDestroySuspendedForThisChipOnly = true};

    /// Takes one layer, at the end itself.
    virtual SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) = 0;
    void CountForGoal(SlotDestroyParams& params);
    void Feel(SFXType sound, int variation = 0);  // for the hand and the ear
    void Burst();                                 // for the eye
    void Follow(const SlotComponent& component);  // with what it holds
    bool HoldsPickup() const;
};

/// One that gives a little when it is touched or hit.
class WobblingBlocker : public Blocker {
public:
    using Blocker::Blocker;
    void Wobble(const WobbleAnimation::Settings& settings) override { wobble_.Init(settings); }
    void OnUpdate(float deltaTime) override { wobble_.Update(deltaTime, transform); }

private:
    WobbleAnimation wobble_;
};

}  // namespace QzMatch3
