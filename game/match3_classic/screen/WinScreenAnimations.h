// No layout has one: WinScreen moves its stars and coins itself.
#pragma once
#include "engine/animation/Animator.h"
#include "engine/core/Ease.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace QzMatch3 {

/// Plays one state, and tells when its middle and its end have come.
class WinScreenAnimation : public engine::Component {
    FIELDS(WinScreenAnimation, engine::Component, animationAnimator, animationTransform, stateNameToPlay,
           normalizedTimeOfMiddle)
public:
    engine::Ref<engine::Animator> animationAnimator;
    engine::Ref<engine::Object> animationTransform;
    std::string stateNameToPlay;
    float normalizedTimeOfMiddle = 0.5f;

    void ShowAnimation(std::function<void()> onMiddle, std::function<void()> onEnd);
    void Update() override { animation_.Step(); }

private:
    engine::Routine Animate(std::function<void()> onMiddle, std::function<void()> onEnd);
    engine::Routine animation_;
};

class StarConsumeAnimationStar : public engine::Component {
    FIELDS(StarConsumeAnimationStar, engine::Component, whiteOutImage, mainGroup)
public:
    engine::Ref<engine::Image> whiteOutImage;
    engine::Ref<engine::CanvasGroup> mainGroup;

    void Init() const;
};

/// A star is spent: it flies to this object's middle, swells and whites out.
class StarConsumeAnimation : public engine::Component {
    FIELDS(StarConsumeAnimation, engine::Component, star, originStarTransform)
public:
    struct Settings {
        FIELDS(Settings, engine::Record, moveStartScale, moveEndScale, moveDuration, animationDelayDuration,
               moveEndAlpha, moveCurve, endScale, scaleDuration, whiteoutAlphaEnd, scaleCurve)
        float moveStartScale = 0, moveEndScale = 0, moveDuration = 0, moveEndAlpha = 0;
        float endScale = 0, scaleDuration = 0, whiteoutAlphaEnd = 1;
        engine::Curve moveCurve, scaleCurve;
        float animationDelayDuration = 0;  // files may hold it; it has no effect
    };
    struct InitParams {
        std::function<void()> onEnd;
    };
    engine::Ref<StarConsumeAnimationStar> star;
    engine::Ref<engine::Object> originStarTransform;

    void Show(InitParams initParams);
    void Update() override { animation_.Step(); }

private:
    engine::Routine Animate(InitParams initParams);
    engine::Routine animation_;
};

}  // namespace QzMatch3
