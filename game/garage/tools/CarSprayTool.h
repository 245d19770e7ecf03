#pragma once
#include <functional>

#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class CarWorkbench;
class PaintTransformation;

/// The player sprays a part with a finger, until enough of it is covered and the finger is lifted.
class CarSprayTool : public engine::Component {
    FIELDS(CarSprayTool, engine::Component, fillThreshold)
public:
    float fillThreshold = 0.35f;

    void Init(const engine::Ref<CarWorkbench>& workbench, const engine::Ref<PaintTransformation>& paint, std::function<void()> onDone);
};
