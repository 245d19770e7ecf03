#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/audio/Audio.h"

namespace Match3Core {

/// The sounds of the board, by their clips' names. One effect never starts twice at almost the same moment, nor sounds
/// more than three times at once, however much happens. Beside them it has one channel for music. Each of the two
/// mute switches reaches its own kind, also what already sounds; they follow the player's settings.
class AudioManager {
public:
    static AudioManager& Instance();
    AudioManager();

    /// `speed` is the pitch of a loop.
    void PlayAudioEffect(const std::string& name, bool loop = false, float speed = 1) {
        PlayAudioEffectInternal(name, 1, loop, speed, -1, -1);
    }
    /// A `time` above 0 stops the effect's single plays after so many seconds; a `customCooldown` above 0 holds in
    /// place of the usual one.
    void PlayAudioEffectInternal(const std::string& name, float volume, bool loop, float speed, float time,
                                 float customCooldown);
    void StopAudioEffect(const std::string& name, bool isLoop);
    /// The loops of all effects, or their single plays.
    void StopAudioEffects(bool isLoop);
    int PlayingCount(const std::string& name);

    /// Fades in, once the music before it has faded out.
    void PlayAudioMusic(const std::string& musicName);
    /// Ends all that loops.
    void StopAllBackgroundMusic();
    void ChangeMusicVolume(float volume);
    std::string PlayingMusicName;

    void SetAudioEffectMute(bool isMute);
    void SetAudioMusicMute(bool isMute);

private:
    static constexpr float DEFAULT_COOLDOWN_TIME = 0.05f;
    static constexpr int DEFAULT_MAX_CONCURRENT = 3;

    struct Source {
        engine::Voice voice = engine::Voice::None;
        engine::VoiceSettings settings;  // as if not muted

        void Play(const engine::Ref<engine::Clip>& clip, bool isMuted);
        void Apply(bool isMuted) const;
        bool IsPlaying() const;
        void Stop() const;
    };
    struct AudioEffectInfo {
        engine::Ref<engine::Clip> clip;
        double lastPlayTime = -1;
        float timerRemaining = 0;
        std::vector<Source> sources;
    };
    struct MusicFadeState {
        bool isActive = false;
        float startVolume = 0, targetVolume = 0, fadeSpeed = 0, elapsed = 0;
        std::string pendingMusicName;
    };

    bool CanPlayAudioEffect(const std::string& name, float customCooldown);
    static engine::Ref<engine::Clip> LoadAudioClip(const std::string& name, bool isMusic);
    void StartMusic(const std::string& name);
    void StartMusicFade(float targetVolume, float duration, std::string pendingMusic = {});
    void FollowSettings();
    void Update();
    void UpdateEffectTimers(float dt);
    void UpdateMusicFade(float dt);

    std::unordered_map<std::string, AudioEffectInfo> audioEffectControls;
    Source music_;
    MusicFadeState musicFadeState;
    bool isEffectMuted = false, isMusicMuted = false;
    bool soundWasOff_ = false, musicWasOff_ = false;  // in the player's settings
};

}  // namespace Match3Core
