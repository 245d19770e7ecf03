#pragma once
#include "game/match3_classic/input/PlayerInput.h"

namespace QzMatch3 {

struct PlayerInput::Settings {
    FIELDS(Settings, engine::Record, enableBouncyMode, inputLineMode, useMouse1ForBouncy, switchImmediateIfPossible,
           maxDistance, maxDistanceCurrentPos, maxDisplaceFwd, maxDisplaceBck, velocityDisplaceFwd, velocityDisplaceBck,
           noDragFactor, maxOffsetVelocity, displacePull, stiffness, dampingFactor, displaceScale, displaceCurve,
           velocityDisplaceCurve, scaleCurve, disableLightingInAffectors, useSimpleLineBolts, disableBombLighting)

    // --- chips give way to the finger ---
    bool enableBouncyMode = true;
    bool inputLineMode = false;                              // they only swing back
    bool useMouse1ForBouncy = false;                         // only while the press can still make a move,
    bool switchImmediateIfPossible = false;                  // as with this
    float maxDistance = 1;                                   // that far it reaches, in slots
    float maxDistanceCurrentPos = 1;                         // from the press; the finger counts as no further away
    float maxDisplaceFwd = 1, maxDisplaceBck = 1;            // how far chips lean towards a still finger
    float velocityDisplaceFwd = 0, velocityDisplaceBck = 0;  // and are pushed by one that has moved
    float noDragFactor = 1;                                  // of that, while the drag is too short to count
    float maxOffsetVelocity = 0.2f;                          // the longest push
    float displacePull = 0.9f;                               // how fast they follow
    float stiffness = 1, dampingFactor = 1;                  // of the springs that draw them back
    engine::Vec2 displaceScale{0};                           // at the finger, across the drag
    engine::Curve displaceCurve, velocityDisplaceCurve, scaleCurve;  // how each ebbs with the distance

    // --- bolts of previews ---
    bool disableLightingInAffectors = false;  // none for a rocket
    bool useSimpleLineBolts = false;          // one to each end of a line, not one to each slot
    bool disableBombLighting = false;
};

}  // namespace QzMatch3
