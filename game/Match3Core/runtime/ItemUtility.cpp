#include "game/Match3Core/runtime/ItemUtility.h"

#include "engine/core/World.h"

using namespace engine;

namespace Match3Core {

REGISTER(SkeletonComp)

void ItemUtility::PlayOneShotSkeleton(const Ref<Skeleton>& effect, const std::string& name, bool isActive, int track) {
    effect->ClearTrack(track);
    effect->Play(track, name)->ended.Add(effect, [skeleton = effect.Get(), isActive] {
        skeleton->SetActive(isActive);
    });
}

void ItemUtility::PlayOneShotToLoopSkeleton(const Ref<Skeleton>& effect, const std::string& name,
                                            const std::string& next, int track) {
    effect->Play(track, name);
    effect->Queue(track, next, true);
}

void ItemUtility::SubstituteEffect(const Ref<Object>& effect, Vec3 place, int track, const std::string& name,
                                   bool loop) {
    const Ref<Object> copy = Clone(effect);
    copy->SetPosition(place);
    copy->SetLocalAngles({0, 0, 0});
    copy->SetLocalScale(effect->WorldScale());  // as large as it was seen
    copy->GetInChildren<Skeleton>()->Play(track, name, loop)->ended.Add([copy] { Destroy(copy); });
}

void SkeletonComp::OnEnable() {
    if (_skeletonAnimation) ItemUtility::PlayOneShotSkeleton(_skeletonAnimation, skeletonAni, true, 1);
}

void SkeletonComp::SwitchAnimation(const std::string& animationName, bool loop, float mixDuration, float delaySeconds,
                                   int trackIndex) {
    if (!_skeletonAnimation) return;
    if (delaySeconds <= 0) return SwitchAnimationInternal(animationName, loop, trackIndex, mixDuration);
    StartUntilHidden([=, this]() -> Routine {
        co_await Seconds(delaySeconds);
        SwitchAnimationInternal(animationName, loop, trackIndex, mixDuration);
    });
}

void SkeletonComp::SwitchAnimationInternal(const std::string& animationName, bool loop, int trackIndex,
                                           float mixDuration) {
    if (const Ref<Playback> current = _skeletonAnimation->Current(trackIndex); current && mixDuration > 0)
        _skeletonAnimation->SetMix(current->Name(), animationName, mixDuration);
    _skeletonAnimation->Play(trackIndex, animationName, loop);
}

void SkeletonComp::SetSpeed(int trackIndex, float speed) {
    if (!_skeletonAnimation) return;
    if (trackIndex == -1)
        _skeletonAnimation->speed = speed;
    else if (const Ref<Playback> current = _skeletonAnimation->Current(trackIndex))
        current->speed = speed;
}

}  // namespace Match3Core
