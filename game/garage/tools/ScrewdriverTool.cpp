/*
 * Passes each frame of a press on to the callback given to Init, and lends out one drill model
 * that is made on first demand and hidden again with the tool. Init has to come first, since the
 * input handler and the callback arrive in its arguments.
 */
#include "game/garage/tools/ScrewdriverTool.h"

#include "game/garage/cars/CarScene.h"
#include "game/garage/tools/DrillModel.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/QzUtil.h"

REGISTER(ScrewdriverTool)

using namespace engine;

void ScrewdriverTool::Init(InitArguments arguments) {
    initArguments = std::move(arguments);
    if (initArguments.inputHandler) initArguments.inputHandler->Clear();
    SetActive(true);
    QzUtil::Hide(buttonTransform);
    QzUtil::Hide(drillModel_);
}

bool ScrewdriverTool::isPressed() const {
    return initArguments.inputHandler && initArguments.inputHandler->IsAnyDown();
}

void ScrewdriverTool::Update() {
    if (isPressed() && initArguments.onPress) initArguments.onPress({true});
}

Ref<DrillModel> ScrewdriverTool::GetDrillModel(const Ref<CarScene>& carScene) {
    if (!drillModel_) drillModel_ = carScene->CreateFromTemplate<DrillModel>(drillModelTemplate);
    return drillModel_;
}

void ScrewdriverTool::ShowHint(Vec3 place) {
    // The hint is switched afresh at each call, so a call made while a finger is down hides it.
    QzUtil::SetActive(buttonTransform, !isPressed());
    buttonTransform->SetLocalPosition(place);
}

void ScrewdriverTool::Hide() {
    initArguments.onPress = {};
    SetActive(false);
}

void ScrewdriverTool::OnDisable() { QzUtil::Hide(drillModel_); }
