#include "game/match3_classic/input/PowerupAnimations.h"

#include "engine/core/World.h"
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/PlayerInput.h"

namespace QzMatch3 {

REGISTER(HammerAnimationBehaviour)
REGISTER(SerratedAnimationBehaviour)
REGISTER(SpringAnimationBehaviour)
REGISTER(DiceAnimationBehaviour)

engine::Ref<PowerupAnimationBehaviour> PowerupAnimationBehaviour::Create(Match3Game& game, PowerupType type) {
    if (!game.isHudEnabled() || !game.input) return {};
    const engine::Ref<engine::Object> object = engine::MakeFromLayout(
        "effects/tools/" + std::string(engine::NameOf(type)), game.input->match3ParentTransform.Get());
    const auto view = object ? object->Get<PowerupAnimationBehaviour>() : nullptr;
    if (!view) return {};
    if (!view->animationPlayer) view->animationPlayer = object->Get<engine::Animator>();
    if (view->animationPlayer) view->animationPlayer->Play(view->animationName);
    return view;
}

float PowerupAnimationBehaviour::animationNormalizedTime() const {
    return animationPlayer && IsActive() && animationPlayer->IsPlaying(animationName)
               ? animationPlayer->NormalizedTime()
               : 1;
}

void PowerupAnimationBehaviour::RemoveFromGame() { engine::Destroy(engine::Ref<engine::Object>(&GetObject())); }

void PowerupAnimationBehaviour::LateUpdate() {
    if (!runner || animationTime() <= timeWhenHammerHit()) return;
    const float part = (animationTime() - timeWhenHammerHit()) / (length() - timeWhenHammerHit());
    runner->SetLocalPosition(engine::Vec3(way * runCurve.At(part), 0));
}

}  // namespace QzMatch3
