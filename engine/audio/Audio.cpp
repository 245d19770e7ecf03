/*
 * Drives the mixer in one of two ways. With a sound device, SDL's own thread calls Mix whenever it
 * needs samples; without one, Update moves the mixer on by the real time of each step, and writes
 * the sound down if Record was called.
 */
#include "engine/audio/Audio.h"

#include <SDL.h>

#include "engine/core/Application.h"
#include "engine/core/Log.h"

namespace engine {

Audio& Audio::Current() { return *Single<Audio>(); }

Audio::Audio() {
    Application& application = Application::Current();
    // Added before the headless return, since Update is what moves sounds on there.
    application.input.Add([this] { Update(Time::RealDelta()); });
    if (application.settings.headless) return;

    SDL_AudioSpec wanted{};
    wanted.freq = rate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;  // a hundredth of a second: a tap is heard when it is felt
    wanted.userdata = &mixer;
    wanted.callback = [](void* mixer, Uint8* bytes, int size) {
        // SDL counts bytes: 512 stereo frames are 4096 bytes, or 1024 floats.
        static_cast<Mixer*>(mixer)->Mix({reinterpret_cast<float*>(bytes), size_t(size) / sizeof(float)});
    };
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device_ = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (!device_) {
        Log::Warning("There is no sound device: {}", SDL_GetError());
        return;
    }
    // SDL opens a device paused.
    SDL_PauseAudioDevice(device_, false);
    application.paused.Add([this](bool paused) { SDL_PauseAudioDevice(device_, paused); });
}

Audio::~Audio() {
    if (device_) SDL_CloseAudioDevice(device_);
}

Voice Audio::Play(const Ref<Clip>& clip, const VoiceSettings& settings) {
    return clip ? mixer.Start(clip->wave, settings) : Voice::None;
}

void Audio::Update(double seconds) {
    if (device_) return;
    owedFrames_ += seconds * rate;
    const size_t frames = size_t(owedFrames_);
    // The fraction is carried over: 333.3 frames give 333 now and leave 0.3 for the next step.
    owedFrames_ -= double(frames);
    if (recording_) {
        const size_t before = recorded_.size();
        recorded_.resize(before + frames * 2);
        mixer.Mix(std::span(recorded_).subspan(before));
    } else {
        mixer.Skip(frames);
    }
}

}  // namespace engine
