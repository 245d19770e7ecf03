#pragma once
#include "engine/animation/Animator.h"

namespace QzMatch3 {

/// A tool of the player at work on the board: effects/tools/ITS_NAME.layout. The action that has made it strikes at a
/// frame of its clip, and removes it at the clip's end.
class PowerupAnimationBehaviour : public engine::Component {
    FIELDS(PowerupAnimationBehaviour, engine::Component, animationPlayer, animationName, frameOfHit, frameRate, runner,
           runCurve)
public:
    engine::Ref<engine::Animator> animationPlayer;
    std::string animationName = "Take 001";
    int frameOfHit = 30;
    float frameRate = 30;
    /// What crosses the board from the hit on. Boards differ in size, so no clip can do that.
    engine::Ref<engine::Object> runner;
    engine::Curve runCurve;
    engine::Vec2 way{0};

    void Init();  // its clip begins

    float animationTime() const { return animationNormalizedTime() * length(); }
    float timeWhenHammerHit() const { return float(frameOfHit) / frameRate; }
    float animationNormalizedTime() const;  // 1 when it does not play
    void RemoveFromGame();

    void LateUpdate() override;

private:
    float length() const { return animationPlayer ? animationPlayer->Length(animationName) : 0; }
};

class HammerAnimationBehaviour : public PowerupAnimationBehaviour {
    FIELDS(HammerAnimationBehaviour, PowerupAnimationBehaviour)
};
class SerratedAnimationBehaviour : public PowerupAnimationBehaviour {
    FIELDS(SerratedAnimationBehaviour, PowerupAnimationBehaviour)
};
class SpringAnimationBehaviour : public PowerupAnimationBehaviour {
    FIELDS(SpringAnimationBehaviour, PowerupAnimationBehaviour)
};
class DiceAnimationBehaviour : public PowerupAnimationBehaviour {
    FIELDS(DiceAnimationBehaviour, PowerupAnimationBehaviour)
};

}  // namespace QzMatch3
