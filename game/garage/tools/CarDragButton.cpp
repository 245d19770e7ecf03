#include "game/garage/tools/CarDragButton.h"

#include "engine/ui/Interface.h"
#include "game/garage/model/Through.h"
#include "game/garage/tools/CarConfirmPurchase.h"
#include "game/garage/tools/ToolSettings.h"
#include "game/shared/QzUtil.h"

REGISTER(CarDragButton)
REGISTER(CarDragTarget)

using namespace engine;

void CarDragButton::Init(const Ref<CarConfirmPurchase>& owner) {
    panel = owner;
    dragging = false;
    GetObject().SetLocalPosition(Vec3(0));
    GetObject().SetLocalScale(1);
    trailRenderer->Clear();
    ResetOffsetTransform();
}

void CarDragButton::StopAnimation() {
    offsetTransform->SetLocalPosition(Vec3(0));
    arrowOffsetTransform->SetLocalPosition(Vec3(0));
    animationEnum = {};
}

void CarDragButton::ResetOffsetTransform() {
    StopAnimation();
    animationEnum = DoAnimate();
}

Routine CarDragButton::DoAnimate() {
    const DragButtonSettings& bob = ToolSettings::DragButton();
    for (float time = 0;; co_await NextFrame()) {
        time += Time::Delta();
        const float phase = bob.bobDuration > 0 ? std::fmod(time, 2 * bob.bobDuration) : 0,
                    far = bob.animationCurve.At(bob.bobDuration - std::abs(phase - bob.bobDuration)) * bob.bobDisplace;
        const Vec3 toRing = Direction({Vec2(GetObject().ToLocal(panel->dragTarget->Position())), 0});
        offsetTransform->SetLocalPosition(toRing * (far - 30));
        arrowOffsetTransform->SetLocalPosition({0, far, 0});
        QzUtil::Show(backgroundImage);
    }
}

void CarDragButton::OnEnable() { QzUtil::Hide(backgroundImage); }

void CarDragButton::Update() {
    if (!dragging) animationEnum.Step();
}

void CarDragButton::OnTouchDown(const Touch&) { GetObject().SetLocalScale(ToolSettings::DragButton().pressScale); }
void CarDragButton::OnTouchUp(const Touch&) { GetObject().SetLocalScale(1); }

void CarDragButton::OnDragBegin(const Touch& touch) {
    dragging = true;
    StopAnimation();
    trailRenderer->Clear();
    OnTouchDown(touch);
    grasp_ = Interface::ToLocal(panel->dragTarget->GetObject(), touch.start);
    panel->OnDragStart();
    OnDrag(touch);
}

void CarDragButton::OnDrag(const Touch& touch) {
    if (!dragging || !IsActive()) return;
    const Vec2 source(panel->dragSourceRect->LocalPosition()),
        finger = Interface::ToLocal(panel->dragTarget->GetObject(), touch.position);
    // Who took the hanging piece itself brings the handle along from afar; both reach the ring together.
    const Vec2 place = finger + (source - grasp_) * std::min(1.f, glm::length(finger) / glm::length(grasp_));
    GetObject().SetLocalPosition({place - source, 0});
    panel->OnDrag();
}

void CarDragButton::OnDragEnd(const Touch& touch) {
    if (!dragging || !IsActive()) return;
    if (!touch.cancelled) panel->dragTarget->OnDrop(Interface::WindowPosition(GetObject()));
    panel->OnDragEnd();
    Init(panel);
    panel->OnReturn();
}

void CarDragTarget::Init(const Ref<CarConfirmPurchase>& owner) { panel = owner; }

void CarDragTarget::OnDrop(Vec2 windowPosition) {
    if (panel->IsTargetIn(GetObject().ToWorld({Interface::ToLocal(GetObject(), windowPosition), 0})))
        panel->OnPurchaseConfirmed();
}
