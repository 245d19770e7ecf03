#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

/// Shows what is below its object only inside its rectangle or, when `shaped`, where the Image beside it is opaque.
/// Touches outside the rectangle miss what is cut off.
class Mask : public Component {
    FIELDS(Mask, Component, shaped, margin)
public:
    bool shaped = false;
    Vec4 margin{0};  // how far beyond the rectangle: left, bottom, right, top

    Rect Area() const;
};

}  // namespace engine
