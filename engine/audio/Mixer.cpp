/*
 * Keeps a list of voices and adds them up on request. Start, Stop, Change and Seek edit the list
 * under the mutex, and Mix or Skip moves each voice on. Stop only marks a voice as ended: Mix
 * drops it once its gain has run down to 0, Skip at once.
 */
#include "engine/audio/Mixer.h"

namespace engine {
namespace {

constexpr float shortestFade = VoiceSettings{}.fade;

/// Leaves quiet sound as it is and bends what would be too loud for the device.
float Limited(float x) {
    constexpr float knee = 0.8f;
    float loud = std::abs(x);
    if (loud <= knee) return x;
    // The curve leaves the knee with slope 1 and never passes 1: an input of 1.0 gives about 0.95.
    return std::copysign(knee + (1 - knee) * std::tanh((loud - knee) / (1 - knee)), x);
}

}  // namespace

/// False when the clip has ended.
bool Mixer::Playing::Advance(double frames) {
    at += frames;
    double length = double(wave->Frames());
    // Keeps the overshoot, so a loop stays in time: 1003.5 in a wave of 1000 frames becomes 3.5.
    // Skip may pass several rounds at once.
    if (at >= length && settings.loop) at = std::fmod(at, length);
    return at < length;
}

// The caller holds the mutex. A voice that is fading out after Stop is not found, so no later
// change can revive it.
const Mixer::Playing* Mixer::Find(Voice voice) const {
    for (const Playing& playing : voices_)
        if (playing.name == voice && !playing.ended) return &playing;
    return nullptr;
}

Voice Mixer::Start(std::shared_ptr<const Wave> wave, const VoiceSettings& settings) {
    if (!wave) return Voice::None;
    std::lock_guard lock(mutex_);
    // Counts up before use, so the first name is 1 and never Voice::None.
    Voice name{++lastName_};
    // Without a long fade a sound starts at its full volume: its first milliseconds are what makes it crisp.
    const bool atOnce = settings.fade <= shortestFade && !settings.paused;
    voices_.push_back({name, std::move(wave), settings, 0, atOnce ? settings.volume : 0});
    return name;
}

void Mixer::Stop(Voice voice) {
    std::lock_guard lock(mutex_);
    if (Playing* playing = Find(voice)) playing->ended = true;
}

void Mixer::Change(Voice voice, const VoiceSettings& settings) {
    std::lock_guard lock(mutex_);
    if (Playing* playing = Find(voice)) playing->settings = settings;
}

void Mixer::Seek(Voice voice, float seconds) {
    std::lock_guard lock(mutex_);
    // The upper limit is the last frame, for AddTo reads the sample at this place before it checks
    // for the end.
    if (Playing* playing = Find(voice))
        playing->at = std::clamp(double(seconds) * playing->wave->Rate(), 0.0, double(playing->wave->Frames() - 1));
}

bool Mixer::Lives(Voice voice) const {
    std::lock_guard lock(mutex_);
    return Find(voice);
}

float Mixer::Position(Voice voice) const {
    std::lock_guard lock(mutex_);
    const Playing* playing = Find(voice);
    return playing ? float(playing->at / playing->wave->Rate()) : 0;
}

void Mixer::Mix(std::span<float> stereo) {
    std::fill(stereo.begin(), stereo.end(), 0.0f);
    {
        std::lock_guard lock(mutex_);
        for (Playing& playing : voices_) AddTo(stereo, playing);
        std::erase_if(voices_, [](const Playing& playing) { return playing.ended && playing.gain == 0; });
    }
    // Needs no lock, since it touches only the caller's buffer.
    for (float& sample : stereo) sample = Limited(sample);
}

void Mixer::AddTo(std::span<float> stereo, Playing& voice) {
    const std::span<const int16_t> samples = voice.wave->Samples();
    const size_t channels = size_t(voice.wave->Channels()), frames = voice.wave->Frames();
    const double step = voice.Step(rate_);
    // The largest step of the gain per frame: a fade of 0.004 seconds at 48000 is 1/192, so full
    // volume takes 192 frames.
    const float wanted = voice.WantedGain(), change = 1 / (std::max(voice.settings.fade, shortestFade) * float(rate_));

    for (size_t i = 0; i + 1 < stereo.size(); i += 2) {
        // The clamp lands exactly on the wanted gain, so comparing floats works here and in Mix. A
        // paused voice plays on until it is silent, then holds its place.
        if (voice.gain != wanted)
            voice.gain += std::clamp(wanted - voice.gain, -change, change);
        else if (voice.ended || voice.settings.paused)
            return;
        // After the last frame comes the first one in a loop, otherwise the last one again.
        const size_t now = size_t(voice.at), next = now + 1 < frames ? now + 1 : voice.settings.loop ? 0 : now;
        // At 10.25 the result is three quarters of frame 10 and one quarter of frame 11.
        const float between = float(voice.at - double(now));
        for (size_t side = 0; side < 2; ++side) {
            // Mono gives its one channel to both sides.
            const size_t channel = side % channels;
            const float a = samples[now * channels + channel], b = samples[next * channels + channel];
            stereo[i + side] += (a + (b - a) * between) * (voice.gain / 32768);
        }
        if (!voice.Advance(step)) {
            voice.ended = true;
            // The wave is over, so there is nothing to fade; a gain of 0 lets Mix drop the voice
            // in the same call.
            voice.gain = 0;
            return;
        }
    }
}

void Mixer::Skip(size_t frames) {
    std::lock_guard lock(mutex_);
    for (Playing& playing : voices_) {
        // Nobody hears the fade, so the gain jumps to its goal.
        playing.gain = playing.WantedGain();
        if (playing.ended || playing.settings.paused) continue;
        playing.ended = !playing.Advance(playing.Step(rate_) * double(frames));
    }
    std::erase_if(voices_, [](const Playing& playing) { return playing.ended; });
}

}  // namespace engine
