#pragma once
#include "game/match3_classic/model/Obstacle.h"

namespace QzMatch3 {

/// A hat that stands in a slot and brings out something whenever it is hit or a match happens beside it.
class MagicHatBase : public Obstacle {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, durationForBunnyUp, delayUp, bunnyOffsetIn, bunnyOffsetOut, bunnyScaleIn,
               bunnyScaleOut, positionCurve, scaleCurve)
        float durationForBunnyUp = 0;
        float delayUp = 0;  // before it is ready again
        engine::Vec2 bunnyOffsetIn{0}, bunnyOffsetOut{0}, bunnyScaleIn{0}, bunnyScaleOut{0};
        engine::Curve positionCurve, scaleCurve;
    };
    using Obstacle::Obstacle;
    static const Settings& settings();

    /// What is shown in the hat: it sinks after a shot and rises when the hat is ready.
    engine::Vec2 bunnyOffset() const { return bunnyOffset_; }
    engine::Vec2 bunnyScale() const { return bunnyScale_; }
    TransformBehaviour containerTransform;  // of the hat and what it holds, beside its place in the slot
    bool isAnimationOn = false;             // it plays by itself

    int sortingOrder() const override { return 10; }
    PieceLook look() const override { return {kind}; }
    Flags flags() const override;

protected:
    void PlacePiece(float timeRisen);
    void ComeOut() const;

private:
    engine::Vec2 bunnyOffset_{0}, bunnyScale_{0};
};

/// Brings out bunnies, which go straight to their goal.
class MagicHat : public MagicHatBase {
public:
    MagicHat() : MagicHatBase(ChipType::MagicHat) { UpdateBunny(); }
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override {
        return goal.chipType == ChipType::BunnyChip;
    }
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) override;
    void OnUpdate(float deltaTime) override;

private:
    void UpdateBunny() { PlacePiece(timeSinceBunnyCollected_ - settings().delayUp); }
    void CreateBunny(SlotDestroyParams& params);
    void UpdateJump();
    float timeSinceBunnyCollected_ = 100;
};

/// Fires powerups when it is ready: after a while, or when the next move has settled.
class MagicHatBomb : public MagicHatBase {
public:
    MagicHatBomb(ChipType kind, int bombsCount) : MagicHatBase(kind), bombsCount(bombsCount) { UpdateRocket(); }
    const int bombsCount;
    int bombsFired = 0;
    bool hasBombsCount() const { return bombsCount > 0; }  // otherwise it has as many as it likes
    bool isUp() const;

    PieceLook look() const override { return {kind, ItemColor::Unknown, std::max(bombsCount - bombsFired, 0)}; }
    bool isMarkedByPlainHit() const override { return isUp(); }
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override;
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) override;
    void OnUpdate(float deltaTime) override;

private:
    void UpdateRocket() { PlacePiece(timeSinceUp_); }
    void FireRocket();
    float timeSinceMissleLaunched_ = 100, timeSinceUp_ = 0;
    int lastBombLaunchedMove_ = -1;
};

}  // namespace QzMatch3
