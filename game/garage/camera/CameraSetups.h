#pragma once
#include "engine/render/Camera.h"
#include "game/garage/camera/CameraPose.h"

/// Marks a pose that bears its object's name: a camera, and the object at which that looks.
class CameraSettings : public engine::Component {
    FIELDS(CameraSettings, engine::Component, camera, lookAtTransform, changeAnglesAtStart, useHorizontalAngleRange,
           horizontalAngleRange)
    engine::Ref<engine::Camera> camera;
    engine::Ref<engine::Object> lookAtTransform;
    bool changeAnglesAtStart = true;
    bool useHorizontalAngleRange = false;
    QzMath::FloatRange horizontalAngleRange;

    /// None without one of the two.
    std::optional<CameraPose> LoadSettings() const;
    void Update() override;
};

/// The poses of a car; its children are their markers.
class CameraSetups : public engine::Component {
    FIELDS(CameraSetups, engine::Component, cameraSettings, roomName)
    std::vector<CameraPose> cameraSettings;  // none: they are read from the markers
    std::string roomName;                    // the car whose poses in the catalogue count as well
    std::string thisCameraName;              // of the own one that was found last

    /// Null when there is none of that name.
    const CameraPose* GetCarCamera(std::string_view cameraName);
    void LoadFromTransforms();

    void Awake() override {
        if (cameraSettings.empty()) LoadFromTransforms();
    }

    // --- the game itself calls none of these ---
    void HideAllCameras();
    /// After the objects were moved at which the markers look.
    void RefreshCarCameraSettings();
};

/// Angles of a direction in which something looks: around the vertical, and downwards.
engine::Vec2 AnglesOf(engine::Vec3 direction);
