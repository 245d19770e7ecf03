// Small behaviours for the objects of a car's scene.
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "game/shared/QzUtil.h"

using namespace engine;

/// Lets objects blink.
class TurnOnOff : public Component {
    FIELDS(TurnOnOff, Component, durationOn, durationOff, transformsToControl)
    float durationOn = 0, durationOff = 0;
    std::vector<Ref<Object>> transformsToControl;

    void OnEnable() override { Switch(true); }
    void Update() override {
        if ((left_ -= Time::Delta()) < 0) Switch(!bLastOn);
    }

private:
    void Switch(bool on) {
        bLastOn = on;
        left_ = on ? durationOn : durationOff;
        QzUtil::SetActive(transformsToControl, on);
    }

    bool bLastOn = true;
    float left_ = 0;
};

// --- no layout has one of these: what comes and goes in a scene is told by clips ---

/// Is there for who builds the scene, and gone when it begins.
class AutoDestroyWhenStart : public Component {
    FIELDS(AutoDestroyWhenStart, Component)
    void Begin() override { SetActive(false); }
};

/// The smoke is there as long as this is.
class ExhaustSmokeSwitch : public Component {
    FIELDS(ExhaustSmokeSwitch, Component, smoke)
    Ref<Object> smoke;
    void OnEnable() override { QzUtil::Show(smoke); }
    void OnDisable() override { QzUtil::Hide(smoke); }
};

/// Takes the place of another object whenever it is shown.
class HideCtrl : public Component {
    FIELDS(HideCtrl, Component, hideObjWhenThisShow)
    Ref<Object> hideObjWhenThisShow;
    void OnEnable() override { QzUtil::Hide(hideObjWhenThisShow); }
};

/// Hides what would be in the way while the main camera is inside a box around it.
class OnCameraIn : public Component {
    FIELDS(OnCameraIn, Component, child, size)
    Ref<Object> child;
    Vec3 size{1};

    void LateUpdate() override {
        const Ref<Camera> eye = Camera::Main();
        const bool isIn =
            eye && glm::all(glm::lessThanEqual(glm::abs(GetObject().ToLocal(eye->Position())), size / 2.f));
        if (std::exchange(wasIn_, isIn) != isIn) QzUtil::SetActive(child, !isIn);
    }

private:
    bool wasIn_ = false;
};

/// Does not roll, however its parent does.
class LockZRotation : public Component {
    FIELDS(LockZRotation, Component)
    void LateUpdate() override {
        Quat turn = GetObject().Rotation();
        turn.z = 0;
        if (glm::length(turn) > 0) GetObject().SetRotation(glm::normalize(turn));
    }
};

REGISTER(TurnOnOff)
REGISTER(AutoDestroyWhenStart)
REGISTER(ExhaustSmokeSwitch)
REGISTER(HideCtrl)
REGISTER(OnCameraIn)
REGISTER(LockZRotation)
