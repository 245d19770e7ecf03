#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Fields.h"

// How the pieces of all cars move; times in seconds.

struct SubpartInSettings {
    FIELDS(SubpartInSettings, engine::Record, inDuration, fromScale, toScale, scaleCurve, moveDuration, moveCurve,
           openDuration)
    float inDuration = 1, fromScale = 0, toScale = 1;
    engine::Curve scaleCurve;
    float moveDuration = 0;
    engine::Curve moveCurve;
    float openDuration = 1;
};

struct SubpartBlinkSettings {
    FIELDS(SubpartBlinkSettings, engine::Record, inDuration, fromScale, toScale, scaleCurve, moveDuration,
           fromScaleChange, changeOffset, moveCurve)
    float inDuration = 1, fromScale = 0, toScale = 1;
    engine::Curve scaleCurve;
    float moveDuration = 0;
    float fromScaleChange = 0.99f, changeOffset = 0.1f;
    engine::Curve moveCurve;
};

struct CarExplosionSettings {
    FIELDS(CarExplosionSettings, engine::Record, minValueWhenSwitch, distanceFromCenter, durationToReturn,
           unexplodeTimeCurve, sliderCurve)
    float minValueWhenSwitch = 0.1f;  // the part of a stage after which the slider springs on
    float distanceFromCenter = 3;
    float durationToReturn = 0.5f;
    engine::Curve unexplodeTimeCurve, sliderCurve;
};
