#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "game/Match3Core/runtime/AudioSourcePool.h"

namespace Match3Core {

/// The sounds of the board, by their clips' names. One effect never starts twice at almost the same moment, nor sounds
/// more than three times at once, however much happens. Each of the two mute switches reaches its own kind, also what
/// already sounds; they follow the player's settings. The game's music is played by QzSoundSystem.
class AudioManager {
public:
    static AudioManager& Instance();
    AudioManager();

    /// `speed` is the pitch of a loop.
    void PlayAudioEffect(const std::string& name, bool loop = false, float speed = 1) {
        PlayAudioEffectInternal(name, 1, loop, speed, -1, -1);
    }
    /// Once; a sound ends by itself, so its time changes nothing.
    void PlayAudioEffect(const std::string& name, float /*time*/) { PlayAudioEffect(name); }
    /// A `time` above 0 stops the effect's single plays after so many seconds; a `customCooldown` above 0 holds in
    /// place of the usual one.
    void PlayAudioEffectInternal(const std::string& name, float volume, bool loop, float speed, float time,
                                 float customCooldown);
    void StopAudioEffect(const std::string& name, bool isLoop);
    /// The loops of all effects, or their single plays.
    void StopAudioEffects(bool isLoop);

    void SetAudioEffectMute(bool isMute);
    void SetAudioMusicMute(bool isMute);

    AudioSourcePool audioSourcePool{MAX_TOTAL_SOURCES};

    // --- the game itself calls none of these ---
    int PlayingCount(const std::string& name) { return audioEffectControls[name].playingCount; }
    /// A channel for music that QzSoundSystem knows nothing of. It fades in, once the music before it has faded out.
    void PlayAudioMusic(const std::string& musicName);
    /// Ends all that loops.
    void StopAllBackgroundMusic();
    void ChangeMusicVolume(float volume);
    std::string PlayingMusicName;

private:
    static constexpr float DEFAULT_COOLDOWN_TIME = 0.05f;
    static constexpr int DEFAULT_MAX_CONCURRENT = 3;

    static constexpr int MAX_TOTAL_SOURCES = 20;

    struct AudioEffectInfo {
        double lastPlayTime = -1;
        int playingCount = 0;
        float cooldownTime = DEFAULT_COOLDOWN_TIME;
        int maxConcurrent = DEFAULT_MAX_CONCURRENT;
        float timerRemaining = 0;  // until its single plays are stopped
    };
    struct MusicFadeState {
        bool isActive = false;
        float startVolume = 0, targetVolume = 0, fadeSpeed = 0, elapsed = 0;
        std::string pendingMusicName;
    };
    using ClipCache = std::unordered_map<std::string, engine::Ref<engine::Clip>>;

    bool CanPlayAudioEffect(const std::string& name, float customCooldown);
    void RegisterAudioEffectPlay(const std::string& name);
    void OnAudioEffectComplete(PooledAudioSource& source);
    engine::Ref<engine::Clip> LoadAudioClip(const std::string& name, bool isMusic);
    /// Ready to play that clip; null when there is none.
    PooledAudioSource* GetPooledAudioSource(const std::string& name, bool isMusic);
    void SetPoolMute(bool isMusic, bool isMute);
    void StopMusic();
    void StartMusic(const std::string& name);
    void StartMusicFade(float targetVolume, float duration, std::string pendingMusic = {});
    void FollowSettings();
    void Update();
    void UpdateEffectTimers(float dt);
    void UpdateMusicFade(float dt);
    void UpdateEffectFades();

    std::unordered_map<std::string, AudioEffectInfo> audioEffectControls;
    ClipCache effectClipCache, musicClipCache;
    PooledAudioSource* music_ = nullptr;
    MusicFadeState musicFadeState;
    bool isEffectMuted = false, isMusicMuted = false;
    bool soundWasOff_ = false, musicWasOff_ = false;  // in the player's settings
};

}  // namespace Match3Core
