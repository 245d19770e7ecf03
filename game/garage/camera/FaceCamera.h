#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

/// Turns its front to the camera that looks at the car.
class FaceCamera : public engine::Component {
    FIELDS(FaceCamera, engine::Component)
    void LateUpdate() override;
};
