#include "game/Match3Core/runtime/AudioManager.h"

#include "engine/core/Application.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

AudioManager& AudioManager::Instance() { return *engine::Single<AudioManager>(); }

void AudioManager::PlayAudioEffect(const std::string& name, bool loop, float speed) {
    Effect& effect = effects_[name];
    const double now = engine::Time::Now();
    if (effect.lastPlayTime >= 0 && now - effect.lastPlayTime < DEFAULT_COOLDOWN_TIME) return;
    engine::Audio& audio = engine::Audio::Current();
    std::erase_if(effect.once, [&](engine::Voice voice) { return !audio.mixer.Lives(voice); });
    if (effect.once.size() + effect.loops.size() >= DEFAULT_MAX_CONCURRENT) return;
    if (!effect.clip) effect.clip = engine::Assets::Get<engine::Clip>("Sound/" + name);
    if (!effect.clip) return;
    effect.lastPlayTime = now;
    const bool silent = QzPlayerSettings::instance()->isSoundFXOff();
    const engine::Voice voice =
        audio.Play(effect.clip, {.volume = silent ? 0.0f : 1.0f, .pitch = loop ? speed : 1, .loop = loop});
    (loop ? effect.loops : effect.once).push_back(voice);
}

void AudioManager::StopAudioEffect(const std::string& name, bool isLoop) {
    Effect& effect = effects_[name];
    std::vector<engine::Voice>& voices = isLoop ? effect.loops : effect.once;
    for (engine::Voice voice : voices) engine::Audio::Current().mixer.Stop(voice);
    voices.clear();
}

}  // namespace Match3Core
