/*
 * Turns its object towards the main camera in LateUpdate; without a camera the rotation stays.
 */
#include "game/garage/camera/FaceCamera.h"

#include "engine/math/LookAlong.h"
#include "engine/render/Camera.h"

REGISTER(FaceCamera)

using namespace engine;

void FaceCamera::LateUpdate() {
    if (const Ref<Camera> eye = Camera::Main()) GetObject().SetRotation(LookAlong(eye->Position() - Position()));
}
