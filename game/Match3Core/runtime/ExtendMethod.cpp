/*
 * Builds the tweens that move, scale, turn and colour objects, and ties them to the clock of the
 * level. Each public function makes its engine tween and passes it through OnBoard, which enters
 * it in the update list of Match3Logic and sets the duration. Moves and jumps then go through
 * Snap, which can round the place, and values of a material go through MaterialValue, which mixes
 * them itself. The finished tween goes back to the caller, who can chain more onto it.
 */
#include "game/Match3Core/runtime/ExtendMethod.h"

#include "engine/core/Random.h"
#include "game/Match3Core/runtime/Match3Logic.h"

namespace Match3Core::ExtendMethod {

using engine::Ref;
using engine::Vec4;

namespace {
// Without a Match3Logic the tween is not entered in any list here and is returned with its
// duration only. The list gets the tween before Over is called, so the duration has to reach a
// tween that is already listed.
Tween OnBoard(Tween tween, float duration) {
    if (Match3Logic* logic = Match3Logic::Instance()) logic->updates.AddTweenToList(tween);
    return tween.Over(duration);
}

// Rounds each axis on every update, so 2.4 shows as 2 and 2.6 as 3 and the object moves in jumps
// of one unit. Local and world places are rounded separately, since whole units under a shifted
// parent need not be whole units of the world. The callback holds its own reference to the object.
Tween Snap(Tween tween, const Ref<engine::Object>& object, bool isLocal, bool snapping) {
    if (!snapping) return tween;
    if (isLocal) return tween.OnUpdate([object] { object->SetLocalPosition(glm::round(object->LocalPosition())); });
    return tween.OnUpdate([object] { object->SetPosition(glm::round(object->Position())); });
}

Tween MaterialValue(const Ref<engine::Drawable>& target, std::string name, Vec4 end, float duration) {
    // The drawable's own value goes before the one of its material. If it has none yet, the tween
    // starts from the material's, so that the picture doesn't jump at the start.
    const bool isShared = target->material && !target->values.Has(name);
    const Vec4 start = (isShared ? target->material->values : target->values).GetVector(name);
    // Writes to the drawable's own values only, which leaves the material as it is for whatever
    // else is drawn with it. `start` was read when the tween was built, so a value set between
    // then and its first update is not taken into account.
    const auto set = [=](float part) { target->values.Set(name, glm::mix(start, end, part)); };
    return OnBoard(Tween::Value(0, 1, set).With(target), duration);
}
}  // namespace

Tween GameTweenMove(TweenTarget target, Vec3 end, float duration, bool snapping) {
    return Snap(OnBoard(Tween::Move(target, end), duration), target.object, false, snapping);
}
Tween GameTweenLocalMove(TweenTarget target, Vec3 end, float duration, bool snapping) {
    return Snap(OnBoard(Tween::MoveLocal(target, end), duration), target.object, true, snapping);
}
Tween GameTweenScale(TweenTarget target, Vec3 end, float duration) {
    // The tween is still made afterwards, so that the caller gets one to chain onto in this case
    // as well.
    if (duration <= 0) target.object->SetLocalScale(end);
    return OnBoard(Tween::Scale(target, end), duration);
}
Tween GameTweenFade(const Ref<engine::Visual>& target, float end, float duration) {
    return OnBoard(Tween::Fade(target, end), duration);
}
Tween GameTweenColor(const Ref<engine::Visual>& target, engine::Color end, float duration) {
    return OnBoard(Tween::Color(target, end), duration);
}
Tween GameTweenColor(const Ref<engine::Drawable>& target, engine::Color end, std::string property, float duration) {
    return MaterialValue(target, std::move(property), {end.r, end.g, end.b, end.a}, duration);
}
Tween GameTweenOffset(const Ref<engine::Drawable>& target, engine::Vec2 end, float duration) {
    // A material value has four numbers: the shift fills the first two, and the other two run to
    // 0.
    return MaterialValue(target, "offset", {end, 0, 0}, duration);
}
Tween GameLocalPath(TweenTarget target, std::vector<Vec3> path, float duration, PathType type) {
    return OnBoard(Tween::Path(target, std::move(path), type == PathType::CatmullRom), duration);
}
Tween GameLocalJump(TweenTarget target, Vec3 end, float jumpPower, int jumps, float duration, bool snapping) {
    return Snap(OnBoard(Tween::Jump(target, end, jumpPower, jumps, true), duration), target.object, true, snapping);
}
Tween GameLocalPunchScale(TweenTarget target, Vec3 punch, float duration, int vibrato) {
    return OnBoard(Tween::PunchScale(target, punch, vibrato), duration);
}
Tween GameLocalPunchRotation(TweenTarget target, Vec3 punch, float duration, int vibrato) {
    return OnBoard(Tween::PunchRotation(target, punch, vibrato), duration);
}

// The scale runs through a list of random stops. The first and the last stop are the scale found
// at the call, so the object ends as it began, provided nothing else was scaling it at that
// moment. At least two swings are needed for one stop to lie between those ends.
Tween GameLocalShakeScale(TweenTarget target, float duration, float strength, int vibrato) {
    const int swings = std::max(2, vibrato);
    const auto any = [] { return engine::Random::Effects().Value() * 2 - 1; };
    std::vector<Vec3> scales(swings + 1, target.object->LocalScale());
    // Each axis gets its own number from -1 to 1, times a strength that fades: with 10 swings the
    // factor is 1 at the first stop, 0.9 at the second and 0.2 at the ninth.
    for (int i = 1; i < swings; ++i) scales[i] += Vec3(any(), any(), any()) * strength * (1 - float(i - 1) / swings);
    const auto set = [object = target.object, scales, swings](float at) {
        // At the very end `at` equals `swings`. With 10 swings, int(10) would make i + 1 point to
        // 11, past the last stop; held at 9, the mix takes stop 10 in full.
        const int i = std::min(int(at), swings - 1);
        object->SetLocalScale(glm::mix(scales[i], scales[i + 1], at - float(i)));
    };
    // Linear, so that each swing takes the same time, duration / swings.
    return OnBoard(Tween::Value(0, float(swings), set).Ease(engine::Ease::Linear).With(target.object), duration);
}

}  // namespace Match3Core::ExtendMethod
