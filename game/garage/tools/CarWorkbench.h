#pragma once
#include "engine/core/Routine.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModelInfo.h"
#include "game/shared/ComponentPool.h"

class CarCamera;
class CarConfirmPurchase;
class CarScene;
class CarSprayTool;
class CarVariationPanel;
class ExplodeSlider;
class InputHandler;
class ScrewdriverTool;
class TutorialHandController;

/// The half of the home screen that the car and the tools know: what the player works with, and what floats over the
/// car. The template "CarTools" of the kit holds its objects.
class CarWorkbench : public engine::Component {
    FIELDS(CarWorkbench, engine::Component, inputHandler, confirmPurchase, variationPanel, screwdriverTool, sprayTool,
           slider, tutorialHand, visualItemsPool, variationInteractionItemsPool, blockMask, showGuideDelay)
    struct LoadedAsset {
        std::string name;
        CarsDB::Car* loadedCar = nullptr;
        engine::Ref<CarScene> sceneBehaviour;
    };

    engine::Ref<InputHandler> inputHandler;  // touches that reach the car
    engine::Ref<CarConfirmPurchase> confirmPurchase;
    engine::Ref<CarVariationPanel> variationPanel;
    engine::Ref<ScrewdriverTool> screwdriverTool;
    engine::Ref<CarSprayTool> sprayTool;
    engine::Ref<ExplodeSlider> slider;
    engine::Ref<TutorialHandController> tutorialHand;
    ComponentPool visualItemsPool, variationInteractionItemsPool;
    engine::Ref<engine::Object> blockMask;  // no touches while the camera travels
    float showGuideDelay = 0;               // as long as it travelled last

    LoadedAsset activeRoom;  // empty until the first car has loaded
    engine::Ref<CarScene> scene() const { return activeRoom.sceneBehaviour; }
    /// Work begins on a car whose scene has loaded.
    void SetRoom(LoadedAsset room);

    /// Where a place of the world is on the display; the middle while there is no car.
    engine::Vec3 TransformWorldCarPointToLocalUIPosition(engine::Vec3 worldPoint) const;
    bool IsFacingCamera(engine::Vec3 forward) const;
    bool IsCameraMoving() const;
    engine::Vec3 CameraUp() const;
    /// Goes to the pose of that name, if this car has one.
    void AnimateCameraInto(std::string_view pose) const;
    void ShowBlockMask();
    void HideBlockMask();
    /// The car goes: nothing waits for the player any more.
    void PutToolsAway();

    /// Offers the looks of a group until the panel is closed.
    engine::Routine ChooseVariant(CarModelInfo::VariantGroup group);
    /// What the group has a say in hops.
    void ShowChange(const CarModelInfo::VariantGroup& group, float scale) const;

    /// One line of the car's character, which stays until the next or until it is stopped.
    void Say(const std::string& line) const;
    void StopTalking() const;
    /// A hand that taps at a place of the display. While it is there, this takes it to another one.
    void ShowHand(engine::Vec3 place) const;
    void HideHand() const;

private:
    engine::Ref<CarCamera> Camera() const;
};
