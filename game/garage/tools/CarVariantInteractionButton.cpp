#include "game/garage/tools/CarVariantInteractionButton.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

REGISTER(CarVariantInteractionButton)

using namespace engine;

void CarVariantInteractionButton::Init(const InitParams& params) {
    initParams = params;
    shouldBeActive = bShowPartHinge = true;
    SetPositionOfBuyButton();
    if (params.sprite) spriteImage->sprite = params.sprite;
}

void CarVariantInteractionButton::InitSmall(const InitParams& params, const Ref<Sprite>& face, float scale) {
    Init(params);
    QzUtil::Hide(messageTransform);
    faceImage->sprite = face;
    buttonCanvas->GetObject().SetLocalScale(scale);
}

void CarVariantInteractionButton::InitCustom(const InitParams& params) {
    InitSmall(params, params.customization ? chooseFace : fixFace, 0.55f);
    ShowSprite(params.sprite);
}

void CarVariantInteractionButton::InitPartHinge(const InitParams& params) {
    InitSmall(params, hingeFace, 0.5f);
    RefreshPartHingeState();
}

void CarVariantInteractionButton::ShowSprite(const Ref<Sprite>& sprite) {
    QzUtil::SetActive(defaultImage, !sprite);
    QzUtil::SetActive(spriteImage, bool(sprite));
    if (sprite) spriteImage->sprite = sprite;
}

void CarVariantInteractionButton::RefreshPartHingeState() {
    const Ref<PartHinge>& hinge = initParams.partHinge;
    if (!hinge) return;
    initParams.positionToAttachTo = hinge->handlePosition();
    bShowPartHinge = !hinge->isOn;
    ShowSprite(hinge->isOpen ? hinge->onSprite : hinge->offSprite);
    SetPositionOfBuyButton();
}

Ref<CarModelCustomization> CarVariantInteractionButton::Customization() const { return initParams.customization; }

const CarModelInfo::VariantGroup* CarVariantInteractionButton::variantGroup() const {
    return Customization() ? &Customization()->variantGroup : nullptr;
}

void CarVariantInteractionButton::SetPositionOfBuyButton() {
    const CarWorkbench& screen = *initParams.screen;
    const bool isFacing = screen.IsFacingCamera(initParams.forwardDirection);
    const bool isShown =
        shouldBeActive && bShowPartHinge && !screen.slider->isExploded() && (isFacing || initParams.alwaysShowHandle);
    QzUtil::SetActive(buyButtonContanier, isShown);
    if (!isShown) return;
    place = screen.TransformWorldCarPointToLocalUIPosition(initParams.positionToAttachTo);
    StepAside(aside);
    buttonCanvas->SetAlpha(isFacing ? 1 : 0.5f);
}

void CarVariantInteractionButton::StepAside(Vec3 way) {
    aside = way;
    buyButtonContanier->SetLocalPosition(place + aside);
}

void CarVariantInteractionButton::HideButton() {
    shouldBeActive = false;
    QzUtil::Hide(buyButtonContanier);
}

/// Follows the car, and leaves the view free for a finger that stays.
void CarVariantInteractionButton::Update() {
    touchedFor_ = Input::TouchCount() ? touchedFor_ + Time::RealDelta() : 0;
    if (touchedFor_ > 1) return QzUtil::Hide(buyButtonContanier);
    if (!shouldBeActive) return;
    if (initParams.partHinge)
        RefreshPartHingeState();  // stories and purchases move it too
    else
        SetPositionOfBuyButton();
}
