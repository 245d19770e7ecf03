#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

/// A road without end: its pieces begin anew far ahead once they lie behind. It runs below cars that stay where they
/// are, or stands still below one that drives.
class ScrollingRoad : public engine::Component {
    FIELDS(ScrollingRoad, engine::Component, speed, length, driven)
public:
    float speed = 25;                    // units a second
    float length = 100;                  // from where a piece goes to where it comes back
    engine::Ref<engine::Object> driven;  // the car that drives, if one does

    void Update() override;
};
