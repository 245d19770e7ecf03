#pragma once
#include "engine/core/Tween.h"
#include "engine/render/Drawable.h"

namespace Match3Core {

/// The tweens that board code starts. While a level is in play they go by its clock.
namespace ExtendMethod {

using engine::Tween;
using engine::TweenTarget;
using engine::Vec3;

/// With `snapping` it stands on whole units only.
Tween GameTweenLocalMove(TweenTarget target, Vec3 end, float duration, bool snapping = false);
/// At once for a duration of 0.
Tween GameTweenScale(TweenTarget target, Vec3 end, float duration);
Tween GameLocalPunchRotation(TweenTarget target, Vec3 punch, float duration, int vibrato);
Tween GameLocalShakeScale(TweenTarget target, float duration, float strength, int vibrato);

// --- the game itself calls none of these ---
// What else moves is a clip, or a part of UpdateManager::GetSequence.
Tween GameTweenMove(TweenTarget target, Vec3 end, float duration, bool snapping = false);
Tween GameTweenFade(const engine::Ref<engine::Visual>& target, float end, float duration);
Tween GameTweenColor(const engine::Ref<engine::Visual>& target, engine::Color end, float duration);
/// A colour of its material, by its name in the shader.
Tween GameTweenColor(const engine::Ref<engine::Drawable>& target, engine::Color end, std::string property,
                     float duration);
/// How far its material's picture is shifted.
Tween GameTweenOffset(const engine::Ref<engine::Drawable>& target, engine::Vec2 end, float duration);
ENUM(PathType, int, Linear, CatmullRom)
/// Through places of the world.
Tween GameLocalPath(TweenTarget target, std::vector<Vec3> path, float duration, PathType type);
Tween GameLocalJump(TweenTarget target, Vec3 end, float jumpPower, int jumps, float duration, bool snapping = false);
Tween GameLocalPunchScale(TweenTarget target, Vec3 punch, float duration, int vibrato);

}  // namespace ExtendMethod
}  // namespace Match3Core
