#include "engine/audio/Mixer.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "tests/engine/audio/WaveFile.h"
#include "tests/engine/storage/TemporaryFolder.h"

using namespace engine;

namespace {

struct MixerTest : testing::Test {
    TemporaryFolder folder;
    Mixer mixer{48000};

    /// Half a second of one steady value, so that every jump in the mix is the mixer's.
    std::shared_ptr<const Wave> Steady(uint32_t rate = 48000) {
        WriteWave(folder.path / "steady.wav", std::vector<int16_t>(rate / 2, 16384), rate);
        return Wave::Open(folder.path / "steady.wav");
    }
    std::vector<float> Mix(size_t frames) {
        std::vector<float> stereo(frames * 2);
        mixer.Mix(stereo);
        return stereo;
    }
};

TEST_F(MixerTest, SoundsLastAsLongUnheardAsHeard) {
    struct {
        VoiceSettings settings;
        uint32_t rate;
        size_t frames;
    } const cases[]{
        {{}, 48000, 24000}, {{.pitch = 2}, 48000, 12000}, {{.volume = 0}, 48000, 24000}, {{}, 24000, 24000}};
    for (const auto& c : cases) {
        for (const bool heard : {true, false}) {
            const Voice voice = mixer.Start(Steady(c.rate), c.settings);
            auto pass = [&](size_t frames) { heard ? void(Mix(frames)) : mixer.Skip(frames); };
            pass(c.frames - 10);
            EXPECT_TRUE(mixer.Lives(voice));
            pass(20);
            EXPECT_FALSE(mixer.Lives(voice));
        }
    }
}

TEST_F(MixerTest, LoopsGoOnAndPausedSoundsWait) {
    const Voice voice = mixer.Start(Steady(), {.loop = true});
    mixer.Skip(24000 * 10 + 4800);
    EXPECT_NEAR(mixer.Position(voice), 0.1f, 0.001f);
    mixer.Change(voice, {.loop = true, .paused = true});
    mixer.Skip(9600);
    EXPECT_TRUE(mixer.Lives(voice));
    EXPECT_NEAR(mixer.Position(voice), 0.1f, 0.001f);
    mixer.Stop(voice);
    EXPECT_FALSE(mixer.Lives(voice));
}

TEST_F(MixerTest, NothingClicks) {
    const Voice voice = mixer.Start(Steady(), {.loop = true});
    std::vector<float> heard = Mix(1000);
    auto then = [&](auto change) {
        change();
        for (const float sample : Mix(1000)) heard.push_back(sample);
    };
    then([&] { mixer.Change(voice, {.volume = 0.2f, .loop = true}); });
    then([&] { mixer.Change(voice, {.volume = 1, .loop = true, .paused = true}); });
    then([&] { mixer.Change(voice, {.volume = 1, .loop = true}); });
    then([&] { mixer.Stop(voice); });
    for (size_t i = 2; i < heard.size(); ++i) ASSERT_LT(std::abs(heard[i] - heard[i - 2]), 0.01f) << i / 2;
    EXPECT_EQ(heard.back(), 0);
}

TEST_F(MixerTest, ManyLoudSoundsStayWithinWhatADeviceCanPlay) {
    for (int i = 0; i < 30; ++i) mixer.Start(Steady());
    for (const float sample : Mix(100)) ASSERT_LE(std::abs(sample), 1);
}

TEST_F(MixerTest, DamagedFilesAreRefused) {
    Steady();
    const std::string good = folder.path / "steady.wav", bad = folder.path / "bad.wav";
    for (const size_t size : {0, 3, 11, 30, 44, 1000}) {
        std::filesystem::copy_file(good, bad, std::filesystem::copy_options::overwrite_existing);
        std::filesystem::resize_file(bad, size);
        EXPECT_THROW(Wave::Open(bad), std::runtime_error) << size;
    }
    EXPECT_THROW(Wave::Open(folder.path / "none.wav"), std::runtime_error);
}

}  // namespace
