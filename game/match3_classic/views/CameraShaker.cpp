/*
 * Keeps a list of running shakes on the main camera and each frame turns them into one position
 * offset and one angle offset. Shake puts the component on the camera at first use and then
 * appends to its list. LateUpdate ages and sums the shakes, and MoveBy applies the sum relative to
 * what was applied before.
 */
#include "game/match3_classic/views/CameraShaker.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"

namespace QzMatch3 {

using engine::Vec3;

REGISTER(CameraShaker)

void CameraShaker::Shake(const Match3Settings::CameraShakeSettings& settings, float scale) {
    const engine::Ref<engine::Camera> camera = engine::Camera::Main();
    if (!camera || scale * settings.magnitude <= 0) return;
    engine::Ref<CameraShaker> shaker = camera->Get<CameraShaker>();
    if (!shaker) shaker = camera->GetObject().Add<CameraShaker>();
    shaker->shakes_.push_back({settings, scale});
}

void CameraShaker::LateUpdate() {
    if (shakes_.empty()) return;
    Vec3 offset(0), angles(0);
    for (Shaking& shake : shakes_) {
        const auto& settings = shake.settings;
        shake.time += engine::Time::Delta();
        // With a fade in of 0.2 s and a fade out of 0.5 s, at 0.1 s in is 0.5 and out is 1.2,
        // which the strength below cuts to 1; at 0.45 s they are 1 and 0.5.
        const float in = settings.fadeInTime > 0 ? std::min(shake.time / settings.fadeInTime, 1.f) : 1;
        const float out =
            settings.fadeOutTime > 0 ? std::max(1 - (shake.time - settings.fadeInTime) / settings.fadeOutTime, 0.f) : 0;
        const float strength = settings.magnitude * shake.scale * in * std::min(out, 1.f),
                    at = shake.time * settings.roughness;
        const Vec3 way(std::sin(at * 2.3f) + std::sin(at * 3.7f), std::sin(at * 2.9f + 1) + std::sin(at * 4.1f),
                       std::sin(at * 3.1f + 2));
        offset += way * strength * 0.5f * settings.posInfluence;
        angles += way * strength * 0.5f * settings.rotInfluence;
    }
    std::erase_if(shakes_, [](const Shaking& shake) {
        return shake.time >= shake.settings.fadeInTime + shake.settings.fadeOutTime;
    });
    MoveBy(shakes_.empty() ? Vec3(0) : offset, shakes_.empty() ? Vec3(0) : angles);
}

void CameraShaker::MoveBy(Vec3 offset, Vec3 angles) {
    engine::Object& camera = GetObject();
    // Adds just the difference from the last offset, so movement of the camera by other code is
    // kept.
    camera.SetLocalPosition(camera.LocalPosition() + offset - offset_);
    if (angles != angles_) camera.SetLocalAngles(camera.LocalAngles() + angles - angles_);
    offset_ = offset;
    angles_ = angles;
}

}  // namespace QzMatch3
