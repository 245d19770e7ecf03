#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"
#include "engine/render/Camera.h"

// Small things that objects of a car's scene do by themselves.

/// Hides something else whenever its own object is shown.
class HideCtrl : public engine::Component {
    FIELDS(HideCtrl, engine::Component, hideObjWhenThisShow)
    engine::Ref<engine::Object> hideObjWhenThisShow;
    void OnEnable() override;
};

/// Smoke while the engine runs, that is while this is enabled.
class ExhaustSmokeSwitch : public engine::Component {
    FIELDS(ExhaustSmokeSwitch, engine::Component, smoke)
    engine::Ref<engine::Object> smoke;
    void OnEnable() override { smoke->SetActive(true); }
    void OnDisable() override { smoke->SetActive(false); }
};

/// Takes a wall away while the camera stands within a box around it.
class OnCameraIn : public engine::Component {
    FIELDS(OnCameraIn, engine::Component, child, size)
    engine::Ref<engine::Object> child;
    engine::Vec3 size{1};
    void LateUpdate() override;
};

/// Does not lean to a side, however its parent turns.
class LockZRotation : public engine::Component {
    FIELDS(LockZRotation, engine::Component)
    void LateUpdate() override;
};

/// Turns its front to the camera.
class FaceCamera : public engine::Component {
    FIELDS(FaceCamera, engine::Component)
    void LateUpdate() override;
};

/// Lamps that go on and off.
class TurnOnOff : public engine::Component {
    FIELDS(TurnOnOff, engine::Component, durationOn, durationOff, transformsToControl)
    float durationOn = 1, durationOff = 1;
    std::vector<engine::Ref<engine::Object>> transformsToControl;
    void OnEnable() override;
    void Update() override;

private:
    void Switch(bool on);
    bool isOn_ = true;
    float left_ = 0;
};
