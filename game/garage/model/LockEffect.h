#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Tween.h"

/// A lock that wiggles when it is tapped.
class LockEffect : public engine::Component {
    FIELDS(LockEffect, engine::Component, lockTrans, OnClicked)
    engine::Ref<engine::Object> lockTrans;  // its own object when not set

    void OnClicked();
    void Awake() override;

private:
    engine::Vec3 originRotate{0}, rotate1{0}, rotate2{0};  // at rest, and at both ends of its swing
    engine::Tween wiggle_;
};
