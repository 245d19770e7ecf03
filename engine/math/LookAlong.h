#pragma once
#include "engine/math/Math.h"

namespace engine {

/// The turn after which z points along a direction; x and y stay as level as they can.
inline Quat LookAlong(Vec3 forward, Vec3 up = {0, 1, 0}) {
    const float length = glm::length(forward);
    if (length < 1e-5f) return {1, 0, 0, 0};
    const Vec3 z = forward / length;
    if (std::abs(glm::dot(z, up)) > 0.999f * glm::length(up)) up = {0, 0, 1};
    const Vec3 x = glm::normalize(glm::cross(up, z));
    return glm::quat_cast(glm::mat3(x, glm::cross(z, x), z));
}

}  // namespace engine
