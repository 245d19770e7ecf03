#pragma once

#include "engine/ui/Button.h"

namespace Orvanta::GameEngine::Libs::Common {

/// Beside a button: after a tap it rests for a while, so that nothing is done twice, and looks the same meanwhile.
class ButtonUtilities : public engine::Component, public engine::TouchHandler {
    FIELDS(ButtonUtilities, engine::Component, disableDuration, hasCustomCallback, hidingMat, ShowEffect)

    float disableDuration = 2;
    bool hasCustomCallback = false;  // whoever handles its taps also sees to that
    bool hidingMat = false;          // the image's material is an effect that waits for ShowEffect
    bool clicking = false;           // a finger is on it

    void ShowEffect(bool isShow);
    void PreventMultiTap();
    void ChangeBtnDisabledColor();

    void Awake() override;
    void Begin() override { ChangeBtnDisabledColor(); }
    void OnTouchDown(const engine::Touch&) override { clicking = true; }
    void OnTouchUp(const engine::Touch&) override { clicking = false; }

private:
    void ResumeClickable() { btn->interactable = true; }

    engine::Ref<engine::Material> mat;
    engine::Ref<engine::Button> btn;
    engine::Ref<engine::Image> btnImage;
};

}  // namespace Orvanta::GameEngine::Libs::Common

using Orvanta::GameEngine::Libs::Common::ButtonUtilities;
