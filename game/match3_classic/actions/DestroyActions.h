#pragma once
#include "engine/core/Ease.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// A piece that the rules have taken out of play goes; when this ends, so does it. Its slot may stay closed to others
/// for a while.
class DestroyPieceAction : public BoardTimeAction {
public:
    struct Timing {
        FIELDS(Timing, engine::Record, fromScale, duration, animationCurve, holdGravityOnChip, holdGravityDuration)
        float fromScale = 2;
        float duration = 0;
        engine::Curve animationCurve;
        bool holdGravityOnChip = false;
        float holdGravityDuration = 0;
    };
    struct ScaleAndFade : Timing {
        FIELDS(ScaleAndFade, Timing, toScale, fromAlpha, toAlpha)
        float toScale = 1, fromAlpha = 1, toAlpha = 1;
    };

protected:
    DestroyPieceAction(SlotComponent& piece, Slot& slot, const Timing& timing);
    Routine Play() override;
    virtual void Pose(float part) = 0;
    void ScaleAndFadeTo(const ScaleAndFade& look, float part) const;

    engine::Ref<SlotComponent> piece;
    Slot& slot;

private:
    const float duration_, hold_;
};

/// A plain chip, in a match or under a hit.
class DestroyChipAction : public DestroyPieceAction {
public:
    struct Settings : ScaleAndFade {
        FIELDS(Settings, ScaleAndFade, useChipAnimation, lightIntensity, brightness, useRocketDestroySettings)
        bool useChipAnimation = false;
        float lightIntensity = 0.6f, brightness = 1;
        bool useRocketDestroySettings = false;
    };
    DestroyChipAction(Chip& chip, Slot& slot, const SlotDestroyParams& params);

private:
    static const Settings& settings(bool isFromRocket);
    void Pose(float part) override { ScaleAndFadeTo(settings(isFromRocket), part); }
    const bool isFromRocket;
};

/// A chip that a bomb throws away.
class DestroyChipActionExplosion : public DestroyPieceAction {
public:
    struct Settings : Timing {
        FIELDS(Settings, Timing, useParticles, distance, useScaleCurve, scaleCurve, lightIntensity, sorting)
        bool useParticles = false, useScaleCurve = false;
        float distance = 10, lightIntensity = 0.6f;
        engine::Curve scaleCurve;
        SpriteSortingSettings sorting;
    };
    DestroyChipActionExplosion(Chip& chip, Slot& slot, const SlotDestroyParams& params);

private:
    void Pose(float part) override;
    engine::Vec2 startPosition, endPosition;
};

/// The powerup itself when it goes off.
class DestroyChipActionGrow : public DestroyPieceAction {
public:
    struct Settings : ScaleAndFade {
        FIELDS(Settings, ScaleAndFade, sortingLayer, lightIntensity)
        SpriteSortingSettings sortingLayer;
        float lightIntensity = 0.6f;
        Settings() { toScale = toAlpha = 0; }
    };
    DestroyChipActionGrow(Chip& chip, Slot& slot);

private:
    void Pose(float part) override;
};

/// A pickup whose last layer went and that nobody collects.
class DestroyFromGravityAction : public DestroyPieceAction {
public:
    struct Settings : ScaleAndFade {
        FIELDS(Settings, ScaleAndFade, lightIntensity, activateParticles)
        float lightIntensity = 0;
        bool activateParticles = false;
    };
    DestroyFromGravityAction(Chip& chip, Slot& slot);

private:
    void Pose(float part) override;
};

/// A blocker's last layer.
class DestroyBoxAction : public DestroyPieceAction {
public:
    using Settings = ScaleAndFade;
    DestroyBoxAction(SlotComponent& box, Slot& slot);

private:
    void Pose(float part) override;
};

/// A match that came by itself is held while its chips blink.
class DestroyMatchingIslandBlinkAction : public DestroyMatchingIslandAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, dulationToHold, durationToHoldMax, useBlink, changeBrightness, brightness,
               brightnessCurve)
        float dulationToHold = 0.2f, durationToHoldMax = 0;
        bool useBlink = false;
        float brightness = 0;
        engine::Curve brightnessCurve;
        bool changeBrightness = false;  // files may hold it; it has no effect

        void Blink(Chip* chip, std::optional<float> part) const;  // none: it is over
    };
    static const Settings& settings();
    using DestroyMatchingIslandAction::DestroyMatchingIslandAction;

private:
    Routine Show() override;
};

/// A powerup that was hit waits and then goes off.
class DestroyAfterAction : public BoardTimeAction {
public:
    DestroyAfterAction(Chip& powerup, const SlotDestroyParams& params, float delay);

private:
    Routine Play() override;
    engine::Ref<Chip> chip;
    SlotDestroyParams destroyParams;
    float delay;
};

/// A way's direction; none for one that is too short to have one.
inline engine::Vec2 DirectionOf(engine::Vec2 way) {
    return glm::length(way) > 1e-5f ? glm::normalize(way) : engine::Vec2(0);
}

/// Pushes the slots at a distance away from a centre; they swing back by themselves.
void AffectOuterCircleWithExplosion(Match3Game& game, IntVector2 centre, int distance, float offset);

}  // namespace QzMatch3
