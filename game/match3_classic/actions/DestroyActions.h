#pragma once
#include "engine/core/Ease.h"
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

/// How a piece leaves the board: it changes its size and fades, and its slot may stay closed to others for a while.
struct DestroySettings {
    FIELDS(DestroySettings, engine::Record, fromScale, toScale, fromAlpha, toAlpha, duration, animationCurve,
           holdGravityOnChip, holdGravityDuration, lightIntensity, brightness)
    float fromScale = 1, toScale = 0;
    float fromAlpha = 1, toAlpha = 1;
    float duration = 0.22f;
    engine::Curve animationCurve = engine::Ease::InBack;
    bool holdGravityOnChip = true;
    float holdGravityDuration = 0.12f;
    float lightIntensity = 0.6f;
    float brightness = 1;
};

/// A piece that the rules have taken out of play goes; when this ends, so does it.
class DestroyPieceAction : public BoardAction {
public:
    DestroyPieceAction(engine::Ref<SlotComponent> piece, Slot& slot, const DestroySettings& settings);

protected:
    Routine Play() override;
    virtual void Pose(float part);

    engine::Ref<SlotComponent> piece;
    Slot& slot;
    const DestroySettings& settings;
};

/// A plain chip, in a match or under a hit.
class DestroyChipAction : public DestroyPieceAction {
public:
    DestroyChipAction(Chip& chip, Slot& slot, const SlotDestroyParams& params);
};

/// A chip that a bomb throws away.
class DestroyChipActionExplosion : public DestroyPieceAction {
public:
    struct Settings : DestroySettings {
        FIELDS(Settings, DestroySettings, distance)
        float distance = 1.6f;
        Settings() {
            duration = 0.35f;
            toScale = 0;
            animationCurve = engine::Ease::OutQuad;
        }
    };
    DestroyChipActionExplosion(Chip& chip, Slot& slot, const SlotDestroyParams& params);

private:
    void Pose(float part) override;
    engine::Vec2 start, end;
};

/// The powerup itself when it goes off.
class DestroyChipActionGrow : public DestroyPieceAction {
public:
    DestroyChipActionGrow(Chip& chip, Slot& slot);
};

/// A pickup whose last layer went and that nobody collects.
class DestroyFromGravityAction : public DestroyPieceAction {
public:
    DestroyFromGravityAction(Chip& chip, Slot& slot);
};

/// A blocker's last layer.
class DestroyBoxAction : public DestroyPieceAction {
public:
    DestroyBoxAction(SlotComponent& box, Slot& slot);
};

/// How long something waits, blinking, before it goes.
struct BlinkSettings {
    FIELDS(BlinkSettings, engine::Record, dulationToHold, durationToHoldMax, useBlink, brightness, brightnessCurve)
    float dulationToHold = 0.1f, durationToHoldMax = 0.1f;
    bool useBlink = true;
    float brightness = 1.6f;
    engine::Curve brightnessCurve = engine::Ease::InOutSine;
};

/// A powerup that was hit waits and then goes off.
class DestroyAfterAction : public BoardAction {
public:
    DestroyAfterAction(Chip& powerup, const SlotDestroyParams& params, float delay);

private:
    Routine Play() override;
    engine::Ref<Chip> chip;
    SlotDestroyParams params;
    float delay;
};

/// A match that came by itself is seen for a moment before it is destroyed.
class DestroyMatchingIslandAction : public BoardAction {
public:
    DestroyMatchingIslandAction(Match3Game& game, IslandDestroyArguments arguments);

private:
    Routine Play() override;
    Match3Game& game;
    IslandDestroyArguments arguments;
};

/// Pushes the slots at a distance away from a centre; they swing back by themselves.
void AffectOuterCircleWithExplosion(Match3Game& game, IntVector2 centre, int distance, float offset);

}  // namespace QzMatch3
