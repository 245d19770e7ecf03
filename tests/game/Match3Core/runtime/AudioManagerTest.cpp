#include "game/Match3Core/runtime/AudioManager.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/input/Input.h"
#include "engine/ui/Toggle.h"

namespace Match3Core {

struct AudioManagerTest : testing::Test {
    engine::Application app;
    AudioManager& sounds = AudioManager::Instance();

    /// The loudest moment of the next seconds.
    float Listen(float seconds) {
        engine::Audio& audio = engine::Audio::Current();
        audio.Record();
        const size_t from = audio.Recorded().size();
        app.Run(seconds);
        float peak = 0;
        for (size_t i = from; i < audio.Recorded().size(); ++i) peak = std::max(peak, std::abs(audio.Recorded()[i]));
        return peak;
    }
};

TEST_F(AudioManagerTest, AnEffectHasACooldownALimitAndMayHaveATimer) {
    const std::string name = "congratulations";
    for (int expected : {1, 2, 3, 3}) {
        sounds.PlayAudioEffect(name);
        sounds.PlayAudioEffect(name);
        EXPECT_EQ(sounds.PlayingCount(name), expected);
        app.Run(0.07f);
    }
    sounds.StopAudioEffect(name, true);
    EXPECT_EQ(sounds.PlayingCount(name), 3) << "they are no loops";
    sounds.StopAudioEffect(name, false);
    sounds.PlayAudioEffectInternal(name, 1, false, 1, -1, 5);
    EXPECT_EQ(sounds.PlayingCount(name), 0) << "its own cooldown";
    sounds.PlayAudioEffectInternal(name, 1, false, 1, 0.1f, -1);
    EXPECT_EQ(sounds.PlayingCount(name), 1);
    app.Run(0.15f);
    EXPECT_EQ(sounds.PlayingCount(name), 0);
    sounds.PlayAudioEffect(name, 0.1f);
    app.Run(0.15f);
    sounds.StopAudioEffect(name, true);
    EXPECT_EQ(sounds.PlayingCount(name), 1) << "neither stopped by its time nor a loop";
}

TEST_F(AudioManagerTest, VoicesComeBackWhenTheirClipIsOverAndThereAreAlwaysEnough) {
    const AudioSourcePool& pool = sounds.audioSourcePool;
    sounds.PlayAudioEffect("sound_propeller", true, 2);
    sounds.PlayAudioEffect("elements_match");
    sounds.PlayAudioEffect("");
    EXPECT_EQ(pool.GetActiveCount(), 2);
    app.Run(3);
    EXPECT_EQ(pool.GetActiveCount(), 1) << "the loop";
    sounds.StopAudioEffect("sound_propeller", true);
    sounds.PlayAudioEffect("elements_match");
    EXPECT_EQ(pool.GetTotalCount(), 2);
    EXPECT_EQ(sounds.audioSourcePool.GetAllPooledSources()[0].settings.pitch, 1);

    AudioSourcePool small(1);
    const PooledAudioSource &first = small.GetAudioSource("a"), &second = small.GetAudioSource("b");
    EXPECT_TRUE(first.clipName == "a" && second.clipName == "b" && small.GetActiveCount() == 2);
}

TEST_F(AudioManagerTest, TheSwitchReachesWhatAlreadySounds) {
    sounds.PlayAudioEffect("sound_propeller", true);
    EXPECT_GT(Listen(0.2f), 0.01f);
    sounds.SetAudioEffectMute(true);
    sounds.SetAudioMusicMute(false);
    app.Run(0.1f);
    EXPECT_EQ(Listen(0.2f), 0);
    sounds.SetAudioEffectMute(false);
    EXPECT_GT(Listen(0.2f), 0.01f);
}

TEST_F(AudioManagerTest, AToggleSoundsOnlyWhileItCanBeUsed) {
    using namespace engine;
    const char* layout =
        "Window anchor=fill\n  .Canvas\n  Switch size=200x100\n    .TouchArea\n    .Toggle\n    .TogglePlay";
    app.world->BuildLayout(*Layout::Parse(layout, "test"), nullptr);
    app.Step();
    const Ref<Toggle> toggle = FindFirst<Toggle>();
    for (const bool usable : {false, true}) {
        toggle->interactable = usable;
        Input::TapAt({960, 540});
        EXPECT_EQ(Listen(0.6f) > 0, usable);
        EXPECT_EQ(toggle->isOn, usable);
    }
}

TEST_F(AudioManagerTest, OneMusicFadesOutBeforeTheNextFadesIn) {
    sounds.PlayAudioMusic("GameMusic");
    app.Run(1.1f);
    sounds.PlayAudioMusic("CarMusic");
    app.Run(0.4f);
    EXPECT_EQ(sounds.PlayingMusicName, "GameMusic");
    app.Run(1.2f);
    EXPECT_EQ(sounds.PlayingMusicName, "CarMusic");
    EXPECT_GT(Listen(1), 0.01f);
    sounds.StopAllBackgroundMusic();
    app.Run(0.1f);
    EXPECT_EQ(Listen(0.2f), 0);
}

}  // namespace Match3Core
