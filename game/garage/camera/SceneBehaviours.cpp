#include "game/garage/camera/SceneBehaviours.h"

#include "engine/core/Time.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/model/LookAlong.h"
#include "game/shared/QzUtil.h"

REGISTER(HideCtrl)
REGISTER(ExhaustSmokeSwitch)
REGISTER(OnCameraIn)
REGISTER(LockZRotation)
REGISTER(FaceCamera)
REGISTER(TurnOnOff)

using namespace engine;

/// The camera that looks at the car.
static Ref<Camera> Eye() {
    const auto scene = CarScene::Instance();
    return scene && scene->camera ? scene->camera->mainCamera : Camera::Main();
}

void HideCtrl::OnEnable() { QzUtil::Hide(hideObjWhenThisShow); }

void OnCameraIn::LateUpdate() {
    const Ref<Camera> eye = Eye();
    const bool isIn = eye && glm::all(glm::lessThan(glm::abs(GetObject().ToLocal(eye->Position())), size / 2.0f));
    QzUtil::SetActive(child, !isIn);
}

void LockZRotation::LateUpdate() {
    Quat turn = GetObject().Rotation();
    turn.z = 0;
    GetObject().SetRotation(glm::normalize(turn));
}

void FaceCamera::LateUpdate() {
    if (const Ref<Camera> eye = Eye()) GetObject().SetRotation(LookAlong(eye->Position() - Position()));
}

void TurnOnOff::OnEnable() { Switch(true); }

void TurnOnOff::Update() {
    left_ -= Time::Delta();
    if (left_ < 0) Switch(!isOn_);
}

void TurnOnOff::Switch(bool on) {
    isOn_ = on;
    left_ = on ? durationOn : durationOff;
    QzUtil::SetActive(transformsToControl, on);
}
