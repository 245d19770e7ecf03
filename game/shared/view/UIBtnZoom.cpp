/*
 * Scales a button down on a press and back on release, with one tween that is replaced each time.
 */
#include "game/shared/view/UIBtnZoom.h"

#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(UIBtnZoom)

void UIBtnZoom::Awake() { originalScale_ = GetObject().LocalScale(); }

// A button that is disabled while held gets no chance to grow back, so its scale from Awake is
// restored at once.
void UIBtnZoom::OnDisable() {
    zoom_.Kill();
    GetObject().SetLocalScale(originalScale_);
}

bool UIBtnZoom::IsInteractable() const {
    const Ref<Button> button = Get<Button>();
    return button && button->IsInteractable();
}

void UIBtnZoom::ZoomTo(float scale, float seconds) {
    zoom_.Kill();
    zoom_ = Tween::Scale(this, scale).Over(seconds).Ease(Ease::Linear);
}

void UIBtnZoom::OnTouchDown(const Touch&) {
    if (!IsInteractable()) return;
    QzSoundSystem::Play(sfxType);
    ZoomTo(downScale, downDuration);
}

void UIBtnZoom::OnTouchUp(const Touch&) {
    if (IsInteractable()) ZoomTo(originalScale_.x, upDuration);
}
