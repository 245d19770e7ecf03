#pragma once
#include "engine/core/Routine.h"
#include "engine/render/TrailRenderer.h"
#include "engine/ui/Touches.h"

class CarConfirmPurchase;

/// The handle: it bobs towards its ring until a finger takes it along.
class CarDragButton : public engine::Component, public engine::TouchHandler, public engine::DragHandler {
    FIELDS(CarDragButton, engine::Component, trailRenderer, offsetTransform, arrowOffsetTransform, backgroundImage)
public:
    engine::Ref<engine::TrailRenderer> trailRenderer;
    engine::Ref<engine::Object> offsetTransform, arrowOffsetTransform;  // what bobs
    engine::Ref<engine::Object> backgroundImage;

    void Init(const engine::Ref<CarConfirmPurchase>& owner);
    void ResetOffsetTransform();
    void StopAnimation();
    engine::Routine DoAnimate();

    void OnEnable() override;
    void Update() override;
    void OnTouchDown(const engine::Touch&) override;
    void OnTouchUp(const engine::Touch&) override;
    void OnDragBegin(const engine::Touch& touch) override;
    void OnDrag(const engine::Touch& touch) override;
    void OnDragEnd(const engine::Touch& touch) override;

private:
    engine::Ref<CarConfirmPurchase> panel;
    engine::Routine animationEnum;
    bool dragging = false;
    engine::Vec2 grasp_{0};  // from the ring, where the finger came down
};

/// The ring onto which the handle is dropped.
class CarDragTarget : public engine::Component {
    FIELDS(CarDragTarget, engine::Component)
public:
    void Init(const engine::Ref<CarConfirmPurchase>& owner);
    void OnDrop(engine::Vec2 windowPosition);

private:
    engine::Ref<CarConfirmPurchase> panel;
};
