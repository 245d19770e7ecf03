#pragma once
#include "engine/core/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

/// Bars beside the picture of a film on a wide screen.
class WideAspectBars : public engine::Component {
    FIELDS(WideAspectBars, engine::Component, canvasGroup, Hide, AnimateShow, AnimateHide)
    engine::Ref<engine::CanvasGroup> canvasGroup;

    void SetAlpha(float alpha);
    void Hide();
    void AnimateShow();
    void AnimateHide();
    void OnDisable() override { fade_.Kill(); }

private:
    void FadeTo(float alpha);
    engine::Tween fade_;
};

/// Shows one line of text for a moment.
class ScreenMessagePanel : public engine::Component {
    FIELDS(ScreenMessagePanel, engine::Component, text, canvasGroup, Play)
    engine::Ref<engine::Label> text;
    engine::Ref<engine::CanvasGroup> canvasGroup;

    void Play(const std::string& message);
    void OnDisable() override { show_.Kill(); }

private:
    engine::Tween show_;
};

/// Stretches the sprite on its object over all that the main camera sees.
class ResizeSpriteToFitScreen : public engine::Component {
    FIELDS(ResizeSpriteToFitScreen, engine::Component)
    void OnEnable() override;
};

namespace CommonTools {
/// Takes touches and shows nothing.
using RaycastArea = engine::TouchArea;
}  // namespace CommonTools

struct VellumExtension {
    static void SetSprite(const engine::Ref<engine::Image>& image, std::string_view spritePath) {
        image->sprite = engine::Assets::Get<engine::Sprite>(spritePath);
    }
};
