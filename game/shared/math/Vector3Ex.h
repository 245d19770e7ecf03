// Unused: what moves on a curve is a Tween.
#pragma once
#include "engine/math/Math.h"

class Vector3Ex {
public:
    /// The point of a smooth way through four points that lies between the second (t = 0) and the third (t = 1).
    static engine::Vec3 CatmullRomLerp(engine::Vec3 p1, engine::Vec3 p2, engine::Vec3 p3, engine::Vec3 p4, float t) {
        t = glm::clamp(t, 0.0f, 1.0f);
        const float t2 = t * t, t3 = t2 * t;
        return 0.5f *
               (p1 * (-t3 + 2 * t2 - t) + p2 * (3 * t3 - 5 * t2 + 2) + p3 * (-3 * t3 + 4 * t2 + t) + p4 * (t3 - t2));
    }
    static engine::Vec3 OnGround(engine::Vec3 vector, float y) { return {vector.x, y, vector.z}; }
};
