#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class PartHinge;

/// The shadows below a car that drives, and its exhaust.
class CarShadowCtrl : public engine::Component {
    FIELDS(CarShadowCtrl, engine::Component, shadows, partHinge, carBodyShadow)
    std::vector<engine::Ref<engine::Object>> shadows;  // of the wheels
    std::vector<engine::Ref<PartHinge>> partHinge;     // what these show while open is the exhaust's
    engine::Ref<engine::Object> carBodyShadow;

    /// Lays all of them on the ground.
    void ResetAllWheelsShadow();
    void CarExhaustSwitch(bool isOpen);
    /// From here on they go with the car.
    void SetWheelsShadowParentToCar();
};
