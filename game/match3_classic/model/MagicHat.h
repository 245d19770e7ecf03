#pragma once
#include "game/match3_classic/model/Blockers.h"

namespace QzMatch3 {

/// A hat that stands in a slot and brings out something whenever it is hit or a match happens beside it.
class MagicHatBase : public Blocker {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, durationForBunnyUp, delayUp, bunnyOffsetIn, bunnyOffsetOut, positionCurve)
        float durationForBunnyUp = 0.3f;
        float delayUp = 0.4f;  // before it is ready again
        engine::Vec2 bunnyOffsetIn{0, -0.3f}, bunnyOffsetOut{0, 0};
        engine::Curve positionCurve = engine::Ease::OutBack;
    };
    explicit MagicHatBase(ChipType kind) : Blocker(kind, 0) {}
    int sortingOrder() const override { return 10; }
    int blockerLevel() const override { return 0; }
    Flags flags() const override;
    /// Where what is shown in the hat stands: it sinks after a shot and rises when the hat is ready.
    engine::Vec2 bunnyOffset() const;
    void OnUpdate(float deltaTime) override;

protected:
    virtual bool isUp() const;
    void ComeOut();
    float timeSinceLaunch = 100, timeSinceUp = 100;
};

/// Brings out bunnies, which go straight to their goal.
class MagicHat : public MagicHatBase {
public:
    MagicHat() : MagicHatBase(ChipType::MagicHat) {}
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override {
        return goal.chipType == ChipType::BunnyChip;
    }
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        if (!params.isFeltBeside()) return {};
        DestroyLayer(params);
        return taken;
    }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// Fires powerups when it is ready: after a while, or when the next move has settled.
class MagicHatBomb : public MagicHatBase {
public:
    /// Below one shot it has as many as it likes.
    MagicHatBomb(ChipType kind, int bombsCount) : MagicHatBase(kind), bombsCount(bombsCount) {}
    const int bombsCount;
    int bombsFired = 0;

    PieceLook look() const override { return {kind, ItemColor::Unknown, std::max(bombsCount - bombsFired, 0)}; }
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                          SlotDestroyParams& params) override {
        if (!params.isFeltBeside() || !isUp()) return {};
        DestroyLayer(params);
        return taken;
    }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
    bool isUp() const override;
    int lastBombLaunchedMove_ = -1;
};

}  // namespace QzMatch3
