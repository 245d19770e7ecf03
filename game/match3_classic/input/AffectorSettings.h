#pragma once
#include "engine/core/Fields.h"
#include "game/match3_classic/input/LightingBolt.h"
#include "game/shared/math/QzMath.h"

namespace QzMatch3 {

/// The preview of a match, how long swaps are previewed, and how long a match that came by itself is seen.
struct SwipeAffector {
    struct Settings {
        FIELDS(Settings, engine::Record, upScale, createPowerupScale, pullOffset, offsetTillMoveEnd, moveDuration,
               moveCurve, brightness, angleSpeed, phaseOffsetMult, amplitude, minAffectorDuration,
               ignoreBoltsWithoutPowerup, hasMaxAffectorDuration, maxMaxAffectorDuration, minAutoMatchDuration,
               minAffectorDurationPowerup, minAffectorDurationMix, lightIntensity, shockWaveOffset, useParticles,
               autoMatchesProduceLighting, activeGoalUpScale, useAutoMatchDuration, autoMatchDuration)
        float upScale = 1.2f;                          // of chips that match
        float createPowerupScale = 1, pullOffset = 0;  // of those that make a powerup, and how far they are drawn in
        bool offsetTillMoveEnd = false;                // they keep still until the moved chip is there
        float moveDuration = 0.1f;
        engine::Curve moveCurve;
        float brightness = 1;
        float angleSpeed = 100, phaseOffsetMult = 1, amplitude = 0.05f;  // of the ripple
        bool ignoreBoltsWithoutPowerup = false;

        float minAffectorDuration = 0.5f, minAffectorDurationPowerup = 0.5f, minAffectorDurationMix = 0.5f;
        bool hasMaxAffectorDuration = false;  // the finger need not be lifted
        float maxMaxAffectorDuration = 0.1f;

        bool autoMatchesProduceLighting = false, useAutoMatchDuration = false;
        float minAutoMatchDuration = 0.15f, autoMatchDuration = 0.5f;
        float lightIntensity = 0, shockWaveOffset = 0.1f, activeGoalUpScale = 1.4f;
        bool useParticles = false;
    };
    static Settings& settings();
};

/// The preview of the area that a powerup will hit.
struct AreaAffectorSettings {
    FIELDS(AreaAffectorSettings, engine::Record, minAffectorDuration, outDuration, angleSpeed, phaseOffsetMult,
           amplitude)
    float minAffectorDuration = 0.25f;
    float outDuration = 0.1f;                                        // until its bolts are there
    float angleSpeed = 100, phaseOffsetMult = 1, amplitude = 0.05f;  // of the ripple
};
/// Of bombs and missiles. Its least duration is that of every single powerup.
struct SeekingMissleAffector {
    using Settings = AreaAffectorSettings;
    static Settings& settings();
};
/// Of a rocket.
struct PowerLineAffector {
    using Settings = AreaAffectorSettings;
    static Settings& settings();
};
/// Of a rocket mixed with another or with a bomb.
struct PowerCrossAffector {
    using Settings = AreaAffectorSettings;
    static Settings& settings();
};

/// The previews of a disco ball.
struct DiscoBallAffector {
    struct Settings {
        FIELDS(Settings, engine::Record, displacePull, angleSpeed, phaseOffsetMult, amplitude, originScale,
               lightIntensity, lightIntensityRange, timeToFullIntensity, intensityCurve, lockLine, durationToGetClose,
               maxScale, normalizedClosePosition, outDuration, minDuration, delayTime, activationDelay)
        float displacePull = 10;  // how fast a slot follows the ripple
        float angleSpeed = 100, phaseOffsetMult = 1, amplitude = 0.05f;
        float lightIntensity = 0, timeToFullIntensity = 0;  // of the light on its slots
        engine::Curve intensityCurve;
        float durationToGetClose = 0.2f, normalizedClosePosition = 0.5f;  // of its partner
        float maxScale = 1.1f;                                            // of the ball
        float outDuration = 0.2f, delayTime = 0.5f;  // of one bolt, and until the last one sets out
        float minDuration = 0.75f;
        float activationDelay = 0.05f;  // between the powerups that it has made
        // Files may hold these; they have no effect.
        float originScale = 2;
        QzMath::FloatRange lightIntensityRange;
        bool lockLine = false;
    };
    static Settings& settings();

    /// Those that are still there; the list keeps its entries.
    static void RemoveFromGame(const Bolts& bolts);
};

}  // namespace QzMatch3
