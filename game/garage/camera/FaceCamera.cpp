#include "game/garage/camera/FaceCamera.h"

#include "game/garage/camera/CarCamera.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/LookAlong.h"

REGISTER(FaceCamera)

using namespace engine;

void FaceCamera::LateUpdate() {
    const auto scene = CarScene::Instance();
    const Ref<Camera> eye = scene && scene->camera ? scene->camera->mainCamera : Camera::Main();
    if (eye) GetObject().SetRotation(LookAlong(eye->Position() - Position()));
}
