#pragma once
#include <vector>

#include "engine/audio/Clip.h"
#include "engine/audio/Mixer.h"

namespace engine {

/// The sound of the running application. With a window it goes to the sound device. Without one, or without a device,
/// sounds last just as long on the engine's clock, so a game that waits for one to end runs alike.
class Audio {
public:
    static constexpr int rate = 48000;

    static Audio& Current();

    Audio();
    ~Audio();
    Audio(const Audio&) = delete;
    Audio& operator=(const Audio&) = delete;

    /// Plays a clip once, by itself.
    Voice Play(const Ref<Clip>& clip, const VoiceSettings& settings = {});

    /// From here on, everything that would be heard is written down. Only where no device plays it.
    void Record() { recording_ = true; }
    /// Left, right, left, right ...
    const std::vector<float>& Recorded() const { return recorded_; }

    Mixer mixer{rate};

private:
    void Update(double seconds);

    uint32_t device_ = 0;
    bool recording_ = false;
    double owedFrames_ = 0;
    std::vector<float> recorded_;
};

}  // namespace engine
