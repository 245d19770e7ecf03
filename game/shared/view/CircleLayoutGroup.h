#pragma once
#include "engine/ui/LayoutGroup.h"

namespace circle_layout {
ENUM(LayoutMode, int, Hypodispersion, Sector)
}

/// Places its children on a circle, evenly all around it or on a part of it.
class CircleLayoutGroup : public engine::LayoutGroup {
    FIELDS(CircleLayoutGroup, engine::LayoutGroup, mode, radius, initAngle, keepRadLen, keepRadLenVal, sectorAngle,
           sectorAlignCenter, sectorClockwise)
    using LayoutMode = circle_layout::LayoutMode;

    LayoutMode mode = LayoutMode::Hypodispersion;
    float radius = 100;
    float initAngle = 0;      // degrees; 0 is to the right, 90 upwards
    bool keepRadLen = false;  // in a sector: neighbours stand keepRadLenVal units apart, along the circle
    float keepRadLenVal = 0;
    float sectorAngle = 90;
    bool sectorAlignCenter = false;  // they gather in its middle
    bool sectorClockwise = true;     // which way the angles grow: upwards from the right, or the other way round

    /// The angle of the first child and the step to the next, in degrees.
    std::pair<float, float> Angles(int count) const;

protected:
    engine::Vec2 PlaceItems(std::vector<Item>& items, engine::Rect area) override;
};
