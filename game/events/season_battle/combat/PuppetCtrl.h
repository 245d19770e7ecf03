#pragma once
#include "engine/animation/Animator.h"
#include "engine/physics/Ragdoll.h"

/// A driver, who steers until the car is destroyed and then slumps.
class PuppetCtrl : public engine::Component {
    FIELDS(PuppetCtrl, engine::Component, ragdoll, animator)
public:
    engine::Ref<engine::Ragdoll> ragdoll;  // may be missing
    engine::Ref<engine::Animator> animator;

    void OpenPuppet();
    void Begin() override;
};
