#include "game/garage/model/LockEffect.h"

REGISTER(LockEffect)

using namespace engine;

void LockEffect::OnClicked() {
    wiggle_.Kill();
    wiggle_ = Tween::Sequence()
                  .Append(Tween::Rotate(this, angles_ - Vec3(0, 0, 30)).Over(0.1f))
                  .Append(Tween::Rotate(this, angles_ + Vec3(0, 0, 30)).Over(0.2f))
                  .Append(Tween::Rotate(this, angles_).Over(0.1f));
}
