#include "game/shared/currency/CurrencyPrefabAnimation.h"

#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(CurrencyPrefabAnimation)

void CurrencyPrefabAnimation::Scaler::LocalScale(const Ref<Object>& view, float scale) const {
    if (!view) return;
    const Vec3 old = view->LocalScale();
    view->SetLocalScale({scaleX ? scale : old.x, scaleY ? scale : old.y, scaleZ ? scale : old.z});
}

void CurrencyPrefabAnimation::Apply(float part) {
    QzUtil::SetAlpha(canvasGroup, alphaCurve.At(part));
    scaler.LocalScale(targetTransform, scaleCurve.At(part));
}

Routine CurrencyPrefabAnimation::DoPlay(float delay, std::function<void()> onComplete) {
    Init();
    for (float waited = 0; waited < delay; waited += Time::Delta()) co_await NextFrame();
    for (float time = 0; time < duration;) {
        time += Time::Delta();
        Apply(std::min(1.f, time / duration));
        co_await NextFrame();
    }
    Stop();
    QzUtil::Call(onComplete);
}
