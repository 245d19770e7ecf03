#pragma once
#include "engine/core/Routine.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/garage/tools/CarConfirmPurchase.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/hand/TutorialHandController.h"
#include "game/shared/input/InputHandler.h"

class CarCamera;
class CarModel;
class CarSprayTool;
class CarVariationPanel;
class ExplodeSlider;
class ScrewdriverTool;

/// What the player works on the car with, and what floats over it: the template "CarWorkbench" of the kit, which the
/// home screen has on its canvas.
class CarWorkbench : public engine::Component {
    FIELDS(CarWorkbench, engine::Component, inputHandler, confirmPurchase, variationPanel, screwdriverTool, sprayTool,
           slider, tutorialHand, tutorialHandSettings, interactionItems)
    engine::Ref<InputHandler> inputHandler;  // touches that reach the car
    engine::Ref<CarConfirmPurchase> confirmPurchase;
    engine::Ref<CarVariationPanel> variationPanel;
    engine::Ref<ScrewdriverTool> screwdriverTool;
    engine::Ref<CarSprayTool> sprayTool;
    engine::Ref<ExplodeSlider> slider;
    engine::Ref<TutorialHandController> tutorialHand;
    TutorialHandController::Settings tutorialHandSettings;
    ComponentPool interactionItems;  // of CarVariantInteractionButton

    // The car that is worked on, once its scene has loaded.
    engine::Ref<CarModel> car;
    engine::Ref<CarCamera> camera;

    /// Where a place of the world is on the display; the middle while there is no car.
    engine::Vec3 TransformWorldCarPointToLocalUIPosition(engine::Vec3 world) const;
    bool IsFacingCamera(engine::Vec3 forward) const;
    engine::Vec3 CameraUp() const;
    /// Goes to the pose of that name, if this car has one.
    void AnimateCameraInto(std::string_view pose) const;

    // --- steps of the work that wait for the player ---
    /// Until the drag was made.
    engine::Routine Confirm(CarConfirmPurchase::InitArguments drag);
    /// Until the panel is closed.
    engine::Routine ChooseVariant(CarModelInfo::VariantGroup group);

    /// One line of the car's character, which stays until the next or until it is stopped.
    void Say(const std::string& line) const;
    void StopTalking() const;
    /// A hand that taps at a place of the car.
    void ShowHand(engine::Vec3 world) const;
    void HideHand() const;

    /// A tool that stands at the car.
    template <class T> engine::Ref<T> Make(std::string_view layout) const {
        return MakeTool(layout)->template Get<T>();
    }

    void Awake() override;

private:
    engine::Ref<engine::Object> MakeTool(std::string_view layout) const;
};
