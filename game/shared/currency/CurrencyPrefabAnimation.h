#pragma once
#include "engine/core/Fields.h"
#include "engine/ui/CanvasGroup.h"

/// Lets something pop in or out after a delay, along a designer's curves for size and alpha.
class CurrencyPrefabAnimation : public engine::Component {
public:
    /// The axes that the curve drives.
    struct Scaler {
        FIELDS(Scaler, engine::Record, scaleX, scaleY, scaleZ)
        bool scaleX = true, scaleY = true, scaleZ = true;

        void LocalScale(const engine::Ref<engine::Object>& view, float scale) const;
    };
    FIELDS(CurrencyPrefabAnimation, engine::Component, scaleCurve, alphaCurve, canvasGroup, targetTransform, duration,
           scaler)
    engine::Curve scaleCurve, alphaCurve;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Object> targetTransform;
    float duration = 0;
    Scaler scaler;

    /// Puts the view where the curves begin.
    void Init() { Apply(0); }
    void Play(float delay, std::function<void()> onComplete = {}) {
        animateInEnum = DoPlay(delay, std::move(onComplete));
    }
    /// The same for a caller who steps it.
    engine::Routine DoPlay(float delay, std::function<void()> onComplete = {});
    /// The view stays as it is, and the end action never runs.
    void Stop() { animateInEnum = {}; }

    void Update() override { animateInEnum.Step(); }

private:
    void Apply(float part);

    engine::Routine animateInEnum;
};
