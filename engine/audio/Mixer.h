#pragma once
#include <algorithm>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <vector>

#include "engine/audio/Wave.h"

namespace engine {

/// Names one playing of a sound. It stays harmless after the sound has ended.
enum class Voice : uint64_t { None = 0 };

/// How a voice sounds; may change while it plays.
struct VoiceSettings {
    float volume = 1;  // 0 is silent; the voice plays on all the same
    float pitch = 1;   // 2 is an octave higher and twice as fast
    bool loop = false;
    bool paused = false;
    float fade = 0.004f;  // seconds in which it comes, goes and changes its volume; the shortest is free of clicks

    bool operator==(const VoiceSettings&) const = default;
};

/// Adds up what sounds now. The game starts and stops voices from its thread while the sound device takes the sum
/// from its own. What stops or changes its volume does so gradually, never with a click.
class Mixer {
public:
    explicit Mixer(int rate) : rate_(rate) {}

    Voice Start(std::shared_ptr<const Wave> wave, const VoiceSettings& settings = {});
    void Stop(Voice voice);
    void Change(Voice voice, const VoiceSettings& settings);
    void Seek(Voice voice, float seconds);

    /// True from the start of the sound to its end or stop, paused or not.
    bool Lives(Voice voice) const;
    float Position(Voice voice) const;  // seconds into the sound; 0 once it has ended

    /// Writes the next left and right samples.
    void Mix(std::span<float> stereo);
    /// Lets the same time pass without working out what it sounds like.
    void Skip(size_t frames);

private:
    struct Playing {
        Voice name;
        std::shared_ptr<const Wave> wave;
        VoiceSettings settings;
        double at = 0;       // in frames of the wave
        float gain = 0;      // runs after the wanted volume
        bool ended = false;  // has only to fade away

        float WantedGain() const { return ended || settings.paused ? 0 : settings.volume; }
        double Step(int rate) const { return std::max(0.0, double(settings.pitch)) * wave->Rate() / rate; }
        bool Advance(double frames);
    };

    const Playing* Find(Voice voice) const;
    Playing* Find(Voice voice) { return const_cast<Playing*>(std::as_const(*this).Find(voice)); }
    void AddTo(std::span<float> stereo, Playing& voice);

    const int rate_;
    mutable std::mutex mutex_;
    std::vector<Playing> voices_;
    uint64_t lastName_ = 0;
};

}  // namespace engine
