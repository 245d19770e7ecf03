#include "game/Match3Core/runtime/AudioManager.h"

#include "engine/core/Application.h"
#include "game/Match3Core/runtime/ResManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

using engine::Audio;
using engine::Ref;

void AudioManager::Source::Play(const Ref<engine::Clip>& clip, bool isMuted) {
    engine::VoiceSettings heard = settings;
    if (isMuted) heard.volume = 0;
    voice = Audio::Current().Play(clip, heard);
}

void AudioManager::Source::Apply(bool isMuted) const {
    engine::VoiceSettings heard = settings;
    if (isMuted) heard.volume = 0;
    Audio::Current().mixer.Change(voice, heard);
}

bool AudioManager::Source::IsPlaying() const { return Audio::Current().mixer.Lives(voice); }
void AudioManager::Source::Stop() const { Audio::Current().mixer.Stop(voice); }

AudioManager& AudioManager::Instance() { return *engine::Single<AudioManager>(); }

AudioManager::AudioManager() {
    engine::Application::Current().animate.Add([this] { Update(); });
}

Ref<engine::Clip> AudioManager::LoadAudioClip(const std::string& name, bool isMusic) {
    return ResManager::Load<engine::Clip>(isMusic ? name : "Sound/" + name);
}

void AudioManager::Update() {
    if (audioEffectControls.empty() && PlayingMusicName.empty()) return;
    FollowSettings();
    UpdateEffectTimers(engine::Time::Delta());
    UpdateMusicFade(engine::Time::Delta());
}

// --- effects ---

int AudioManager::PlayingCount(const std::string& name) {
    std::vector<Source>& sources = audioEffectControls[name].sources;
    std::erase_if(sources, [](const Source& source) { return !source.IsPlaying(); });
    return int(sources.size());
}

bool AudioManager::CanPlayAudioEffect(const std::string& name, float customCooldown) {
    const double last = audioEffectControls[name].lastPlayTime;
    if (last >= 0 && engine::Time::Now() - last < (customCooldown > 0 ? customCooldown : DEFAULT_COOLDOWN_TIME)) {
        engine::Log::Debug("AudioManager: {} is on cooldown", name);
        return false;
    }
    if (PlayingCount(name) < DEFAULT_MAX_CONCURRENT) return true;
    engine::Log::Debug("AudioManager: {} is over max concurrent", name);
    return false;
}

void AudioManager::PlayAudioEffectInternal(const std::string& name, float volume, bool loop, float speed, float time,
                                           float customCooldown) {
    if (name.empty() || !CanPlayAudioEffect(name, customCooldown)) return;
    AudioEffectInfo& effect = audioEffectControls[name];
    if (!effect.clip) effect.clip = LoadAudioClip(name, false);
    if (!effect.clip) return;
    FollowSettings();
    effect.lastPlayTime = engine::Time::Now();
    effect.sources.push_back({.settings = {.volume = volume, .pitch = loop ? speed : 1, .loop = loop}});
    effect.sources.back().Play(effect.clip, isEffectMuted);
    if (time > 0) effect.timerRemaining = time;
}

void AudioManager::StopAudioEffect(const std::string& name, bool isLoop) {
    for (const Source& source : audioEffectControls[name].sources)
        if (source.settings.loop == isLoop) source.Stop();
}

void AudioManager::StopAudioEffects(bool isLoop) {
    for (const auto& [name, effect] : audioEffectControls) StopAudioEffect(name, isLoop);
}

void AudioManager::UpdateEffectTimers(float dt) {
    for (auto& [name, effect] : audioEffectControls) {
        if (effect.timerRemaining <= 0) continue;
        effect.timerRemaining -= dt;
        if (effect.timerRemaining <= 0) StopAudioEffect(name, false);
    }
}

// --- music ---

void AudioManager::PlayAudioMusic(const std::string& musicName) {
    if (!LoadAudioClip(musicName, true)) return;
    if (music_.IsPlaying())
        StartMusicFade(0, 0.5f, musicName);
    else
        StartMusic(musicName);
}

void AudioManager::StartMusic(const std::string& name) {
    FollowSettings();
    PlayingMusicName = name;
    music_.settings = {.volume = 0, .loop = true};
    music_.Play(LoadAudioClip(name, true), isMusicMuted);
    StartMusicFade(1, 1);
}

void AudioManager::StartMusicFade(float targetVolume, float duration, std::string pendingMusic) {
    musicFadeState = {true, music_.settings.volume, targetVolume, 1 / duration, 0, std::move(pendingMusic)};
}

void AudioManager::UpdateMusicFade(float dt) {
    MusicFadeState& fade = musicFadeState;
    if (!fade.isActive) return;
    fade.elapsed += dt;
    const float part = std::min(1.0f, fade.elapsed * fade.fadeSpeed);
    ChangeMusicVolume(std::lerp(fade.startVolume, fade.targetVolume, part));
    if (part < 1) return;
    fade.isActive = false;
    if (fade.targetVolume > 0) return;
    music_.Stop();
    if (const std::string next = fade.pendingMusicName; !next.empty()) StartMusic(next);
}

void AudioManager::StopAllBackgroundMusic() {
    StopAudioEffects(true);
    music_.Stop();
    musicFadeState = {};
    PlayingMusicName.clear();
}

void AudioManager::ChangeMusicVolume(float volume) {
    music_.settings.volume = volume;
    music_.Apply(isMusicMuted);
}

// --- the switches ---

void AudioManager::SetAudioEffectMute(bool isMute) {
    isEffectMuted = isMute;
    for (const auto& [name, effect] : audioEffectControls)
        for (const Source& source : effect.sources) source.Apply(isMute);
}

void AudioManager::SetAudioMusicMute(bool isMute) {
    isMusicMuted = isMute;
    music_.Apply(isMute);
}

/// The garage's settings do not know of this player.
void AudioManager::FollowSettings() {
    const auto& settings = *QzPlayerSettings::instance();
    if (std::exchange(soundWasOff_, settings.isSoundFXOff()) != settings.isSoundFXOff())
        SetAudioEffectMute(soundWasOff_);
    if (std::exchange(musicWasOff_, settings.isMusicOff()) != settings.isMusicOff()) SetAudioMusicMute(musicWasOff_);
}

}  // namespace Match3Core
