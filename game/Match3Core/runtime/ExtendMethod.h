#pragma once
#include "engine/core/Tween.h"
#include "engine/render/Drawable.h"

namespace Match3Core {

ENUM(PathType, int, Linear, CatmullRom)

/// The tweens that board code starts. While a level is in play they go by its clock.
namespace ExtendMethod {

using engine::Tween;
using engine::TweenTarget;
using engine::Vec3;

/// With `snapping` it stands on whole units only.
Tween GameTweenMove(TweenTarget target, Vec3 end, float duration, bool snapping = false);
Tween GameTweenLocalMove(TweenTarget target, Vec3 end, float duration, bool snapping = false);
/// At once for a duration of 0.
Tween GameTweenScale(TweenTarget target, Vec3 end, float duration);
Tween GameTweenFade(const engine::Ref<engine::Visual>& target, float end, float duration);
Tween GameTweenColor(const engine::Ref<engine::Visual>& target, engine::Color end, float duration);
/// A colour of its material, by its name in the shader.
Tween GameTweenColor(const engine::Ref<engine::Drawable>& target, engine::Color end, std::string property,
                     float duration);
/// How far its material's picture is shifted.
Tween GameTweenOffset(const engine::Ref<engine::Drawable>& target, engine::Vec2 end, float duration);
/// Through places of the world.
Tween GameLocalPath(TweenTarget target, std::vector<Vec3> path, float duration, PathType type);
Tween GameLocalJump(TweenTarget target, Vec3 end, float jumpPower, int jumps, float duration, bool snapping = false);
Tween GameLocalPunchScale(TweenTarget target, Vec3 punch, float duration, int vibrato);
Tween GameLocalPunchRotation(TweenTarget target, Vec3 punch, float duration, int vibrato);
Tween GameLocalShakeScale(TweenTarget target, float duration, float strength, int vibrato);

}  // namespace ExtendMethod
}  // namespace Match3Core
