#pragma once
#include "engine/core/Fields.h"

namespace Match3Core {

/// Turns its object, in degrees a second.
class Rotate : public engine::Component {
    FIELDS(Rotate, engine::Component, speed)
public:
    float speed = 3;
    void Update() override;
};

}  // namespace Match3Core
