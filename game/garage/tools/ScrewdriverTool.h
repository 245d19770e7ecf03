#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class CarWorkbench;
class DrillModel;

/// Turns nuts while a finger is on the screen. The drill itself stands at the car, and is seen while it works; until
/// then a sign shows where it is wanted.
class ScrewdriverTool : public engine::Component {
    FIELDS(ScrewdriverTool, engine::Component, hint)
    engine::Ref<engine::Object> hint;

    engine::Ref<CarWorkbench> workbench;

    void Show();
    void Hide() { SetActive(false); }
    bool isPressed() const;
    /// Puts the drill to a nut.
    void Turn(engine::Vec3 position, engine::Vec3 forward);

    void OnDisable() override;

private:
    engine::Ref<DrillModel> drill_;
};
