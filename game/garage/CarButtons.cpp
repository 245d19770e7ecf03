// The home screen's buttons over the car: what can be fixed, what can be chosen, what opens.
#include <set>

#include "engine/core/Time.h"
#include "game/garage/AssembleCarScreen.h"
#include "game/garage/camera/CarCamera.h"
#include "game/garage/camera/ExplodeSlider.h"
#include "game/garage/cars/CarScene.h"
#include "game/garage/cars/ReturnToCurrentCar.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelColliders.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/PartFitting.h"
#include "game/garage/TasksButton.h"
#include "game/garage/tools/CarVariantInteractionButton.h"
#include "game/garage/tools/CarVariationPanel.h"
#include "game/garage/tools/CarVisualItemButton.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/input/InputHandler.h"
#include "game/shared/QzUtil.h"

using namespace engine;
using CarButton = CarVariantInteractionButton;

void AssembleCarScreen::InitScene(bool updateCamera) {
    const Ref<CarModel> car = scene()->carModel;
    QzUtil::Show(controlWidgets);
    StartReactingToClick();
    slider->Reset();
    car->SetCollidersActive(true);
    car->InitExplodeAnimation();
    tasksButton->Show(Fitting().BuildableTasks());
    if (updateCamera) scene()->camera->SetStandardSettings();
    car->RefreshVisibilityOnParts();
    AddButtons();
    slider->Init(this);
    QzUtil::Hide(slider);
    QzUtil::SetActive(explodeButton, car->explodeAnimation.hasParts());
    if (const auto back = GetInChildren<ReturnToCurrentCar>(true)) back->Init();
    IsLoading = false;
    // Also when the game ended between the last part and the show.
    if (car->GetProgressState().isPassed() && !car->isPassed())
        Fitting().Start(Fitting().ShowSummary());
    else if (scene()->TryPlayIntroStory())
        OnPlayIntroSequence();
}

void AssembleCarScreen::AddButtons() {
    visualItemsPool.Clear();
    variationInteractionItemsPool.Clear();
    uiButtons.clear();
    interactionButtons.clear();
    const auto add = [this] {
        return interactionButtons.emplace_back(variationInteractionItemsPool.Next<CarButton>());
    };
    std::set<const void*> handled;  // a hinge or a look may belong to several parts
    const auto isNew = [&](const auto& one) { return one && handled.insert(one.Identity()).second; };

    for (const Ref<CarModelPart>& part : scene()->carModel->parts) {
        CarPartInfo& info = part->partInfo;
        if (part->shouldShow()) {
            if (isNew(info.customizationToShowAfterPurchase))
                AddCustomButton(info.customizationToShowAfterPurchase, part);
            auto& hinges = info.hingesToTurnOnAfterPurchase;
            for (const auto& subpart : part->subparts)
                if (const auto own = subpart->subpartInfo.hinge; own && !std::ranges::count(hinges, own))
                    hinges.push_back(own);
            for (const Ref<PartHinge>& hinge : hinges)
                if (isNew(hinge))
                    add()->InitPartHinge({.screen = this,
                                          .positionToAttachTo = hinge->handlePosition(),
                                          .forwardDirection = hinge->ButtonDirection(),
                                          .partHinge = hinge,
                                          .onClick = [this](CarButton& button) { OnRotateSubpart(button); }});
        }
        if (info.isUnlocked() && !info.isOwned() && part->MayBeBuilt() && !part->worldButtonHandles.empty()) {
            const Ref<WorldButtonHandle> handle = part->worldButtonHandles[0];
            add()->InitCustom({.screen = this,
                               .carModelPart = part,
                               .positionToAttachTo = handle->Position(),
                               .forwardDirection = handle->GetObject().Rotation() * Vec3(0, 0, 1),
                               .alwaysShowHandle = handle->alwaysShow,
                               .sprite = handle->sprite,
                               .onClick = [this](CarButton&) { Fitting().ButtonCallback_Tasks(); }});
        }
    }
    for (const auto& customization : scene()->carModel->customizations)
        if (customization->alwaysShow && isNew(customization)) AddCustomButton(customization, {});
    variationInteractionItemsPool.HideNotUsed();
    visualItemsPool.HideNotUsed();
    SpreadButtons(1);
}

void AssembleCarScreen::AddCustomButton(const Ref<CarModelCustomization>& customization,
                                        const Ref<CarModelPart>& part) {
    interactionButtons.emplace_back(variationInteractionItemsPool.Next<CarButton>())
        ->InitCustom({.screen = this,
                      .carModelPart = part,
                      .positionToAttachTo = customization->handle().Position(),
                      .forwardDirection = customization->handle().Rotation() * Vec3(0, 0, 1),
                      .alwaysShowHandle = customization->alwaysShowHandle,
                      .customization = customization,
                      .sprite = customization->sprite,
                      .onClick = [this](CarButton& it) { OnChangeVariant(*it.variantGroup(), it.Customization()); }});
}

/// Where buttons would cover each other they step aside: by that `part` of the way, to glide while the car turns.
void AssembleCarScreen::SpreadButtons(float part) const {
    constexpr float apart = 82;
    std::vector<Ref<CarButton>> seen = interactionButtons;
    std::erase_if(seen, [](const auto& button) { return !button->buyButtonContanier->IsActiveSelf(); });
    std::vector<Vec3> goals;
    for (const auto& button : seen) goals.push_back(button->place);
    for (int pass = 0; pass < 8; ++pass)  // who steps aside may come close to another
        for (size_t i = 0; i < seen.size(); ++i)
            for (size_t j = 0; j < i; ++j) {
                const Vec3 way = goals[i] - goals[j];
                const float distance = std::max(glm::length(way), 0.01f);
                const Vec3 step = way / distance * std::max(apart - distance, 0.f) / 2.f;
                goals[i] += step;
                goals[j] -= step;
            }
    for (size_t i = 0; i < seen.size(); ++i)
        seen[i]->StepAside(glm::mix(seen[i]->aside, goals[i] - seen[i]->place, part));
}

void AssembleCarScreen::LateUpdate() { SpreadButtons(std::min(Time::Delta() * 10, 1.f)); }

void AssembleCarScreen::AddVisualItemButton(const Ref<CarModelPart>& part) {
    uiButtons.emplace_back(visualItemsPool.Next<CarVisualItemButton>())->Init(part, this);
}

void AssembleCarScreen::HideAllButtons() {
    QzUtil::Hide(slider);
    for (const auto& button : uiButtons) button->HideButton();
    for (const auto& button : interactionButtons) button->HideButton();
}

void AssembleCarScreen::StopTouching() {
    HideAllButtons();
    StopReactingToClick();
    QzUtil::Hide(controlWidgets);
    scene()->carModel->SetCollidersActive(false);
}

void AssembleCarScreen::StartReactingToClick() {
    StopReactingToClick();
    inputHandler->onClick.Add(this, &AssembleCarScreen::OnInputHandlerClick);
}

void AssembleCarScreen::StopReactingToClick() {
    inputHandler->onClick.Remove(this, &AssembleCarScreen::OnInputHandlerClick);
}

/// The slider comes and goes; the car is together without it.
void AssembleCarScreen::ButtonCallback_OnExplode() {
    if (Touches::IsDoubleClick()) return;
    slider->Reset();
    slider->SetActive(!slider->GetObject().IsActiveSelf());
}

/// A tap on the car chooses a look for what was touched.
void AssembleCarScreen::OnInputHandlerClick(Vec2 position) {
    if (!scene() || IsCameraMoving()) return;
    const auto touched = scene()->carModel->colliders->Raycast(scene()->camera->ScreenPointToRay(position));
    if (!touched) return;
    const auto* group = touched->subpart ? touched->subpart->firstVariantGroup() : nullptr;
    if (!group) group = touched->part->firstVariantGroup();
    if (group) OnChangeVariant(*group, {});
}

void AssembleCarScreen::OnChangeVariant(const CarModelInfo::VariantGroup& variantGroup,
                                        const Ref<CarModelCustomization>& customization) {
    slider->Reset();
    StopTouching();
    variationPanel->Show({.screen = this,
                          .variantGroup = variantGroup,
                          .onClosed =
                              [this, customization](CarVariationPanel& panel) {
                                  if (customization) customization->OnVariationPanelClose();
                                  OnVariantPanelClosed(panel);
                              },
                          .onChange = [this](CarVariationPanel& panel) { OnVariantPanelChanged(panel); },
                          .inputHandler = inputHandler});
    AnimateCameraInto(variantGroup.cameraName);
    if (customization) customization->OnVariationPanelOpen();
    ShowChange(variantGroup, 1);
}

void AssembleCarScreen::OnVariantPanelChanged(CarVariationPanel& panel) { ShowChange(panel.variantGroup(), 1); }

void AssembleCarScreen::OnVariantPanelClosed(CarVariationPanel& panel) {
    ShowChange(panel.variantGroup(), 0.4f);
    InitScene(true);
}

void AssembleCarScreen::OnRotateSubpart(CarButton& button) {
    const Ref<PartHinge> hinge = button.initParams.partHinge;
    if (!hinge) return;
    hinge->btn = &button;
    hinge->ChangeRotation();
}
