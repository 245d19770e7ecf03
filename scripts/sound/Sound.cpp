/*
 * Mixes, measures, shapes and stores stereo samples. Room and Transposed return a new sound, while
 * the other shaping methods change the samples in place, so their order matters to the caller.
 * Both loudness measures build on WeightedEnergy and Lufs and differ in how they average over
 * time. Times in seconds become sample counts through RATE.
 */
#include "Sound.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <fstream>
#include <numeric>
#include <stdexcept>

// A negative time counts as 0, and others go to the nearest sample: 0.5 seconds is sample 24000.
void Sound::Add(const Sound& other, double at, float gain) {
    size_t start = size_t(std::max(0.0, at) * RATE + 0.5);
    if (samples.size() < start + other.samples.size()) samples.resize(start + other.samples.size());
    for (size_t i = 0; i < other.samples.size(); ++i) samples[start + i] += other.samples[i] * gain;
}

void Sound::Amplify(float gain) {
    for (Sample& sample : samples) sample = sample * gain;
}

float Sound::Peak() const {
    float peak = 0;
    for (Sample s : samples) peak = std::max({peak, std::abs(s.left), std::abs(s.right)});
    return peak;
}

/// Energy after the two filters of ITU-R BS.1770, which hear as ears do: little bass, more presence.
std::vector<double> Sound::WeightedEnergy() const {
    struct Filter {
        double b0, b1, b2, a1, a2, x1 = 0, x2 = 0, y1 = 0, y2 = 0;
        double operator()(double x) {
            double y = b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2;
            x2 = x1;
            x1 = x;
            y2 = y1;
            y1 = y;
            return y;
        }
    };
    // These numbers hold for 48000 samples a second only; another RATE needs others.
    const Filter shelf{1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585};
    const Filter highPass{1, -2, 1, -1.99004745483398, 0.99007225036621};
    // Each channel has its own copies, because a filter remembers its last two inputs and outputs.
    Filter left[2] = {shelf, highPass}, right[2] = {shelf, highPass};
    std::vector<double> energy(samples.size());
    for (size_t i = 0; i < samples.size(); ++i) {
        double l = left[1](left[0](samples[i].left)), r = right[1](right[0](samples[i].right));
        energy[i] = l * l + r * r;
    }
    return energy;
}

// The floor keeps the logarithm away from zero, so complete silence reads about -120.7.
static double Lufs(double meanEnergy) { return -0.691 + 10 * std::log10(std::max(meanEnergy, 1e-12)); }

double Sound::LoudestMoment() const {
    const std::vector<double> energy = WeightedEnergy();
    const size_t window = RATE / 10;
    double sum = 0, most = 0;
    for (size_t i = 0; i < energy.size(); ++i) {
        sum += energy[i];
        // Keeps a running sum over the last 4800 samples instead of adding them up anew. A shorter
        // sound is still divided by the whole window, as if silence followed.
        if (i >= window) sum -= energy[i - window];
        most = std::max(most, sum);
    }
    return Lufs(most / double(window));
}

double Sound::Loudness() const {
    const std::vector<double> energy = WeightedEnergy();
    // Blocks of 0.4 seconds, each starting 0.1 after the one before. A sound shorter than one
    // block has none and reads as silence.
    const size_t window = RATE * 4 / 10;
    std::vector<double> blocks;
    for (size_t start = 0; start + window <= energy.size(); start += window / 4)
        blocks.push_back(std::accumulate(energy.begin() + long(start), energy.begin() + long(start + window), 0.0) /
                         double(window));
    double gate = 1e-7;  // silence does not count, and then what is far below the rest
    // The first pass drops silence, below about -70 LUFS, and sets the gate to a tenth of the
    // mean, 10 dB under it. The second pass drops what lies below that.
    for (int pass = 0; pass < 2; ++pass) {
        std::erase_if(blocks, [&](double block) { return block < gate; });
        gate = std::accumulate(blocks.begin(), blocks.end(), 0.0) / double(std::max<size_t>(1, blocks.size())) / 10;
    }
    return Lufs(std::accumulate(blocks.begin(), blocks.end(), 0.0) / double(std::max<size_t>(1, blocks.size())));
}

/// Eight delay lines feed each other; each round loses some treble, so the room is made of wood, not of tiles.
Sound Sound::Room(double tail) const {
    // Delays of 30 to 58 ms in samples. They are primes, so that their echoes seldom fall
    // together.
    constexpr std::array<size_t, 8> lengths{1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797};
    constexpr float keep = 0.80f, damping = 0.45f;
    std::array<std::vector<float>, 8> lines;
    for (size_t i = 0; i < 8; ++i) lines[i].resize(lengths[i]);
    std::array<float, 8> dull{};

    Sound room(Seconds() + tail);
    for (size_t t = 0; t < room.samples.size(); ++t) {
        const Sample in = t < samples.size() ? samples[t] : Sample{};
        std::array<float, 8> out;
        float sum = 0;
        for (size_t i = 0; i < 8; ++i) {
            // This slot was written one full length ago and is overwritten below, so it must be
            // read first.
            dull[i] += (lines[i][t % lengths[i]] - dull[i]) * (1 - damping);
            out[i] = dull[i];
            sum += out[i];
        }
        // Taking a quarter of the sum from each of eight lines spreads the sound but keeps its
        // energy: a lone 1 becomes 0.75 and seven times -0.25, whose squares add up to 1. Only
        // keep and the damping let the room die away.
        for (size_t i = 0; i < 8; ++i)
            lines[i][t % lengths[i]] = (out[i] - sum / 4) * keep + (i % 2 ? in.right : in.left) * 0.35f;
        room.samples[t] = {out[0] - out[2] + out[4] - out[6], out[1] - out[3] + out[5] - out[7]};
    }
    // Half the tail is faded, with the very last sample at zero: a tail of 2 seconds fades over
    // its last one.
    const size_t fade = std::min(room.samples.size(), size_t(tail * RATE / 2));
    for (size_t i = 0; i < fade; ++i) {
        Sample& sample = room.samples[room.samples.size() - 1 - i];
        sample = sample * (float(i) / float(fade));
    }
    return room;
}

Sound Sound::Transposed(double semitones) const {
    const double step = std::pow(2.0, semitones / 12);
    Sound result(Seconds() / step);
    for (size_t i = 0; i < result.samples.size(); ++i) {
        // Twelve semitones make step 2, so every second sample is read and the sound lasts half as
        // long. Places between two samples are mixed from both neighbours.
        const double at = double(i) * step;
        const size_t now = size_t(at);
        if (now + 1 >= samples.size()) break;
        const float between = float(at - double(now));
        result.samples[i] = samples[now] * (1 - between);
        result.samples[i] += samples[now + 1] * between;
    }
    return result;
}

/// Takes away what no ear hears, yet moves the loudspeaker: instruments may be recorded off the middle.
void Sound::HighPass(double hertz) {
    // At 20 hertz this is about 0.9974. A constant offset has no change from sample to sample, so
    // it fades out of low.
    const double keep = 1 / (1 + 2 * 3.14159265358979 * hertz / RATE);
    Sample was, low;
    for (Sample& sample : samples) {
        const Sample now = sample;
        low = {float(keep * (low.left + now.left - was.left)), float(keep * (low.right + now.right - was.right))};
        was = now;
        sample = low;
    }
}

void Sound::Trim() {
    // Measured against the sound's own peak, so quiet sounds are not cut more than loud ones. When
    // all is zero nothing lies below it and the length stays.
    const float silence = Peak() * FromDecibels(-48);
    while (!samples.empty() && std::max(std::abs(samples.back().left), std::abs(samples.back().right)) < silence)
        samples.pop_back();
    const size_t fade = std::min<size_t>(samples.size(), RATE / 50);
    for (size_t i = 0; i < fade; ++i)
        samples[samples.size() - 1 - i] = samples[samples.size() - 1 - i] * (float(i) / float(fade));
}

void Sound::Limit(float ceiling) {
    // Up to 0.6 of the ceiling nothing changes; above, the curve goes on at the same slope and
    // nears the ceiling. With 0.7 the knee is 0.42, and a peak of 1 comes out at about 0.69.
    const float knee = ceiling * 0.6f;
    auto bend = [&](float x) {
        const float loud = std::abs(x);
        return loud <= knee ? x
                            : std::copysign(knee + (ceiling - knee) * std::tanh((loud - knee) / (ceiling - knee)), x);
    };
    for (Sample& sample : samples) sample = {bend(sample.left), bend(sample.right)};
}

void Sound::FoldInto(double seconds) {
    const size_t length = size_t(seconds * RATE + 0.5);
    // In a loop of 10 seconds, what sounds at 12.5 is added at 2.5. A tail longer than the loop
    // wraps around more than once.
    for (size_t i = length; i < samples.size(); ++i) samples[i % length] += samples[i];
    samples.resize(length);
}

void Sound::Write(const std::filesystem::path& file) const {
    std::filesystem::create_directories(file.parent_path());
    // Lies beside the target, so that the rename at the end swaps it in at once. When writing
    // fails, the old file is still there.
    const std::filesystem::path draft = file.string() + ".new";
    std::ofstream out(draft, std::ios::binary);
    // The type of the value decides how many bytes are written, hence the casts below. They go out
    // in the machine's own order, and WAV wants the lowest byte first.
    auto number = [&](auto value) { out.write(reinterpret_cast<const char*>(&value), sizeof value); };
    // Four bytes for each sample: two channels of 16 bits.
    const uint32_t size = uint32_t(samples.size() * 4);
    out << "RIFF";
    number(size + 36);
    out << "WAVEfmt ";
    number(uint32_t(16));
    number(uint16_t(1));
    number(uint16_t(2));
    number(uint32_t(RATE));
    number(uint32_t(RATE * 4));
    number(uint16_t(4));
    number(uint16_t(16));
    out << "data";
    number(size);

    std::vector<int16_t> rounded;
    rounded.reserve(samples.size() * 2);
    // Clamped first, since a value beyond 1 would not fit into 16 bits.
    for (Sample s : samples)
        for (float x : {s.left, s.right}) rounded.push_back(int16_t(std::lround(std::clamp(x, -1.0f, 1.0f) * 32767)));
    out.write(reinterpret_cast<const char*>(rounded.data()), size);
    // Closing writes out what is still buffered, so the check after it sees a failure there too.
    out.close();
    if (!out) throw std::runtime_error("cannot write " + draft.string());
    std::filesystem::rename(draft, file);
}
