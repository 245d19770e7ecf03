#include "game/garage/model/LockEffect.h"

REGISTER(LockEffect)

using namespace engine;

void LockEffect::Awake() {
    if (!lockTrans) lockTrans = &GetObject();
    originRotate = lockTrans->LocalAngles();
    rotate1 = originRotate - Vec3(0, 0, 30);
    rotate2 = originRotate + Vec3(0, 0, 30);
}

void LockEffect::OnClicked() {
    wiggle_.Kill();
    wiggle_ = Tween::Sequence()
                  .Append(Tween::Rotate(lockTrans, rotate1).Over(0.1f))
                  .Append(Tween::Rotate(lockTrans, rotate2).Over(0.2f))
                  .Append(Tween::Rotate(lockTrans, originRotate).Over(0.1f));
}
