#include "game/Match3Core/runtime/AudioManager.h"

#include "engine/core/Application.h"
#include "game/Match3Core/runtime/ResManager.h"
#include "game/persistence/profile/QzPlayerSettings.h"

namespace Match3Core {

using engine::Ref;

namespace {
bool IsEffect(const PooledAudioSource& source) { return source.isInUse && !source.isMusic; }
}  // namespace

AudioManager& AudioManager::Instance() { return *engine::Single<AudioManager>(); }

AudioManager::AudioManager() {
    engine::Application::Current().animate.Add([this] { Update(); });
}

Ref<engine::Clip> AudioManager::LoadAudioClip(const std::string& name, bool isMusic) {
    Ref<engine::Clip>& clip = (isMusic ? musicClipCache : effectClipCache)[name];
    if (!clip) clip = ResManager::Load<engine::Clip>(isMusic ? name : "Sound/" + name);
    return clip;
}

PooledAudioSource* AudioManager::GetPooledAudioSource(const std::string& name, bool isMusic) {
    const Ref<engine::Clip> clip = LoadAudioClip(name, isMusic);
    if (!clip) return nullptr;
    FollowSettings();
    PooledAudioSource& source = audioSourcePool.GetAudioSource(name);
    source.clip = clip;
    source.isMusic = source.settings.loop = isMusic;
    source.SetMute(isMusic ? isMusicMuted : isEffectMuted);
    return &source;
}

void AudioManager::Update() {
    if (!audioSourcePool.GetTotalCount()) return;  // no level was played yet
    FollowSettings();
    UpdateEffectTimers(engine::Time::Delta());
    UpdateMusicFade(engine::Time::Delta());
    UpdateEffectFades();
}

// --- effects ---

bool AudioManager::CanPlayAudioEffect(const std::string& name, float customCooldown) {
    const AudioEffectInfo& effect = audioEffectControls[name];
    const float cooldown = customCooldown > 0 ? customCooldown : effect.cooldownTime;
    if (effect.lastPlayTime >= 0 && engine::Time::Now() - effect.lastPlayTime < cooldown) {
        engine::Log::Debug("AudioManager: {} is on cooldown", name);
        return false;
    }
    if (effect.playingCount < effect.maxConcurrent) return true;
    engine::Log::Debug("AudioManager: {} is over max concurrent", name);
    return false;
}

void AudioManager::PlayAudioEffectInternal(const std::string& audioEffectName, float volume, bool loop, float speed,
                                           float time, float customCooldown) {
    if (audioEffectName.empty() || !CanPlayAudioEffect(audioEffectName, customCooldown)) return;
    PooledAudioSource* source = GetPooledAudioSource(audioEffectName, false);
    if (!source) return;
    RegisterAudioEffectPlay(audioEffectName);
    source->settings = {.volume = volume, .pitch = loop ? speed : 1, .loop = loop};
    source->Play();
    if (time > 0) audioEffectControls[audioEffectName].timerRemaining = time;
}

void AudioManager::RegisterAudioEffectPlay(const std::string& name) {
    AudioEffectInfo& effect = audioEffectControls[name];
    ++effect.playingCount;
    effect.lastPlayTime = engine::Time::Now();
}

void AudioManager::OnAudioEffectComplete(PooledAudioSource& source) {
    --audioEffectControls[source.clipName].playingCount;
    audioSourcePool.ReturnToPool(source);
}

void AudioManager::StopAudioEffect(const std::string& name, bool isLoop) {
    for (PooledAudioSource& source : audioSourcePool.GetAllPooledSources())
        if (IsEffect(source) && source.clipName == name && source.settings.loop == isLoop)
            OnAudioEffectComplete(source);
}

void AudioManager::StopAudioEffects(bool isLoop) {
    for (PooledAudioSource& source : audioSourcePool.GetAllPooledSources())
        if (IsEffect(source) && source.settings.loop == isLoop) OnAudioEffectComplete(source);
}

/// Takes back the voices of effects that have faded away.
void AudioManager::UpdateEffectFades() {
    for (PooledAudioSource& source : audioSourcePool.GetAllPooledSources())
        if (IsEffect(source) && !source.IsPlaying()) OnAudioEffectComplete(source);
}

void AudioManager::UpdateEffectTimers(float dt) {
    for (auto& [name, effect] : audioEffectControls) {
        if (effect.timerRemaining <= 0) continue;
        effect.timerRemaining -= dt;
        if (effect.timerRemaining <= 0) StopAudioEffect(name, false);
    }
}

// --- the switches ---

void AudioManager::SetAudioEffectMute(bool isMute) { SetPoolMute(false, isEffectMuted = isMute); }

void AudioManager::SetAudioMusicMute(bool isMute) { SetPoolMute(true, isMusicMuted = isMute); }

void AudioManager::SetPoolMute(bool isMusic, bool isMute) {
    for (PooledAudioSource& source : audioSourcePool.GetAllPooledSources())
        if (source.isMusic == isMusic) source.SetMute(isMute);
}

/// The garage's settings do not know of this player.
void AudioManager::FollowSettings() {
    const auto& settings = *QzPlayerSettings::instance();
    if (std::exchange(soundWasOff_, settings.isSoundFXOff()) != settings.isSoundFXOff())
        SetAudioEffectMute(soundWasOff_);
    if (std::exchange(musicWasOff_, settings.isMusicOff()) != settings.isMusicOff()) SetAudioMusicMute(musicWasOff_);
}

// --- music, of which the game plays none here ---

void AudioManager::PlayAudioMusic(const std::string& musicName) {
    if (!LoadAudioClip(musicName, true)) return;
    if (music_)
        StartMusicFade(0, 0.5f, musicName);
    else
        StartMusic(musicName);
}

void AudioManager::StartMusic(const std::string& name) {
    music_ = GetPooledAudioSource(name, true);
    if (!music_) return;
    PlayingMusicName = name;
    music_->SetVolume(0);
    music_->Play();
    StartMusicFade(1, 1);
}

void AudioManager::StopMusic() {
    if (music_) audioSourcePool.ReturnToPool(*std::exchange(music_, nullptr));
}

void AudioManager::StartMusicFade(float targetVolume, float duration, std::string pendingMusic) {
    if (duration <= 0 || !music_) return;
    musicFadeState = {true, music_->settings.volume, targetVolume, 1 / duration, 0, std::move(pendingMusic)};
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
    StopMusic();
    if (const std::string next = fade.pendingMusicName; !next.empty()) StartMusic(next);
}

void AudioManager::StopAllBackgroundMusic() {
    StopAudioEffects(true);
    StopMusic();
    musicFadeState = {};
    PlayingMusicName.clear();
}

void AudioManager::ChangeMusicVolume(float volume) {
    if (music_) music_->SetVolume(volume);
}

}  // namespace Match3Core
