#pragma once
#include "engine/audio/AudioSource.h"
#include "game/shared/sound/SoundTypes.h"

/// Plays all sounds of the interface and the garage, and chooses the music. It obeys the player's two sound switches.
/// It is found through the navigation manager; without one, nothing sounds.
class QzSoundSystem : public engine::Component {
public:
    struct ClipVariation {
        FIELDS(ClipVariation, engine::Record, clip, pitch, volume)
        engine::Ref<engine::Clip> clip;  // none: the sound's own
        float pitch = 1, volume = 1;
    };
    struct SoundFxClip {
        FIELDS(SoundFxClip, engine::Record, clipType, clip, variationList)
        SFXType clipType = SFXType::None;
        engine::Ref<engine::Clip> clip;
        std::vector<ClipVariation> variationList;

        /// The variation nearest to that index.
        ClipVariation GetVariation(int index) const;
    };
    struct MusicSource {
        FIELDS(MusicSource, engine::Record, musicType, source)
        MusicType musicType = MusicType::NoMusic;
        engine::Ref<engine::AudioSource> source;
    };
    struct PlayParameters {
        SFXType soundType = SFXType::None;
        int variationIndex = 0;
        int64_t frameNumber = 0;  // 0: the present one
    };
    FIELDS(QzSoundSystem, engine::Component, defaultMusic, musics, soundFxList, _nutSFX, _carPaintingSFX)

    static engine::Ref<QzSoundSystem> instance();

    static void Play(SFXType sound) { Play(PlayParameters{sound}); }
    static void Play(const PlayParameters& sound);
    static void Play(MusicType music);
    static void ReportMatch();

    /// A sound that was started in this frame and still plays is not started again.
    void PlayFx(const PlayParameters& sound);
    void PlayMusic(MusicType music);
    void PlayClipAtPoint(const engine::Ref<engine::Clip>& clip);
    void PlayLoopSound(const engine::Ref<engine::Clip>& clip) { PlayClipAtPoint(clip); }

    /// Lets the music be heard or not, as the player's switch says.
    void OffOnMusic();
    /// A story video brings its own music: ours is silent between these two.
    void StopBgm();
    void OpenBgm() { OffOnMusic(); }

    // Tools sound for as long as they are held.
    void PlayNutSFX();
    void StopNutSFX();
    void PlayCarPaintingSFX();
    void StopCarPaintingSFX();

    const SoundFxClip* GetClip(SFXType sound) const;
    /// The frame of the latest start of a sound that still plays, or -1.
    int64_t LastPlayingFrameNumber(SFXType sound) const;

    /// Matches that came with less than a second between them.
    struct TimedCounter {
        float leftTime = 0;
        int count = 0;
    } matchesCounter;

    MusicType defaultMusic = MusicType::MainMenuMusic;
    std::vector<MusicSource> musics;
    std::vector<SoundFxClip> soundFxList;  // sounds that are not listed play the clip of their own name
    engine::Ref<engine::AudioSource> _nutSFX, _carPaintingSFX;

    void Awake() override;
    void Begin() override;
    void Update() override;

private:
    struct Started {
        SFXType sound;
        int64_t frame;
        engine::Voice voice;
    };
    std::vector<Started> started_;
};

/// Plays a sound whenever its object is shown.
class PlaySoundOnEnable : public engine::Component {
    FIELDS(PlaySoundOnEnable, engine::Component, soundType)
    SFXType soundType = SFXType::ButtonPress;
    void OnEnable() override { QzSoundSystem::Play(soundType); }
};
