#pragma once
#include <vector>

namespace engine {

/// How Graphics::sceneBlur is made, for a game that wants to say so: `Single<BlurRounds>()`. The scene is drawn on a
/// smaller picture, which goes through each round across and down. Otherwise the renderer chooses by itself.
struct BlurRounds {
    float fullRadius = 0;  ///< the sceneBlur at which these hold in full; 0: nothing is said
    int downSample = 2;
    std::vector<float> sizes;  ///< of the rounds, in pixels of the smaller picture when the window is 1080 high
};

}  // namespace engine
