#pragma once
#include <cstdint>

#include "engine/core/Enum.h"

ENUM(VibrationType, int, Light, Medium, Hard)

/// Short feedback to the hand, unless the player has switched it off. It is off at first.
class Vibration {
public:
    static void Vibrate(VibrationType type);
    static void Vibrate(int64_t milliseconds, int amplitude = 0);
    static void StopVibrate();
};
