#include "game/Match3Core/runtime/AudioSourcePool.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Match3Core {

using engine::Audio;

engine::VoiceSettings PooledAudioSource::Heard() const {
    engine::VoiceSettings heard = settings;
    if (mute_) heard.volume = 0;
    return heard;
}

void PooledAudioSource::Play() { voice_ = Audio::Current().Play(clip, Heard()); }

bool PooledAudioSource::IsPlaying() const { return Audio::Current().mixer.Lives(voice_); }

void PooledAudioSource::SetMute(bool isMute) {
    mute_ = isMute;
    Audio::Current().mixer.Change(voice_, Heard());
}

void PooledAudioSource::SetVolume(float volume) {
    settings.volume = volume;
    Audio::Current().mixer.Change(voice_, Heard());
}

void PooledAudioSource::Reset() {
    Audio::Current().mixer.Stop(std::exchange(voice_, engine::Voice::None));
    clip = nullptr;
    settings = {};
    isInUse = false;
}

PooledAudioSource& AudioSourcePool::GetAudioSource(const std::string& clipName) {
    const auto free = std::ranges::find(pool, false, &PooledAudioSource::isInUse);
    if (free == pool.end() && GetTotalCount() >= maxSize)
        engine::Log::Debug("Pool is full, expand to {0}", maxSize *= 2);
    PooledAudioSource& source = free == pool.end() ? pool.emplace_back() : *free;
    source.isInUse = true;
    source.clipName = clipName;
    return source;
}

int AudioSourcePool::GetActiveCount() const { return int(std::ranges::count(pool, true, &PooledAudioSource::isInUse)); }

}  // namespace Match3Core
