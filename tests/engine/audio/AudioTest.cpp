#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/audio/AudioSource.h"
#include "engine/core/Application.h"

using namespace engine;

namespace {

/// The same in a window with a sound device, which takes the sound from a thread of its own, and without any.
class AudioTest : public testing::TestWithParam<bool> {
protected:
    void SetUp() override {
        setenv("SDL_VIDEODRIVER", "offscreen", 1);
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        application = std::make_unique<Application>(Settings{.headless = !GetParam(), .width = 64, .height = 64});
    }
    void TearDown() override {
        application.reset();
        unsetenv("SDL_VIDEODRIVER");
        unsetenv("SDL_AUDIODRIVER");
    }
    void Pass(float seconds) {
        if (GetParam()) std::this_thread::sleep_for(std::chrono::duration<float>(seconds));
        application->Run(seconds, 0.05f);
    }
    /// A device plays when its thread gets time, which a busy machine may grant late.
    bool GetsBeyond(const AudioSource& source, float position) {
        for (int i = 0; i < 200 && source.Position() <= position; ++i) Pass(0.1f);
        return source.Position() > position;
    }
    std::unique_ptr<Application> application;
};

TEST_P(AudioTest, ASourcePlaysWhileItIsShown) {
    const Ref<Object> object = NewObject("Source");
    object->SetActive(false);
    const Ref<AudioSource> source = object->Add<AudioSource>();
    source->clip = Assets::Get<Clip>("SprayLoop");
    source->loop = true;
    source->Play();
    EXPECT_FALSE(source->IsPlaying());  // hidden things are silent
    object->SetActive(true);
    EXPECT_TRUE(GetsBeyond(*source, 0.05f));
    EXPECT_TRUE(source->IsPlaying());
    source->SetEnabled(false);
    EXPECT_FALSE(source->IsPlaying());
    source->SetEnabled(true);
    EXPECT_TRUE(source->IsPlaying());
    source->Pause();
    Pass(0.1f);
    const float before = source->Position();
    Pass(0.1f);
    EXPECT_NEAR(source->Position(), before, 0.01f);  // it fades first
    source->Resume();
    EXPECT_TRUE(GetsBeyond(*source, before));
    application->Pause(true);
    application->Pause(false);
    object->SetActive(false);
    EXPECT_FALSE(source->IsPlaying());
}

INSTANTIATE_TEST_SUITE_P(, AudioTest, testing::Values(false, true),
                         [](const auto& info) { return info.param ? "OnADevice" : "Headless"; });

}  // namespace
