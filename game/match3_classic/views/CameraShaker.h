#pragma once
#include "engine/core/Component.h"
#include "game/match3_classic/model/Match3Settings.h"

namespace QzMatch3 {

/// Shakes the camera it is on. Shakes add up, and afterwards it stands where it stood.
class CameraShaker : public engine::Component {
    FIELDS(CameraShaker, engine::Component)
public:
    /// The scene's main camera.
    static void Shake(const Match3Settings::CameraShakeSettings& settings, float scale);

    void LateUpdate() override;
    void OnDisable() override { MoveBy(engine::Vec3(0), engine::Vec3(0)); }

private:
    struct Shaking {
        Match3Settings::CameraShakeSettings settings;
        float scale, time = 0;
    };
    void MoveBy(engine::Vec3 offset, engine::Vec3 angles);
    std::vector<Shaking> shakes_;
    engine::Vec3 offset_{0}, angles_{0};  // that it is away from its place now
};

}  // namespace QzMatch3
