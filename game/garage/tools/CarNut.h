#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

/// A bolt that turns as it goes in, along its z axis.
class CarNut : public engine::Component {
    FIELDS(CarNut, engine::Component, screwInTransform, nutSize, rotationsTillLength)
    engine::Ref<engine::Object> screwInTransform;  // the part that turns
    float nutSize = 0.08f;                         // its length in the world
    float rotationsTillLength = 2;                 // turns for each length that it goes

    /// From 0, at `from`, to 1, at `to`.
    void SetRotateIn(engine::Vec3 from, engine::Vec3 to, float part);
};

/// The nuts of a car, which are used again and again.
class CarNutsPool {
public:
    engine::Ref<CarNut> NextNut(engine::Object& car, engine::Vec3 headTowards);
    void Clear();

private:
    std::vector<engine::Ref<CarNut>> nuts_;
    size_t used_ = 0;
};
