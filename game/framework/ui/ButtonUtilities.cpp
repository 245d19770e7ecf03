/*
 * Switches a button off on each tap and on again after disableDuration, unless its owner handles
 * that, and can hold back the image's material until ShowEffect asks for it.
 */
#include "game/framework/ui/ButtonUtilities.h"

using namespace engine;

REGISTER(ButtonUtilities)

void ButtonUtilities::Awake() {
    btn = Get<Button>();
    btnImage = Get<Image>();
    if (btnImage && hidingMat) {
        // Must be remembered before ShowEffect(false), which takes the material off the image.
        mat = btnImage->material;
        ShowEffect(false);
    }
    if (btn && !hasCustomCallback) btn->onClick.Add(this, &ButtonUtilities::PreventMultiTap);
}

void ButtonUtilities::ShowEffect(bool isShow) {
    if (btnImage && (mat || !isShow)) btnImage->material = isShow ? mat : nullptr;
}

void ButtonUtilities::PreventMultiTap() {
    btn->interactable = false;
    After(disableDuration, [this] { ResumeClickable(); });
}

void ButtonUtilities::ChangeBtnDisabledColor() {
    if (btn) btn->offSprite = nullptr;  // our buttons turn grey by their picture
}
