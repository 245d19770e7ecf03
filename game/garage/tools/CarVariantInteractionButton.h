#pragma once
#include <functional>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/garage/model/CarModelInfo.h"

class CarModelCustomization;
class CarModelPart;
class CarWorkbench;
class PartHinge;

/// A button that floats over a place of the car: it chooses a look, opens a hinge or leads to the tasks. Its object
/// fills the display; the container follows the car.
class CarVariantInteractionButton : public engine::Component {
public:
    struct InitParams {
        engine::Ref<CarWorkbench> screen;
        engine::Ref<CarModelPart> carModelPart;
        engine::Vec3 positionToAttachTo{0}, forwardDirection{0, 0, 1};  // seen while this points to the camera
        bool alwaysShowHandle = false;                                  // or always, half transparent from behind
        engine::Ref<CarModelCustomization> customization;
        engine::Ref<PartHinge> partHinge;
        engine::Ref<engine::Sprite> sprite;
        std::function<void(CarVariantInteractionButton&)> onClick;

        void CallOnClick(CarVariantInteractionButton& button) const {
            if (const auto call = onClick) call(button);  // which may give the button another meaning
        }
    };
    FIELDS(CarVariantInteractionButton, engine::Component, messageTransform, messageLabel, buyButtonContanier,
           spriteImage, buttonCanvas, defaultImage, faceImage, fixFace, chooseFace, hingeFace, ButtonCallback_OnClick)

    engine::Ref<engine::Object> messageTransform;  // a bubble, which only the plain form leaves as it is
    engine::Ref<engine::Label> messageLabel;
    engine::Ref<engine::Object> buyButtonContanier;
    engine::Ref<engine::Image> spriteImage, faceImage;
    engine::Ref<engine::CanvasGroup> buttonCanvas;
    engine::Ref<engine::Object> defaultImage;
    engine::Ref<engine::Sprite> fixFace, chooseFace, hingeFace;  // tell what it is for
    InitParams initParams;
    engine::Vec3 place{0}, aside{0};  // of what it belongs to; and from there, to cover no other button

    void Init(const InitParams& params);
    void InitCustom(const InitParams& params);
    /// Shows whether the hinge is open, and hides while that moves.
    void InitPartHinge(const InitParams& params);
    void RefreshPartHingeState();
    void SetPositionOfBuyButton();
    void StepAside(engine::Vec3 way);
    void HideButton();
    void ButtonCallback_OnClick() { initParams.CallOnClick(*this); }

    engine::Ref<CarModelCustomization> Customization() const;
    const CarModelInfo::VariantGroup* variantGroup() const;

    void Update() override;

private:
    void InitSmall(const InitParams& params, const engine::Ref<engine::Sprite>& face, float scale);
    void ShowSprite(const engine::Ref<engine::Sprite>& sprite);

    bool shouldBeActive = false, bShowPartHinge = true;
    float touchedFor_ = 0;
};
