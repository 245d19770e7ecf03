#pragma once
#include <vector>

#include "engine/core/Enum.h"

namespace engine {

ENUM(Ease, int, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart,
     OutQuart, InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc,
     InElastic, OutElastic, InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce)

constexpr Ease defaultEase = Ease::OutQuad;

/// Where an ease stands at a part of its way; `overshoot` is that of the Back eases.
float Evaluate(Ease ease, float part, float overshoot = 1.70158f);

/// A curve drawn by a designer. Holds its end values outside its keys; without keys it answers what it is asked.
/// In data: an ease's name, or a list of keys [time, value] or [time, value, slope in, slope out].
class Curve {
public:
    struct Key {
        float time = 0, value = 0, in = 0, out = 0;
    };

    Curve() = default;
    Curve(std::vector<Key> keys) : keys(std::move(keys)) {}
    Curve(Ease ease) : ease(ease), named(true) {}
    float At(float time) const;
    float Length() const { return keys.empty() ? 1 : keys.back().time; }
    bool IsSet() const { return named || !keys.empty(); }

    std::vector<Key> keys;
    Ease ease = Ease::Linear;
    bool named = false;
};

}  // namespace engine
