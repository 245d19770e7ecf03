#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// A road without end below cars that stay where they are: its pieces come towards the viewer and begin anew far ahead.
class ScrollingRoad : public engine::Component {
    FIELDS(ScrollingRoad, engine::Component, speed, length)
public:
    float speed = 25;    // units a second
    float length = 100;  // from where a piece goes to where it comes back

    void Update() override;
};
