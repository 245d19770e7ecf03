#include "engine/audio/AudioSource.h"

namespace engine {

REGISTER(AudioSource)

VoiceSettings AudioSource::Settings(float volumeScale, bool loops) const {
    return {.volume = mute ? 0 : volume * volumeScale, .pitch = pitch, .loop = loops, .paused = paused_, .fade = fade};
}

void AudioSource::Play() {
    if (!IsActive()) return;
    Audio& audio = Audio::Current();
    audio.mixer.Stop(main_);
    paused_ = false;
    main_ = audio.Play(clip, Settings(1, loop));
}

void AudioSource::PlayOneShot(const Ref<Clip>& clip, float volumeScale) {
    if (!IsActive()) return;
    oneShots_.push_back({Audio::Current().Play(clip, Settings(volumeScale, false)), volumeScale});
}

void AudioSource::Stop() {
    if (main_ == Voice::None && oneShots_.empty()) return;
    Mixer& mixer = Audio::Current().mixer;
    mixer.Stop(main_);
    for (const Sounding& sounding : oneShots_) mixer.Stop(sounding.voice);
    main_ = Voice::None;
    oneShots_.clear();
}

bool AudioSource::IsPlaying() const {
    if (paused_ || (main_ == Voice::None && oneShots_.empty())) return false;
    const Mixer& mixer = Audio::Current().mixer;
    return mixer.Lives(main_) ||
           std::any_of(oneShots_.begin(), oneShots_.end(), [&](const Sounding& one) { return mixer.Lives(one.voice); });
}

float AudioSource::Position() const { return Audio::Current().mixer.Position(main_); }
void AudioSource::SetPosition(float seconds) { Audio::Current().mixer.Seek(main_, seconds); }

void AudioSource::OnEnable() {
    if (playOnAwake) Play();
}

void AudioSource::LateUpdate() {
    if (main_ == Voice::None && oneShots_.empty()) return;
    Mixer& mixer = Audio::Current().mixer;
    mixer.Change(main_, Settings(1, loop));
    std::erase_if(oneShots_, [&](const Sounding& one) { return !mixer.Lives(one.voice); });
    for (const Sounding& one : oneShots_) mixer.Change(one.voice, Settings(one.volumeScale, false));
}

}  // namespace engine
