/*
 * Turns a part of a way into an eased value and samples curves. Evaluate takes one of ten in-forms
 * and mirrors it for the out and in-out forms. Curve::At joins neighbouring keys with cubic
 * Hermite pieces and asks Evaluate when a named curve has no keys.
 */
#include "engine/core/Ease.h"

#include <cmath>

namespace engine {

namespace {
constexpr float pi = 3.14159265f;

float BounceOut(float t) {
    constexpr float n = 7.5625f, d = 2.75f;
    if (t < 1 / d) return n * t * t;
    if (t < 2 / d) {
        t -= 1.5f / d;
        return n * t * t + 0.75f;
    }
    if (t < 2.5f / d) {
        t -= 2.25f / d;
        return n * t * t + 0.9375f;
    }
    t -= 2.625f / d;
    return n * t * t + 0.984375f;
}

/// Every family by its "in" form; "out" and "in-out" are mirrored from it.
float In(int family, float t, float overshoot) {
    switch (family) {
        case 0: return 1 - std::cos(t * pi / 2);
        case 1: return t * t;
        case 2: return t * t * t;
        case 3: return t * t * t * t;
        case 4: return t * t * t * t * t;
        case 5: return t <= 0 ? 0 : std::pow(2.0f, 10 * t - 10);
        case 6: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
        case 7:
            return t <= 0 ? 0 : t >= 1 ? 1 : -std::pow(2.0f, 10 * t - 10) * std::sin((t * 10 - 10.75f) * 2 * pi / 3);
        case 8: return t * t * ((overshoot + 1) * t - overshoot);
        default: return 1 - BounceOut(1 - t);
    }
}
}  // namespace

float Evaluate(Ease ease, float t, float overshoot) {
    if (ease == Ease::Linear) return t;
    // Past Linear the members stand in threes, in, out and in-out, in the order of the cases in
    // In. OutQuad is 5, so index 4 gives family 1 and form 1; at t = 0.5 that is 1 - 0.25 = 0.75.
    const int index = int(ease) - 1, family = index / 3;
    switch (index % 3) {
        case 0: return In(family, t, overshoot);
        case 1: return 1 - In(family, 1 - t, overshoot);
        default: return t < 0.5f ? In(family, t * 2, overshoot) / 2 : 1 - In(family, 2 - t * 2, overshoot) / 2;
    }
}

float Curve::At(float time) const {
    if (keys.empty()) return named ? Evaluate(ease, time) : time;
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // Time now lies strictly between the first and last key, so the search stops at the last key
    // at the latest, and span is above zero even when keys share a time.
    size_t next = 1;
    while (keys[next].time < time) ++next;
    const Key &a = keys[next - 1], &b = keys[next];
    const float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    return (2 * t3 - 3 * t2 + 1) * a.value + (t3 - 2 * t2 + t) * span * a.out + (3 * t2 - 2 * t3) * b.value +
           (t3 - t2) * span * b.in;
}

}  // namespace engine
