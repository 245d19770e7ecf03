#pragma once
#include "engine/ui/Button.h"
#include "game/shared/sound/SoundTypes.h"

/// Shrinks the button on its object while it is held, and sounds when it is pressed.
class UIBtnZoom : public engine::Component, public engine::TouchHandler {
    FIELDS(UIBtnZoom, engine::Component, downScale, downDuration, upDuration, sfxType)
    float downScale = 0.9f;
    float downDuration = 0.15f, upDuration = 0.15f;
    SFXType sfxType = SFXType::ButtonPress;

    void Awake() override;
    void OnDisable() override;
    void OnTouchDown(const engine::Touch&) override;
    void OnTouchUp(const engine::Touch&) override;

private:
    bool IsInteractable() const;
    void ZoomTo(float scale, float seconds);

    engine::Vec3 originalScale_{1};
    engine::Tween zoom_;
};
