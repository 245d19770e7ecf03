#pragma once
#include <optional>

#include "game/match3_classic/actions/DestroyActions.h"

namespace QzMatch3 {

/// The way of a missile: round a wide circle, on round a small one that touches it from within, and straight to its
/// target.
class Trajectory {
public:
    /// None when the small circle lies over the target. `bigPart`: of the wide circle that is flown; angles in degrees.
    static std::optional<Trajectory> FromAngle(engine::Vec2 start, engine::Vec2 end, float bigAngle, float bigPart,
                                               float bigRadius, float smallRadius);

    float smallExitAngle() const { return smallExitAngle_; }
    float Length() const;
    engine::Vec2 At(float distance) const;

private:
    engine::Vec2 bigCenter_, smallCenter_, bigFrom_, smallFrom_, lineStart_,
        lineEnd_;  // "from": where on the circle it begins
    float bigRadius_, smallRadius_, bigExitAngle_, smallExitAngle_;
};

/// A missile: it flies an arc to the slot that serves the goals best, and destroys it or sets off there what it
/// carries.
class SeekingMissileAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, bigRadiusNormalized, radiusRatio, bigExitDistanceRange, smallExitDistanceRange,
               speedRange, accelerationTime, altutudeScale, timeToMaxAltitude, shockWaveOffset, shockWaveOffsetR1,
               useCameraShakeOnLand, cameraShake)
        float bigRadiusNormalized = 1.1f, radiusRatio = 0.55f;  // in slots; the small circle beside the wide one
        QzMath::FloatRange bigExitDistanceRange{0.25f, 0.6f};   // how much of the wide circle is flown
        QzMath::FloatRange smallExitDistanceRange{0.1f, 0.5f};  // and how much of the small one would be nice
        QzMath::FloatRange speedRange{5, 16};                   // slots a second
        float accelerationTime = 0.7f;
        QzMath::FloatRange altutudeScale{1, 1.5f};  // its size near the board and high above it
        float timeToMaxAltitude = 0.25f;
        float shockWaveOffset = 0.08f, shockWaveOffsetR1 = 0.04f;
        bool useCameraShakeOnLand = false;
        Match3Settings::CameraShakeSettings cameraShake;
    };
    SeekingMissileAction(Match3Game& game, const MissileParams& params);

private:
    Routine Play() override;
    void Land();

    Match3Game& game;
    MissileParams params;
    Slot* endSlot;
};

/// Several, one after the other, from one slot.
class ComboSeekingMissileAction : public BoardAction {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, delay)
        float delay = 0.4f;
    };
    ComboSeekingMissileAction(Match3Game& game, Slot& startSlot, int rocketsCount, bool isHavingCarpet);

private:
    Routine Play() override;
    Match3Game& game;
    Slot& startSlot;
    int rocketsCount;
    bool isHavingCarpet;
};

}  // namespace QzMatch3
