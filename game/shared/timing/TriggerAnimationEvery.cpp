// No layout has one: what moves now and then is a looping clip.
#include "game/shared/timing/TriggerAnimationEvery.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

REGISTER(TriggerAnimationEvery)

Routine TriggerAnimationEvery::Repeat() {
    const auto wait = [](float& elapsed) {
        elapsed += Time::Delta();
        return NextFrame();
    };
    for (;;) {
        const float delay = std::max(Random::Effects().Range(fromTime, toTime), 0.0f);
        for (float elapsed = 0; elapsed <= delay;) co_await wait(elapsed);
        if (animator) animator->Play(stateToPlay);
        for (float elapsed = 0; elapsed <= std::max(animationWait, 0.0f);) co_await wait(elapsed);
    }
}
