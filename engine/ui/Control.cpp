#include "engine/ui/Control.h"

#include "engine/core/Application.h"
#include "engine/ui/CanvasGroup.h"

namespace engine {

namespace {
PerRun<std::function<void(const std::string&)>> sounds;
}

std::function<void(const std::string&)>& Control::Sounds() { return *sounds; }

void Control::Awake() {
    if (!face) face = &GetObject();
}

bool Control::IsInteractable() const {
    return interactable && CanvasGroup::Allows(GetObject(), &CanvasGroup::interactable);
}

/// Down at once and with a squash; up with a spring.
void Control::Press(bool down) {
    if (down == down_ || !face) return;
    if (down && !squash_.IsAlive()) rest_ = face->LocalScale();  // at the release it may long have been squashed
    squash_.Kill();
    down_ = down;
    if (down) {
        face->SetLocalScale(rest_ * Vec3(1.02f, 0.92f, 1));
        squash_ = Tween::Scale(face, rest_ * 0.95f).Over(0.1f).RealTime();
    } else {
        const Vec3 squashed = face->LocalScale();
        squash_ = Tween::Value(0, 1,
                               [face = face, squashed, rest = rest_](float part) {
                                   face->SetLocalScale(glm::mix(squashed, rest, part));
                               })
                      .Over(0.3f)
                      .Ease(Ease::OutBack, 3)
                      .RealTime()
                      .With(face);
    }
    OnPressed();
}

void Control::OnDisable() {
    if (!down_ && !squash_.IsAlive()) return;
    squash_.Kill();
    if (face) face->SetLocalScale(rest_);
    down_ = false;
    OnPressed();
}

void Control::OnTouchDown(const Touch&) {
    if (IsInteractable()) Press(true);
}

void Control::OnTouchUp(const Touch&) {
    Press(false);
    // For the rest of this frame, so that a touch at its rim still ends on it, even if it trembled off meanwhile.
    if (face && squash_.IsAlive()) face->SetLocalScale(rest_);
}

void Control::OnTap(const Touch&) {
    if (IsInteractable()) Click();
}

void Control::Click() {
    if (Sounds() && !sound.empty()) Sounds()(sound);
    OnClick();
}

}  // namespace engine
