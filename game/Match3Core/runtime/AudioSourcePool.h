#pragma once
#include <deque>
#include <string>

#include "engine/audio/Audio.h"

namespace Match3Core {

/// A voice that plays one clip after another.
class PooledAudioSource {
public:
    bool isInUse = false;
    bool isMusic = false;
    std::string clipName;
    engine::Ref<engine::Clip> clip;
    engine::VoiceSettings settings;  // as if not muted

    void Play();
    bool IsPlaying() const;
    /// Both reach what already sounds.
    void SetMute(bool isMute);
    void SetVolume(float volume);
    /// Silent and free, as it was made.
    void Reset();

private:
    engine::VoiceSettings Heard() const;

    engine::Voice voice_ = engine::Voice::None;
    bool mute_ = false;
};

/// The voices of the board. It never runs out: when all are busy its limit doubles.
class AudioSourcePool {
public:
    explicit AudioSourcePool(int maxSize) : maxSize(maxSize) {}

    /// It stays where it is for good, and in use until it is returned.
    PooledAudioSource& GetAudioSource(const std::string& clipName);
    void ReturnToPool(PooledAudioSource& pooledSource) { pooledSource.Reset(); }
    std::deque<PooledAudioSource>& GetAllPooledSources() { return pool; }
    int GetTotalCount() const { return int(pool.size()); }

    // --- the game itself calls none of these ---
    int GetActiveCount() const;

private:
    std::deque<PooledAudioSource> pool;
    int maxSize;
};

}  // namespace Match3Core
