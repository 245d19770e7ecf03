/*
 * Starts a tool's clip and, once the frame of the hit has passed, carries the runner along `way`
 * by the curve; a clip that isn't playing counts as finished, which puts the runner at the curve's
 * end.
 */
#include "game/match3_classic/input/PowerupAnimations.h"

#include "engine/core/World.h"

namespace QzMatch3 {

REGISTER(HammerAnimationBehaviour)
REGISTER(SerratedAnimationBehaviour)
REGISTER(SpringAnimationBehaviour)
REGISTER(DiceAnimationBehaviour)

void PowerupAnimationBehaviour::Init() {
    if (!animationPlayer) animationPlayer = Get<engine::Animator>();
    if (animationPlayer) animationPlayer->Play(animationName);
}

float PowerupAnimationBehaviour::animationNormalizedTime() const {
    return animationPlayer && IsActive() && animationPlayer->IsPlaying(animationName)
               ? animationPlayer->NormalizedTime()
               : 1;
}

void PowerupAnimationBehaviour::RemoveFromGame() { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); }

void PowerupAnimationBehaviour::LateUpdate() {
    if (!runner || animationTime() <= timeWhenHammerHit()) return;
    // A hit at 1 s in a clip of 3 s gives (2 - 1) / (3 - 1) = 0.5 at 2 s.
    const float part = (animationTime() - timeWhenHammerHit()) / (length() - timeWhenHammerHit());
    runner->SetLocalPosition(engine::Vec3(way * runCurve.At(part), 0));
}

}  // namespace QzMatch3
