#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Tween.h"

/// A lock that wiggles when it is tapped.
class LockEffect : public engine::Component {
    FIELDS(LockEffect, engine::Component, OnClicked)
    void OnClicked();
    void Awake() override { angles_ = GetObject().LocalAngles(); }

private:
    engine::Vec3 angles_{0};
    engine::Tween wiggle_;
};
