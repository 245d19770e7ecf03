#include "game/garage/camera/CameraSetups.h"

#include "engine/math/LookAlong.h"
#include "game/garage/cars/CarsDB.h"
#include "game/shared/QzUtil.h"

REGISTER(CameraSettings)
REGISTER(CameraSetups)

using namespace engine;

Vec2 AnglesOf(Vec3 direction) {
    const float length = glm::length(direction);
    if (length == 0) return Vec2(0);
    return {glm::degrees(std::atan2(direction.x, direction.z)),
            glm::degrees(std::asin(std::clamp(-direction.y / length, -1.0f, 1.0f)))};
}

std::optional<CameraPose> CameraSettings::LoadSettings() const {
    if (!camera || !lookAtTransform) return {};
    const Vec3 way = lookAtTransform->Position() - camera->Position();
    return CameraPose{.settingsName = Name(),
                      .cameraDistance = -glm::length(way),
                      .verticalAngleRange = {0, 45},
                      .useHorizontalAngleRange = useHorizontalAngleRange,
                      .horizontalAngleRange = useHorizontalAngleRange ? horizontalAngleRange : QzMath::FloatRange(),
                      .fov = camera->fieldOfView,
                      .startVerticalAngle = AnglesOf(way).y,
                      .startHorizontalAngle = AnglesOf(way).x,
                      .horizontalAngleSpeed = 0.2f,
                      .verticalAngleSpeed = 0.2f,
                      .enableRotationCenter = true,
                      .rotationCenter = lookAtTransform->Position(),
                      .changeAnglesAtStart = changeAnglesAtStart,
                      .originalTransform = &GetObject(),
                      .lookAtTrans = lookAtTransform};
}

void CameraSettings::Update() {
    if (camera && lookAtTransform)
        camera->GetObject().SetRotation(LookAlong(lookAtTransform->Position() - camera->Position()));
}

const CameraPose* CameraSetups::GetCarCamera(std::string_view cameraName) {
    const auto own = std::ranges::find(cameraSettings, cameraName, &CameraPose::settingsName);
    if (own == cameraSettings.end()) return CarsDB::instance()->GetCarCamera(roomName, cameraName);
    thisCameraName = cameraName;
    return &*own;
}

void CameraSetups::HideAllCameras() {
    for (const CameraPose& pose : cameraSettings) QzUtil::Hide(pose.originalTransform);
}

void CameraSetups::LoadFromTransforms() {
    cameraSettings.clear();
    for (const Ref<Object>& child : GetObject().Children()) {
        child->SetActive(false);
        if (const auto marker = child->Get<CameraSettings>())
            if (const auto pose = marker->LoadSettings()) cameraSettings.push_back(*pose);
    }
}

void CameraSetups::RefreshCarCameraSettings() {
    for (CameraPose& pose : cameraSettings)
        if (pose.originalTransform && pose.originalTransform->Children().size() > 1)
            pose.rotationCenter = pose.originalTransform->Children()[1]->Position();
}
