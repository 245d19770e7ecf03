#pragma once
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/audio/Audio.h"

namespace Match3Core {

/// The sounds of the board, by their clips' names. One effect never starts twice at almost the same moment, nor sounds
/// more than three times at once, however much happens. The player's switch for sounds is obeyed.
class AudioManager {
public:
    static AudioManager& Instance();

    /// `speed` is the pitch of a loop.
    void PlayAudioEffect(const std::string& name, bool loop = false, float speed = 1);
    void StopAudioEffect(const std::string& name, bool isLoop);

private:
    static constexpr double DEFAULT_COOLDOWN_TIME = 0.05;
    static constexpr size_t DEFAULT_MAX_CONCURRENT = 3;

    struct Effect {
        engine::Ref<engine::Clip> clip;
        double lastPlayTime = -1;
        std::vector<engine::Voice> once, loops;
    };
    std::unordered_map<std::string, Effect> effects_;
};

}  // namespace Match3Core
