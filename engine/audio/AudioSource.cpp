/*
 * Plays one voice at a time and remembers its name. The fields, and the flag that Pause and Resume
 * set, reach the mixer in LateUpdate, so a change is passed on once a frame.
 */
#include "engine/audio/AudioSource.h"

namespace engine {

REGISTER(AudioSource)

VoiceSettings AudioSource::Settings() const {
    return {.volume = mute ? 0 : volume, .pitch = pitch, .loop = loop, .paused = paused_, .fade = fade};
}

void AudioSource::Play() {
    if (!IsActive()) return;
    Audio& audio = Audio::Current();
    // The old voice fades out in the mixer while the new one already sounds.
    audio.mixer.Stop(voice_);
    paused_ = false;
    voice_ = audio.Play(clip, Settings());
}

void AudioSource::Stop() {
    if (voice_ == Voice::None) return;
    Audio::Current().mixer.Stop(voice_);
    voice_ = Voice::None;
}

bool AudioSource::IsPlaying() const {
    return !paused_ && voice_ != Voice::None && Audio::Current().mixer.Lives(voice_);
}

float AudioSource::Position() const { return Audio::Current().mixer.Position(voice_); }
void AudioSource::SetPosition(float seconds) { Audio::Current().mixer.Seek(voice_, seconds); }

void AudioSource::OnEnable() {
    if (playOnAwake) Play();
}

void AudioSource::LateUpdate() {
    // A voice that has ended keeps its name here; the mixer no longer finds it and ignores the
    // change.
    if (voice_ != Voice::None) Audio::Current().mixer.Change(voice_, Settings());
}

}  // namespace engine
