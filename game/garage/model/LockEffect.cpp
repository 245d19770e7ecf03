#include "game/garage/model/LockEffect.h"

REGISTER(LockEffect)

using namespace engine;

void LockEffect::Awake() {
    if (!lockTrans) lockTrans = &GetObject();
    originRotate = lockTrans->LocalAngles();
}

void LockEffect::OnClicked() {
    wiggle_.Kill();
    wiggle_ = Tween::Sequence()
                  .Append(Tween::Rotate(lockTrans, originRotate - Vec3(0, 0, 30)).Over(0.1f))
                  .Append(Tween::Rotate(lockTrans, originRotate + Vec3(0, 0, 30)).Over(0.2f))
                  .Append(Tween::Rotate(lockTrans, originRotate).Over(0.1f));
}
