#pragma once
#include "engine/core/Routine.h"
#include "engine/core/Time.h"
#include "engine/math/Math.h"

/// Calls back in each frame with the part of the time that has gone, and last with 1.
inline engine::Routine Through(float duration, std::function<void(float)> step) {
    for (float time = engine::Time::Delta(); time < duration; time += engine::Time::Delta()) {
        step(time / duration);
        co_await engine::NextFrame();
    }
    step(1);
}

/// Of length 1.
inline engine::Vec3 Direction(engine::Vec3 way, engine::Vec3 otherwise = engine::Vec3(0)) {
    return glm::length(way) > 1e-5f ? glm::normalize(way) : otherwise;
}
