#pragma once
#include <vector>

#include "engine/core/Object.h"

class CarModel;
class CarModelSubpart;

/// The wheels of a car, old and new.
class CarWheels {
public:
    CarWheels() = default;
    explicit CarWheels(const CarModel& car);

    /// Forwards, about their axles.
    void Turn(float degrees) const;
    /// As they stood before they rolled.
    void TurnBack() const;
    int CountSeated() const;
    /// Whether one is in its seat above a place of the floor.
    bool StandsOn(engine::Vec3 world) const;

private:
    struct Wheel {
        engine::Ref<CarModelSubpart> subpart;
        engine::Quat rotation;
        bool IsSeated() const;
    };
    std::vector<Wheel> wheels_;
};
