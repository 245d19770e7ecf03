#pragma once
#include "engine/core/Ease.h"
#include "engine/core/Fields.h"
#include "engine/core/Object.h"
#include "game/shared/math/QzMath.h"

/// A pose of a car's camera, and how far the player may turn away from it. Angles in degrees; horizontally, 0 looks
/// along the world's z.
struct CameraPose {
    FIELDS(CameraPose, engine::Record, settingsName, cameraDistance, verticalAngleRange, useHorizontalAngleRange,
           horizontalAngleRange, fov, startVerticalAngle, startHorizontalAngle, horizontalAngleSpeed,
           verticalAngleSpeed, enableRotationCenter, rotationCenter, changeAnglesAtStart, originalTransform,
           lookAtTrans)
    std::string settingsName;
    float cameraDistance = 0;  // along the view: below 0, for the camera stands behind the centre
    QzMath::FloatRange verticalAngleRange;
    bool useHorizontalAngleRange = false;
    QzMath::FloatRange horizontalAngleRange;  // around the start angle
    float fov = 33.1f;
    float startVerticalAngle = 0, startHorizontalAngle = 0;
    float horizontalAngleSpeed = 0, verticalAngleSpeed = 0;  // for each unit of the display
    bool enableRotationCenter = false;                       // else the camera turns around its rig
    engine::Vec3 rotationCenter{0};
    bool changeAnglesAtStart = false;               // else the player keeps looking from the same side
    engine::Ref<engine::Object> originalTransform;  // the marker that it was read from
    engine::Ref<engine::Object> lookAtTrans;        // is kept in view on the way there; none: the centre

    engine::Vec3 RotationCenter(const engine::Object& parent) const {
        return enableRotationCenter ? rotationCenter : parent.Position();
    }
};

struct CameraBlendSettings {
    FIELDS(CameraBlendSettings, engine::Record, blendDuration, blendCurve)
    float blendDuration = 0;
    engine::Curve blendCurve;
};
