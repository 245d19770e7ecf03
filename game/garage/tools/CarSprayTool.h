#pragma once
#include <functional>

#include "engine/core/Routine.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "game/shared/input/InputHandler.h"

class CarWorkbench;
class DrillModel;
class PaintTransformation;

/// The player sprays a part with a finger, until enough of it is covered and the finger is lifted. Its object fills the
/// display and takes the touches.
class CarSprayTool : public engine::Component {
    FIELDS(CarSprayTool, engine::Component, inputHandler, fillBar, fillText, guidePanel, fillThreshold, viewportBounds,
           viewportSpeed)
    engine::Ref<CarWorkbench> workbench;
    engine::Ref<InputHandler> inputHandler;
    engine::Ref<engine::Slider> fillBar;
    engine::Ref<engine::Label> fillText;
    engine::Ref<engine::Object> guidePanel;  // shows the very first time what to do
    float fillThreshold = 0.35f;
    engine::Vec2 viewportBounds{0.5f, 0.9f};  // nearer to the edges of the display, a finger turns the car
    engine::Vec2 viewportSpeed{500, 250};

    void Init(const engine::Ref<PaintTransformation>& paint, std::function<void()> onDone);

    void Update() override;
    void OnDisable() override;

private:
    void Spray(engine::Vec2 finger);
    void TurnCar(engine::Vec2 finger) const;
    void UpdateFill();
    engine::Routine Finish();

    engine::Ref<PaintTransformation> paint_;
    std::function<void()> onDone_;
    engine::Ref<DrillModel> tool_;
    engine::Vec2 last_{0};
    bool isSpraying_ = false, isDone_ = false;
    float filled_ = 0, distance_ = 4;  // from the camera to what is under the finger
};
