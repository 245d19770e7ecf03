#include "game/garage/tools/CarVariantInteractionButton.h"

#include "engine/core/Time.h"
#include "engine/input/Input.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

REGISTER(CarVariantInteractionButton)

using namespace engine;

void CarVariantInteractionButton::InitCustom(const InitParams& params) {
    initParams = params;
    shouldBeActive_ = true;
    workbench_ = GetInParents<CarWorkbench>();
    if (!ownSprite_) ownSprite_ = spriteImage->sprite;
    spriteImage->sprite = params.sprite ? params.sprite : ownSprite_;
    const Look& look = params.partHinge ? open : params.variantGroup.empty() ? fix : choose;
    faceImage->sprite = look.face;
    buyButtonContainer->SetLocalScale(look.scale);
    SetPositionOfBuyButton();
}

void CarVariantInteractionButton::InitPartHinge(const InitParams& params) {
    InitCustom(params);
    RefreshPartHingeState();
}

void CarVariantInteractionButton::RefreshPartHingeState() {
    const Ref<PartHinge>& hinge = initParams.partHinge;
    if (!hinge) return;
    initParams.positionToAttachTo = hinge->handlePosition();
    const auto& sprite = hinge->isOpen ? hinge->onSprite : hinge->offSprite;
    if (sprite) spriteImage->sprite = sprite;
    SetPositionOfBuyButton();
}

void CarVariantInteractionButton::SetPositionOfBuyButton() {
    const bool isFacing = workbench_->IsFacingCamera(initParams.forwardDirection);
    const bool moves = (initParams.partHinge && initParams.partHinge->isOn) || workbench_->slider->isExploded();
    QzUtil::SetActive(buyButtonContainer, shouldBeActive_ && !moves && (isFacing || initParams.alwaysShowHandle));
    buyButtonContainer->SetLocalPosition(
        workbench_->TransformWorldCarPointToLocalUIPosition(initParams.positionToAttachTo));
    buttonCanvas->SetAlpha(isFacing ? 1 : 0.5f);
}

void CarVariantInteractionButton::HideButton() {
    shouldBeActive_ = false;
    QzUtil::Hide(buyButtonContainer);
}

/// Follows the car, and leaves the view free for a finger that stays.
void CarVariantInteractionButton::Update() {
    touchedFor_ = Input::TouchCount() ? touchedFor_ + Time::RealDelta() : 0;
    if (touchedFor_ > 1)
        QzUtil::Hide(buyButtonContainer);
    else if (workbench_)
        SetPositionOfBuyButton();
}
