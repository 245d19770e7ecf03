#pragma once
#include "engine/core/Fields.h"
#include "engine/core/Object.h"

class CarScene;
class DrillModel;
class InputHandler;

/// Tells while a finger is on the screen, and keeps the drill that stands at the car for that time.
class ScrewdriverTool : public engine::Component {
    FIELDS(ScrewdriverTool, engine::Component, buttonTransform, drillModelTemplate)
    struct PressArguments {
        bool isPressed = false;
    };
    struct InitArguments {
        std::function<void(PressArguments)> onPress;  // in every frame of a press
        engine::Ref<InputHandler> inputHandler;
        engine::Ref<CarScene> carScene;
    };

    engine::Ref<engine::Object> buttonTransform;     // asks for the press
    std::string drillModelTemplate = "tools/Drill";  // a layout

    void Init(InitArguments arguments);
    bool isPressed() const;
    engine::Ref<DrillModel> GetDrillModel(const engine::Ref<CarScene>& carScene);
    /// At a place of the display, unless the player presses already.
    void ShowHint(engine::Vec3 place);
    void Hide();

    void Update() override;
    void OnDisable() override;

private:
    InitArguments initArguments;
    engine::Ref<DrillModel> drillModel_;
};
