#pragma once
#include <random>
#include <string>
#include <vector>

#include "Sound.h"

/// Sounds that no instrument makes. Pitches are in hertz; several of them are a way that the sound glides along.
using Pitches = std::vector<double>;

/// How loud a sound is over its life.
enum class Shape {
    Fall,  ///< at once, then dying away
    Rise,  ///< growing up to its end
    Bump   ///< growing and dying away
};

/// A round, singing tone; brightness 0 is a pure one.
Sound Tone(const Pitches& pitches, double seconds, Shape shape, double brightness);

/// Air: noise around a pitch; width 1 is a wide rush, 0.1 nearly whistles.
Sound Air(const Pitches& pitches, double seconds, Shape shape, double width, std::mt19937& random);

/// One knock on a thing of that material; its size gives the pitch.
Sound Knock(const std::string& material, double pitch, double seconds, std::mt19937& random);
bool IsMaterial(const std::string& name);
