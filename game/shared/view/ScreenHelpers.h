#pragma once
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/shared/view/ScreenMessage.h"

/// Bars beside the picture of a film on a wide screen.
class WideAspectBars : public engine::Component {
    FIELDS(WideAspectBars, engine::Component, canvasGroup, Hide, AnimateShow, AnimateHide)
    engine::Ref<engine::CanvasGroup> canvasGroup;

    void SetAlpha(float alpha);
    void Hide();
    void AnimateShow();
    void AnimateHide();
    void Update() override;

private:
    /// A fade under way.
    struct AlphaState {
        bool isActive = false;
        float startAlpha = 0, endAlpha = 0, time = 0, duration = 0;
        bool hideAtEnd = false;
        bool notActive() const { return !isActive; }
    };
    void FadeTo(float alpha);
    AlphaState state;
};

/// Stretches the sprite on its object over all that the main camera sees.
class ResizeSpriteToFitScreen : public engine::Component {
    FIELDS(ResizeSpriteToFitScreen, engine::Component)
    void OnEnable() override;
};

namespace CommonTools {
/// Takes touches and shows nothing.
class RaycastArea : public engine::TouchArea {
    FIELDS(RaycastArea, engine::TouchArea)
};
}  // namespace CommonTools

// --- the game itself calls none of these ---
struct VellumExtension {
    static void SetSprite(const engine::Ref<engine::Image>& image, std::string_view spritePath);
};
