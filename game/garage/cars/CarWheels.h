#pragma once
#include <vector>

#include "engine/core/Object.h"

/// The wheels on a car that drives: they turn as far as it goes.
class CarWheels {
public:
    CarWheels() = default;
    explicit CarWheels(const engine::Object& car);
    void Roll(float distance) const;  // in metres, forwards

private:
    std::vector<engine::Ref<engine::Object>> wheels_;
};
