#pragma once
#include <string>

#include "engine/animation/Skeleton.h"

namespace Match3Core {

/// Skeletal effects that play once.
struct ItemUtility {
    /// Plays an animation from its start; when it ends, the effect's object is shown or hidden as `isActive` says.
    static void PlayOneShotSkeleton(const engine::Ref<engine::Skeleton>& effect, const std::string& name, bool isActive,
                                    int track);
    /// Plays one animation, and then the next for ever.
    static void PlayOneShotToLoopSkeleton(const engine::Ref<engine::Skeleton>& effect, const std::string& name,
                                          const std::string& next, int track);
    /// Plays an animation on a copy of the template at a place of the world; the copy goes at the end of the first
    /// round.
    static void SubstituteEffect(const engine::Ref<engine::Object>& effect, engine::Vec3 place, int track,
                                 const std::string& name, bool loop);
};

/// Plays an animation once whenever its effect is shown, and switches between animations.
class SkeletonComp : public engine::Component {
    FIELDS(SkeletonComp, engine::Component, skeletonAni)
public:
    std::string skeletonAni;

    /// Turns into another animation, after a delay if there is one; not if the effect is hidden before.
    void SwitchAnimation(const std::string& animationName, bool loop, float mixDuration, float delaySeconds,
                         int trackIndex);

    void Awake() override { _skeletonAnimation = Get<engine::Skeleton>(); }
    void OnEnable() override;

    // --- the game itself calls none of these ---
    /// Track -1 means all of them.
    void PauseAnimation(int trackIndex) { SetSpeed(trackIndex, 0); }
    void ResumeAnimation(int trackIndex) { SetSpeed(trackIndex, 1); }

private:
    void SwitchAnimationInternal(const std::string& animationName, bool loop, int trackIndex, float mixDuration);
    void SetSpeed(int trackIndex, float speed);

    engine::Ref<engine::Skeleton> _skeletonAnimation;
};

}  // namespace Match3Core
