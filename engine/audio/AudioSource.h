#pragma once
#include "engine/audio/Audio.h"
#include "engine/core/Fields.h"

namespace engine {

/// Plays clips as a part of its object: hidden or disabled, it is silent and forgets what it played.
/// Changes of its fields are heard from the next frame on.
class AudioSource : public Component {
    FIELDS(AudioSource, Component, clip, volume, pitch, loop, fade, mute, playOnAwake, Play, Stop, Pause, Resume)
public:
    Ref<Clip> clip;
    float volume = 1, pitch = 1;
    bool loop = false;
    float fade = 0;           // seconds in which it comes and goes
    bool mute = false;        // plays on unheard
    bool playOnAwake = true;  // whenever it is shown or enabled

    void Play();  // from the start
    void Stop();
    void Pause() { paused_ = true; }
    void Resume() { paused_ = false; }
    bool IsPlaying() const;
    float Position() const;  // seconds into the clip
    void SetPosition(float seconds);

    void OnEnable() override;
    void LateUpdate() override;
    void OnDisable() override { Stop(); }

private:
    VoiceSettings Settings() const;

    Voice voice_ = Voice::None;
    bool paused_ = false;
};

}  // namespace engine
