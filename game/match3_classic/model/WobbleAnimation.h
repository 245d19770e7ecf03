#pragma once
#include "engine/core/Fields.h"
#include "game/match3_classic/model/TransformBehaviour.h"

namespace QzMatch3 {

/// Squash and stretch of something that was touched.
class WobbleAnimation {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, startScale, endScale, directDriveScaleCurve, scaleCurve, duration)
        float startScale = 0.8f, endScale = 1;
        bool directDriveScaleCurve = false;  // the curve is the scale, not the way from one to the other
        engine::Curve scaleCurve;
        float duration = 0;
    };

    void Init(const Settings& settings) {
        settings_ = settings;
        time_ = 0;
    }
    bool isActive() const { return time_ < settings_.duration; }
    void Update(float deltaTime, TransformBehaviour& transform) {
        if (!isActive()) return;
        time_ += deltaTime;
        const float value = settings_.scaleCurve.At(std::min(time_ / settings_.duration, 1.0f));
        transform.wobbleLocalScale = engine::Vec2(
            settings_.directDriveScaleCurve ? value : glm::mix(settings_.startScale, settings_.endScale, value));
    }

private:
    Settings settings_;
    float time_ = 0;
};

/// The usual one, "chipWobbleSettings".
const WobbleAnimation::Settings& ChipWobbleSettings();

}  // namespace QzMatch3
