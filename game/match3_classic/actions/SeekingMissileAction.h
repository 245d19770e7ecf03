#pragma once
#include <optional>

#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// A missile: it flies an arc to the slot that serves the goals best, and destroys it or sets off there what it
/// carries.
class SeekingMissileAction : public BoardAction {
public:
    struct Settings {
        /// How much faster it gets in a step, over the time on one piece of its way.
        struct CurveParameters {
            FIELDS(CurveParameters, engine::Record, curve, range, duration)
            engine::Curve curve;
            QzMath::FloatRange range;
            float duration = 0;
            float Evaluate(float time) const { return range.Lerp(curve.At(time < duration ? time / duration : 1)); }
        };
        FIELDS(Settings, engine::Record, bigRadiusNormalized, radiusRatio, altutudeScale, maxAltitude,
               timeToMaxAltitude, keepParticlesFor, bigExitDistanceRange, smallExitDistanceRange,
               bigCircleAccelerationCurve, smallCircleAccelerationCurve, lineAccelerationCurve, overrideStartPosition,
               startPosition, overrideEndPosition, endPosition, overrideBigAngle, bigAngle, overrideT, t,
               lightIntensityChange, hitLightIntensity, shockWaveOffset, shockWaveOffsetR1, useCameraShakeOnLand,
               cameraShake, useCameraShakeOnTakeOff, takeOffCameraShake)
        float bigRadiusNormalized = 0, radiusRatio = 0;  // in slots; the small circle beside the wide one
        QzMath::FloatRange altutudeScale{1, 1.5f};       // its size near the board and high above it
        float maxAltitude = 1, timeToMaxAltitude = 0.25f;
        float keepParticlesFor = 2;
        QzMath::FloatRange bigExitDistanceRange;    // how much of the wide circle is flown
        QzMath::FloatRange smallExitDistanceRange;  // and how much of the small one would be nice
        CurveParameters bigCircleAccelerationCurve, smallCircleAccelerationCurve, lineAccelerationCurve;
        // For designers who tune one flight.
        bool overrideStartPosition = false, overrideEndPosition = false, overrideBigAngle = false, overrideT = false;
        engine::Vec2 startPosition{0}, endPosition{0};
        float bigAngle = 0, t = 0;

        IntensityChange lightIntensityChange;  // marks the target
        float hitLightIntensity = 0;
        float shockWaveOffset = 0.2f, shockWaveOffsetR1 = 0.1f;
        bool useCameraShakeOnLand = false, useCameraShakeOnTakeOff = false;
        Match3Settings::CameraShakeSettings cameraShake, takeOffCameraShake;
    };
    /// Counter-clockwise round a wide circle, on round a small one that touches it from within, and straight to the
    /// target. Angles are degrees.
    struct Trajectory {
        engine::Vec2 bigCenter{0}, bigDirection{1, 0}, smallCenter{0}, smallDirection{1, 0}, lineStart{0}, lineEnd{0};
        float bigRadius = 0, bigExitAngle = 0, smallRadius = 0, smallExitAngle = 0, exitDistance = 0;
    };
    struct Circle {
        engine::Vec2 position;
        float radius;
    };
    /// Where the two lines that touch both circles from outside do so.
    struct Tangents {
        engine::Vec2 c1Tan1, c2Tan1, c1Tan2, c2Tan2;
    };
    struct Parameters {
        Slot* startSlot = nullptr;
        ChipType otherChipType = ChipType::Unknown;  // the powerup that it carries
        bool doCrossExplosion = false;
        bool isHavingCarpet = false;
        bool hasOtherChip() const { return otherChipType != ChipType::Unknown; }
    };

    SeekingMissileAction(Match3Game& game, const Parameters& params);

    /// None when the small circle lies over the target. `t` says how much of the wide one is flown.
    static std::optional<Trajectory> TrajectoryFromAngle(float bigAngle, engine::Vec2 start, engine::Vec2 end, float t);
    static Tangents FindOuterTangents(const Circle& c1, const Circle& c2);

private:
    enum class State { BigCircle, SmallCircle, Line };
    Routine Play() override;
    Trajectory ChooseTrajectory() const;
    void Land();

    Match3Game& game;
    Parameters parameters;
    Slot* endSlot;
};

/// Several, one after the other, from one slot.
class ComboSeekingMissileAction : public BoardTimeAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delay)
        float delay = 0.4f;
    };
    ComboSeekingMissileAction(Match3Game& game, Slot& startSlot, int rocketsCount, bool isHavingCarpet);

private:
    Routine Play() override;
    Slot& startSlot;
    int rocketsCount;
    bool isHavingCarpet;
};

}  // namespace QzMatch3
