#pragma once
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/math/Math.h"

/// What a finger can do in the running application, for players that know no screen.
namespace Reach {

struct Target {
    const engine::Object* object;  // until the next frame
    std::string path;
    engine::Vec2 position;
    bool drags;  // it is no plain control
};

/// Whatever handles touches and is not covered.
std::vector<Target> Targets(engine::Random& random);
engine::Vec2 Anywhere(engine::Random& random);
void DragAway(engine::Vec2 from, engine::Random& random);
/// With two fingers, which leave the screen in the same frame.
void TapBoth(engine::Vec2 one, engine::Vec2 other);

/// Time goes in the frames of a slow device, so that a test sees more of the game.
extern int framesPerSecond;
void Wait(float seconds);
void FinishGesture();

}  // namespace Reach
