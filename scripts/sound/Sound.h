#pragma once
#include <cmath>
#include <filesystem>
#include <functional>
#include <vector>

constexpr int RATE = 48000;

struct Sample {
    float left = 0, right = 0;

    Sample& operator+=(Sample s) {
        left += s.left;
        right += s.right;
        return *this;
    }
    friend Sample operator*(Sample s, float gain) { return {s.left * gain, s.right * gain}; }
};

/// Stereo sound in the making.
class Sound {
public:
    Sound() = default;
    explicit Sound(double seconds) : samples(size_t(seconds * RATE + 0.5)) {}

    std::vector<Sample> samples;

    double Seconds() const { return double(samples.size()) / RATE; }
    /// Lays another sound over this one, which grows where it must.
    void Add(const Sound& other, double at = 0, float gain = 1);
    void Amplify(float gain);
    float Peak() const;
    /// The loudness that ears report, in LUFS: of the loudest tenth of a second, or of the whole.
    double LoudestMoment() const;
    double Loudness() const;

    /// The sound of a warm room, to be added to this one; it dies away over its last seconds.
    Sound Room(double tail) const;
    /// Played faster and higher, or slower and lower.
    Sound Transposed(double semitones) const;
    /// Takes away what swings slower than this.
    void HighPass(double hertz);
    /// Cuts silence off the end and lets the rest end in nothing.
    void Trim();
    /// Bends peaks that would be too loud for the file.
    void Limit(float ceiling);
    /// What sounds after the end is laid over the beginning, so that the sound repeats without a seam.
    void FoldInto(double seconds);

    /// Replaces the file whole.
    void Write(const std::filesystem::path& file) const;

private:
    std::vector<double> WeightedEnergy() const;
};

inline float FromDecibels(double decibels) { return float(std::pow(10.0, decibels / 20)); }
