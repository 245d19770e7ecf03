#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Random.h"

/// The little maths that views and animations share.
namespace QzMath {

struct FloatRange {
    FIELDS(FloatRange, engine::Record, min, max)
    float min = 0, max = 0;

    float Clamp(float value) const { return value < min ? min : value > max ? max : value; }
    float Lerp(float t) const { return min + glm::clamp(t, 0.f, 1.f) * (max - min); }
    float InverseLerp(float value) const { return min == max ? 0 : glm::clamp((value - min) / (max - min), 0.f, 1.f); }
    float Random() const { return engine::Random::Effects().Range(min, max); }  // for looks: it changes no game
    /// Within the range, moved on by a starting value.
    float ClampWithInit(float value, float initValue) const {
        return FloatRange{min + initValue, max + initValue}.Clamp(value);
    }
};

inline engine::Vec2 CubicBezier(engine::Vec2 p0, engine::Vec2 p1, engine::Vec2 p2, engine::Vec2 p3, float t) {
    t = glm::clamp(t, 0.0f, 1.0f);
    const float u = 1 - t;
    return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
}

/// An easing curve by its two handles.
struct CssCubicBezier {
    FIELDS(CssCubicBezier, engine::Record, p1, p2)
    engine::Vec2 p1{0}, p2{0};

    /// `t` runs along the curve, not along its x axis.
    float Eval(float t) const { return CubicBezier({0, 0}, p1, p2, {1, 1}, t).y; }
};

namespace Ease {
constexpr CssCubicBezier Linear{{0.5f, 0.5f}, {0.5f, 0.5f}};
constexpr CssCubicBezier EaseInSine{{0.47f, 0}, {0.745f, 0.715f}};
constexpr CssCubicBezier EaseOutSine{{0.39f, 0.575f}, {0.565f, 1}};
constexpr CssCubicBezier EaseInOutSine{{0.445f, 0.05f}, {0.55f, 0.95f}};
constexpr CssCubicBezier EaseInCubic{{0.55f, 0.055f}, {0.675f, 0.19f}};
constexpr CssCubicBezier EaseOutCubic{{0.215f, 0.61f}, {0.355f, 1}};
constexpr CssCubicBezier EaseInOutCubic{{0.645f, 0.045f}, {0.355f, 1}};
}  // namespace Ease

}  // namespace QzMath
