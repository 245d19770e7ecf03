/*
 * Moves effect objects frame by frame and starts over whenever they are enabled, so that a reused
 * effect plays from the beginning.
 */
#include "game/Match3Core/runtime/EffectMotion.h"

#include "engine/core/Ease.h"
#include "engine/core/Time.h"

namespace Match3Core {

REGISTER(Glide)
REGISTER(Stroke)

using engine::Evaluate;
using engine::Vec3;

void Glide::OnEnable() {
    // The place is noted only the first time; later runs return to it instead of starting where
    // the last one ended.
    if (!std::exchange(started_, true)) start_ = GetObject().LocalPosition();
    GetObject().SetLocalPosition(start_);
    now_ = speed;
}
void Glide::Update() {
    now_ += acceleration * engine::Time::Delta();
    GetObject().SetLocalPosition(GetObject().LocalPosition() + Vec3(now_ * engine::Time::Delta(), 0));
}

void Stroke::OnEnable() {
    since_ = 0;
    // Sets the first pose at once, with scale 0, so the last pose of an earlier run does not show.
    Update();
}
void Stroke::Update() {
    // `time` must not be 0. At 0.78 the swing out ends after 0.585 seconds, the blow lands at
    // 0.78, and the tool shrinks away from 0.897 to 1.092.
    const float part = since_ / time;
    since_ += engine::Time::Delta();
    const float out = std::clamp(part / 0.75f, 0.0f, 1.0f), down = std::clamp((part - 0.75f) / 0.25f, 0.0f, 1.0f);
    const float away = std::clamp((part - 1.15f) / 0.25f, 0.0f, 1.0f);
    GetObject().SetLocalAngles(
        Vec3(0, 0, -50 * Evaluate(engine::Ease::OutCubic, out) + 75 * Evaluate(engine::Ease::InCubic, down)));
    GetObject().SetLocalScale(Evaluate(engine::Ease::OutBack, std::min(out * 2, 1.0f)) * (1 - away));
}

}  // namespace Match3Core
