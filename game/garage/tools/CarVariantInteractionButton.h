#pragma once
#include <functional>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

class CarModelPart;
class CarWorkbench;
class PartHinge;

/// A button that floats over a place of the car: it chooses a look, opens a hinge or leads to the tasks. Its object
/// fills the display; the container follows the car.
class CarVariantInteractionButton : public engine::Component {
public:
    /// What the button is for decides how it looks.
    struct Look {
        FIELDS(Look, engine::Record, face, scale)
        engine::Ref<engine::Sprite> face;
        float scale = 1;
    };
    struct InitParams {
        engine::Ref<CarModelPart> carModelPart;
        engine::Vec3 positionToAttachTo{0}, forwardDirection{0, 0, 1};  // seen while this points to the camera
        bool alwaysShowHandle = false;                                  // or always, half transparent from behind
        std::string variantGroup;
        engine::Ref<PartHinge> partHinge;
        engine::Ref<engine::Sprite> sprite;  // none: the picture of the template
        std::function<void(CarVariantInteractionButton&)> onClick;
    };
    FIELDS(CarVariantInteractionButton, engine::Component, buyButtonContainer, faceImage, spriteImage, buttonCanvas,
           fix, choose, open, ButtonCallback_OnClick)

    engine::Ref<engine::Object> buyButtonContainer;
    engine::Ref<engine::Image> faceImage, spriteImage;
    engine::Ref<engine::CanvasGroup> buttonCanvas;
    Look fix, choose, open;  // buys a part, chooses a look, moves a hinge
    InitParams initParams;

    void InitCustom(const InitParams& params);
    /// Shows whether the hinge is open, and hides while that moves.
    void InitPartHinge(const InitParams& params);
    void RefreshPartHingeState();
    void SetPositionOfBuyButton();
    void HideButton();
    void ButtonCallback_OnClick() {
        if (initParams.onClick) initParams.onClick(*this);
    }

    void Update() override;

private:
    engine::Ref<CarWorkbench> workbench_;
    bool shouldBeActive_ = false;
    float touchedFor_ = 0;
    engine::Ref<engine::Sprite> ownSprite_;
};
