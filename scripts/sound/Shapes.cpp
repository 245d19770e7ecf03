/*
 * Builds sounds from sines and filtered noise, one sample at a time. Tone and Air walk t from 0 to
 * just below 1, taking the pitch of the moment from Along and the level from Loudness. Knock rings
 * a row of dying sines from the material table and lays a short burst of Air over them. Draws move
 * the caller's random generator on, so the order of calls shapes the result.
 */
#include "Shapes.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <numbers>

namespace {

constexpr double TURN = 2 * std::numbers::pi;

// Glides by ratio, so that equal times give equal musical intervals: {200, 800} is at 400 halfway,
// not at 500. A single pitch makes from and to the same and stays put. The list needs at least one
// pitch, and all of them above zero.
double Along(const Pitches& pitches, double t) {
    const double place = t * double(pitches.size() - 1);
    const size_t from = std::min(size_t(place), pitches.size() - 1), to = std::min(from + 1, pitches.size() - 1);
    return pitches[from] * std::pow(pitches[to] / pitches[from], place - double(from));
}

// The ramps, 3 ms in and 15 ms out, bring each shape up from nothing and back to it, so that it
// does not click; Rise would otherwise stop at its loudest.
float Loudness(Shape shape, double t, double seconds) {
    const double attack = std::min(1.0, t * seconds / 0.003), release = std::min(1.0, (1 - t) * seconds / 0.015);
    const double hill = std::sin(std::numbers::pi * t);
    const double level = shape == Shape::Fall ? std::pow(1 - t, 2.5) : shape == Shape::Rise ? t * t : hill * hill;
    return float(level * attack * release);
}

struct Material {
    double noise;                                  // of the first contact
    double fade;                                   // how fast high parts die, against the lowest
    std::vector<std::pair<double, double>> parts;  // pitch against the lowest, loudness
};
// Each row begins with ratio 1, so the pitch given to Knock is that of the lowest part.
const std::map<std::string, Material> MATERIALS{
    {"wood", {0.35, 1.3, {{1, 1}, {2.57, 0.5}, {4.1, 0.22}, {5.9, 0.1}}}},
    {"hollow", {0.2, 1.0, {{1, 1}, {1.48, 0.45}, {2.9, 0.18}}}},
    {"stone", {0.8, 1.1, {{1, 0.8}, {1.73, 0.7}, {2.61, 0.45}, {3.9, 0.25}, {5.3, 0.12}}}},
    {"metal", {0.25, 0.45, {{1, 0.8}, {1.51, 0.5}, {2.33, 0.55}, {3.46, 0.3}, {4.77, 0.2}, {6.2, 0.1}}}},
    {"tin", {0.4, 0.8, {{1, 0.8}, {1.34, 0.6}, {1.97, 0.5}, {2.82, 0.35}, {3.7, 0.25}}}},
    {"coin", {0.1, 0.35, {{1, 0.8}, {1.414, 0.45}, {2.09, 0.3}, {2.78, 0.15}}}},
    {"glass", {0.15, 0.6, {{1, 1}, {2.32, 0.4}, {4.25, 0.18}, {6.1, 0.06}}}},
    {"ice", {0.6, 0.9, {{1, 1}, {1.83, 0.5}, {3.1, 0.3}, {4.4, 0.14}}}},
    {"bubble", {0.02, 1.0, {{1, 1}, {2, 0.12}}}},
    {"leather", {0.9, 1.5, {{1, 1}, {1.6, 0.4}}}},
};

}  // namespace

Sound Tone(const Pitches& pitches, double seconds, Shape shape, double brightness) {
    Sound sound(seconds);
    double turn = 0;
    for (size_t i = 0; i < sound.samples.size(); ++i) {
        const double t = double(i) / double(sound.samples.size());
        const double pitch = Along(pitches, t);
        // Counts whole turns of the wave; adding them up keeps the wave unbroken while the pitch
        // glides.
        turn += pitch / RATE;
        double value = 0, part = 1;
        // At brightness 0.5 the harmonics weigh 1, 0.25, 0.083 and so on. A pitch of 2000 stops
        // after the fourth, as the fifth would pass 9000.
        for (int harmonic = 1; harmonic <= 8 && harmonic * pitch < 9000 && part > 0.01; ++harmonic) {
            value += std::sin(TURN * harmonic * turn) * part / harmonic;
            part *= brightness;
        }
        const float level = float(value) * Loudness(shape, t, seconds);
        sound.samples[i] = {level, level};
    }
    return sound;
}

Sound Air(const Pitches& pitches, double seconds, Shape shape, double width, std::mt19937& random) {
    std::uniform_real_distribution<float> white(-1, 1);
    // Left and right draw their own noise, so that air is wide.
    struct Band {
        double low = 0, band = 0;
        double operator()(double in, double pitch, double width) {
            const double f = 2 * std::sin(std::numbers::pi * std::min(pitch, 9000.0) / RATE);
            low += f * band;
            band += f * (in - low - std::clamp(width, 0.05, 1.6) * band);
            return band;
        }
    } left[2], right[2];
    Sound sound(seconds);
    for (size_t i = 0; i < sound.samples.size(); ++i) {
        const double t = double(i) / double(sound.samples.size());
        const double pitch = Along(pitches, t);
        // A band is 1 / width loud at its centre, so the factor between the two takes back what
        // the first one gained.
        const double l = left[1](left[0](white(random), pitch, width) * width, pitch, width);
        const double r = right[1](right[0](white(random), pitch, width) * width, pitch, width);
        // Low or narrow air lets less noise through and is raised for it: at pitch 1000, width 1
        // gives 1.29 and width 0.1 gives 2.58.
        const double level = Loudness(shape, t, seconds) * std::sqrt(2000 / (pitch * width + 200));
        sound.samples[i] = {float(l * level), float(r * level)};
    }
    return sound;
}

bool IsMaterial(const std::string& name) { return MATERIALS.contains(name); }

Sound Knock(const std::string& name, double pitch, double seconds, std::mt19937& random) {
    const Material& material = MATERIALS.at(name);
    std::uniform_real_distribution<double> around(-1, 1);
    Sound sound(seconds);
    for (auto [ratio, loudness] : material.parts) {
        // Drawn before the part may be skipped, so each part uses up one number whether it sounds
        // or not.
        const double partPitch = pitch * ratio * (1 + 0.01 * around(random));
        if (partPitch > 12000) continue;
        // Higher parts die sooner: in wood the one at 5.9 lasts a tenth of the time, as 5.9 to the
        // power of 1.3 is about 10.
        const double life = seconds / std::pow(ratio, material.fade) / 6.9;  // 60 dB down at its end
        // A bubble is a small ball of air that shrinks as it rings: its pitch climbs.
        const double climb = name == "bubble" ? 0.9 : 0;
        double turn = 0;
        for (size_t i = 0; i < sound.samples.size(); ++i) {
            const double time = double(i) / RATE;
            turn += partPitch * (1 + climb * time / seconds) / RATE;
            const float value =
                float(std::sin(TURN * turn) * loudness * std::exp(-time / life) * std::min(1.0, time / 0.0007));
            sound.samples[i] += {value, value};
        }
    }
    const Sound contact = Air({std::min(pitch * 3, 5000.0)}, std::min(0.03, seconds), Shape::Fall, 1, random);
    sound.Add(contact, 0, float(material.noise));
    return sound;
}
