// No layout has one: what moves now and then is a looping clip.
#pragma once
#include "engine/animation/Animator.h"

/// Plays a state now and then: a yawn, a glint, a swing.
class TriggerAnimationEvery : public engine::Component {
    FIELDS(TriggerAnimationEvery, engine::Component, fromTime, toTime, animationWait, animator, stateToPlay)
    float fromTime = 0, toTime = 0;  ///< the pause before it, by chance between these
    float animationWait = 0;         ///< how long it is left alone
    engine::Ref<engine::Animator> animator;
    std::string stateToPlay;

    void OnEnable() override { animation_ = Repeat(); }
    void Update() override { animation_.Step(); }

private:
    engine::Routine Repeat();
    engine::Routine animation_;
};
