#pragma once
#include "engine/core/Tween.h"
#include "engine/core/Fields.h"

/// A lock that wiggles when it is tapped.
class LockEffect : public engine::Component {
    FIELDS(LockEffect, engine::Component, lockTrans, OnClicked)
    engine::Ref<engine::Object> lockTrans;

    void OnClicked();
    void Awake() override { angles_ = lockTrans->LocalAngles(); }

private:
    engine::Vec3 angles_{0};
    engine::Tween wiggle_;
};
