// The home screen's buttons over the car: what can be fixed, what can be chosen, what opens.
#include <set>

#include "game/garage/AssembleCarScreen.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/tools/CarVariantInteractionButton.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

using namespace engine;

void AssembleCarScreen::InitScene(bool updateCamera) {
    const Ref<CarModel> car = scene()->carModel;
    QzUtil::Show(controls);
    StartReactingToClick();
    car->SetCollidersActive(true);
    car->InitExplodeAnimation();
    if (updateCamera) scene()->camera->SetStandardSettings();
    car->RefreshVisibilityOnParts();
    AddButtons();
    workbench->slider->Init(car);
    RefreshRedDot();
    QzUtil::SetActive(returnToCurrentCar, car->isPassed() && CarsDB::instance()->FixingCar());
    IsLoading = false;
    // Also when the game ended between the last part and the show.
    if (car->GetProgressState().isPassed() && !car->isPassed())
        Start(ShowSummary());
    else if (scene()->TryPlayIntroStory())
        OnPlayIntroSequence();
}

void AssembleCarScreen::AddButtons() {
    workbench->interactionItems.Clear();
    interactionButtons.clear();
    const auto add = [this] {
        return interactionButtons.emplace_back(workbench->interactionItems.Next<CarVariantInteractionButton>());
    };
    std::set<const void*> hinges;  // one may belong to several parts

    for (const Ref<CarModelPart>& part : scene()->carModel->parts) {
        const CarPartInfo& info = part->partInfo;
        if (part->shouldShow()) {
            if (const auto custom = info.customizationToShowAfterPurchase; custom && !custom->handles.empty())
                add()->InitCustom({.carModelPart = part,
                                   .positionToAttachTo = custom->handles[0]->Position(),
                                   .forwardDirection = custom->handles[0]->Rotation() * Vec3(0, 0, 1),
                                   .alwaysShowHandle = custom->alwaysShowHandle,
                                   .variantGroup = custom->groupName,
                                   .sprite = custom->sprite,
                                   .onClick = [this, custom](CarVariantInteractionButton&) {
                                       ChooseVariant(custom->groupName, custom);
                                   }});
            std::vector<Ref<PartHinge>> movable = info.hingesToTurnOnAfterPurchase;
            for (const auto& subpart : part->subparts) movable.push_back(subpart->subpartInfo.hinge);
            for (const Ref<PartHinge>& hinge : movable)
                if (hinge && hinges.insert(hinge.Identity()).second)
                    add()->InitPartHinge({.positionToAttachTo = hinge->handlePosition(),
                                          .forwardDirection = hinge->forwardDirection,
                                          .partHinge = hinge,
                                          .onClick = [hinge](CarVariantInteractionButton& button) {
                                              hinge->btn = &button;
                                              hinge->ChangeRotation();
                                          }});
        }
        const bool mayBeBuilt =
            std::ranges::all_of(info.mustBuildFirst, [](const auto& first) { return first->shouldShow(); });
        if (info.isUnlocked() && !info.isOwned() && mayBeBuilt && !part->worldButtonHandles.empty()) {
            const Ref<WorldButtonHandle> handle = part->worldButtonHandles[0];
            add()->InitCustom({.carModelPart = part,
                               .positionToAttachTo = handle->Position(),
                               .forwardDirection = handle->GetObject().Rotation() * Vec3(0, 0, 1),
                               .alwaysShowHandle = handle->alwaysShow,
                               .sprite = handle->sprite,
                               .onClick = [this](CarVariantInteractionButton&) { ButtonCallback_Tasks(); }});
        }
    }
    workbench->interactionItems.HideNotUsed();
}

void AssembleCarScreen::HideAllButtons() {
    QzUtil::Hide(workbench->slider);
    for (const auto& button : interactionButtons) button->HideButton();
}

void AssembleCarScreen::StopTouching() {
    HideAllButtons();
    StopReactingToClick();
    QzUtil::Hide(controls);
    scene()->carModel->SetCollidersActive(false);
}

void AssembleCarScreen::StartReactingToClick() {
    StopReactingToClick();
    workbench->inputHandler->onClick.Add(this, &AssembleCarScreen::OnInputHandlerClick);
}

void AssembleCarScreen::StopReactingToClick() {
    workbench->inputHandler->onClick.Remove({this, &AssembleCarScreen::OnInputHandlerClick});
}

/// A tap on the car chooses a look for what was touched.
void AssembleCarScreen::OnInputHandlerClick(Vec2 position) {
    if (!scene() || scene()->camera->IsMoving()) return;
    const CarModel& car = *scene()->carModel;
    const auto touched = car.colliders.Cast(car, scene()->camera->ScreenPointToRay(position));
    if (!touched) return;
    std::string group = touched->subpart ? touched->subpart->firstVariantGroup() : "";
    if (group.empty()) group = touched->part->firstVariantGroup();
    if (!group.empty()) ChooseVariant(group, {});
}

void AssembleCarScreen::ChooseVariant(const std::string& group, const Ref<CarModelCustomization>& customization) {
    const auto* variants = scene()->carModel->modelInfo.GetVariantGroup(group);
    if (variants && !work_) work_ = Start(DoChooseVariant(*variants, customization));
}

Routine AssembleCarScreen::DoChooseVariant(CarModelInfo::VariantGroup group, Ref<CarModelCustomization> customization) {
    StopTouching();
    if (customization) customization->OnVariationPanelOpen();
    co_await workbench->ChooseVariant(group);
    if (customization) customization->OnVariationPanelClose();
    InitScene(true);
}
