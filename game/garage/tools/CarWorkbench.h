#pragma once
#include "game/shared/ComponentPool.h"
#include "game/shared/hand/TutorialHandController.h"
#include "game/shared/input/InputHandler.h"

class CarCamera;
class CarConfirmPurchase;
class CarModel;
class CarSprayTool;
class CarVariationPanel;
class ExplodeSlider;
class ScrewdriverTool;

/// What the player works on the car with, and what floats over it: the template "CarWorkbench" of the kit, which the home
/// screen has on its canvas.
class CarWorkbench : public engine::Component {
    FIELDS(CarWorkbench, engine::Component, inputHandler, confirmPurchase, variationPanel, screwdriverTool, sprayTool, slider, tutorialHand,
           interactionItems)
public:
    engine::Ref<InputHandler> inputHandler;  // touches that reach the car
    engine::Ref<CarConfirmPurchase> confirmPurchase;
    engine::Ref<CarVariationPanel> variationPanel;
    engine::Ref<ScrewdriverTool> screwdriverTool;
    engine::Ref<CarSprayTool> sprayTool;
    engine::Ref<ExplodeSlider> slider;
    engine::Ref<TutorialHandController> tutorialHand;
    ComponentPool interactionItems;  // of CarVariantInteractionButton

    // The car that is worked on, once its scene has loaded.
    engine::Ref<CarModel> car;
    engine::Ref<CarCamera> camera;

    /// Where a place of the world is on the display; the origin while there is no car.
    engine::Vec3 TransformWorldCarPointToLocalUIPosition(engine::Vec3 world) const;
    bool IsFacingCamera(engine::Vec3 forward) const;
    /// Goes to the pose of that name, if this car has one.
    void AnimateCameraInto(std::string_view pose) const;
};
