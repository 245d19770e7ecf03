#pragma once
#include "engine/render/Camera.h"

class PartHinge;

/// On the wheels of a car: its shadows on the ground and its exhaust, for when it drives.
class CarShadowCtrl : public engine::Component {
    FIELDS(CarShadowCtrl, engine::Component, shadows, movingCam, partHinge, carBodyShadow)
public:
    std::vector<engine::Ref<engine::Object>> shadows;  // of the wheels
    engine::Ref<engine::Camera> movingCam;
    std::vector<engine::Ref<PartHinge>> partHinge;  // those that let smoke out
    engine::Ref<engine::Object> carBodyShadow;

    /// Onto the road.
    void ResetAllWheelsShadow();
    void CarExhaustSwitch(bool isOpen);
    void SetWheelsShadowParentToCar();
};
