/*
 * Draws a two-dimensional offset back to zero with Verlet steps: speed is not stored but is the
 * difference between the last two positions. SetPosition sets both alike and so starts from rest.
 */
#pragma once
#include "engine/math/Math.h"

namespace QzMatch3 {

/// A spring that draws a displacement back to nothing, in steps of its own.
class PositionIntegrator {
public:
    engine::Vec2 currentPosition{0}, prevPosition{0}, acceleration{0};

    void ResetAcceleration() { acceleration = {0, 0}; }
    void SetPosition(engine::Vec2 position) { currentPosition = prevPosition = position; }
    void Update(float deltaTime, float dampingFactor, float stiffness) {
        constexpr float step = 1.0f / 60;
        // The remainder waits for the next call: 0.025 s gives one step and leaves about 0.008 s.
        for (time_ += deltaTime; time_ >= step; time_ -= step) FixedStep(step, dampingFactor, stiffness);
    }
    void FixedStep(float fixedTime, float dampingFactor, float stiffness) {
        const engine::Vec2 next = currentPosition + (currentPosition - prevPosition) * (1 - dampingFactor) +
                                  acceleration * (fixedTime * fixedTime);
        prevPosition = currentPosition;
        // The pull grows with distance: at length 2 and stiffness 0.1 the factor is 0.1, leaving
        // 1.8.
        currentPosition = next - next * (glm::length(next) * stiffness * 0.5f);
    }

private:
    float time_ = 0;
};

}  // namespace QzMatch3
