#include "game/garage/model/CarModelPart.h"

#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/tools/CarConfirmPurchase.h"
#include "game/garage/tools/CarVariationPanel.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PaintTransformation.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

REGISTER(CarModelPart)
REGISTER(WorldButtonHandle)

using namespace engine;

void CarModelPart::Init(CarModel& car) {
    model = &car;
    partInfo.name = Name();
    partInfo.carModel = &car;
    subparts.clear();
    paintTransformations.clear();
    worldButtonHandles = GetObject().GetAllInChildren<WorldButtonHandle>(true);
    const auto children = GetObject().Children();
    for (const Ref<Object>& child : children) {
        if (IsNamed(*child, "_collider"))
            child->SetActive(false);
        else if (IsNamed(*child, "_handle") || IsNamed(*child, "_ignore") || IsNamed(*child, "_hinge"))
            continue;
        else if (const auto paint = child->Get<PaintTransformation>()) {
            paintTransformations.push_back(paint);
            paint->SetActive(false);
        } else {
            subparts.push_back(child->GetOrAdd<CarModelSubpart>());
            subparts.back()->Init(*this);
        }
    }
}

void CarModelPart::InitForRuntime() {
    auto& opened = partInfo.hingesToTurnOnAfterPurchase;
    for (size_t i = 0; i < std::min(opened.size(), subparts.size()); ++i) subparts[i]->MoveBy(*opened[i]);
    for (const auto& subpart : subparts)
        if (subpart->subpartInfo.hinge) subpart->MoveBy(*subpart->subpartInfo.hinge);
}

bool CarModelPart::shouldShow() const {
    const auto any = [](const CarPartInfo::Parts& parts, auto&& holds) {
        return std::ranges::any_of(parts, [&](const auto& part) { return part && holds(*part); });
    };
    return partInfo.isOwned() &&
           !any(partInfo.showOnlyWhenUnlocked, [](const CarModelPart& part) { return !part.partInfo.isUnlocked(); }) &&
           !any(partInfo.hideWhenAnyShowing, [](const CarModelPart& part) { return part.shouldShow(); }) &&
           !any(partInfo.hideWhenNotActive, [](const CarModelPart& part) { return !part.shouldShow(); }) &&
           !any(partInfo.hideWhenAnyActive, [](const CarModelPart& part) { return part.partInfo.isOwned(); });
}

void CarModelPart::SetActiveIfOwned() {
    SetActive(shouldShow());
    for (const auto& subpart : subparts) subpart->Show();
    if (partInfo.customizationToShowAfterPurchase) ApplyColors(partInfo.customizationToShowAfterPurchase->groupName);
    for (const std::string& group : partInfo.animateChangeWithVariations) ApplyColors(group);
}

/// Puts the materials and the colour on that were chosen for a group, wherever they are seen.
void CarModelPart::ApplyColors(std::string_view groupName) {
    const auto* group = model->modelInfo.GetVariantGroup(groupName);
    const auto* variation = group ? group->Selected() : nullptr;
    if (!variation) return;
    Color color;
    std::vector<MaterialChangeByTag> changes;
    if (const auto& presets = variation->changeColor.presetColors; !presets.empty()) {
        const size_t chosen = size_t(group->selectedColorIndex(group->selectedVariationIndex()));
        const auto& preset = presets[chosen < presets.size() ? chosen : 0];
        color = preset.color;
        changes = preset.changesByTag;
    }
    changes.insert(changes.end(), variation->changesByTag.begin(), variation->changesByTag.end());
    for (const auto& subpart : subparts)
        for (const MaterialChangeByTag& change : changes) subpart->Apply(change, color);
}

std::string CarModelPart::firstVariantGroup() const {
    for (const auto& subpart : subparts)
        if (std::string group = subpart->firstVariantGroup(); !group.empty()) return group;
    return partInfo.animateChangeWithVariations.empty() ? "" : partInfo.animateChangeWithVariations[0];
}

void CarModelPart::SetExplodeOffset(float time) {
    isExploded = time > 0;
    for (const auto& subpart : subparts)
        subpart->SetExplodeOffset(time, CarsDB::instance()->explosionSettings.distanceFromCenter);
}

void CarModelPart::ShowSubpartsIfRemoving() {
    for (const auto& subpart : subparts)
        if (subpart->subpartInfo.removing) subpart->Show(true);
}

void CarModelPart::HideSubparts() {
    for (const auto& subpart : subparts) subpart->Hide();
}

// --- fitting ---

Routine CarModelPart::AnimateIn(Ref<CarWorkbench> workbench) {
    HideSubparts();
    if (partInfo.confirmEachSubpart) {
        ShowSubpartsIfRemoving();
        for (const auto& subpart : subparts) {
            workbench->AnimateCameraInto(subpart->subpartInfo.cameraName);
            if (subpart->subpartInfo.removing)
                co_await RemoveSubpart(workbench, subpart);
            else
                co_await FitSubpart(workbench, subpart);
        }
    } else {
        std::vector<Routine> all;
        for (const auto& subpart : subparts)
            all.push_back(subpart->InAnimation(partInfo.delaySubpartAnimation * float(all.size())));
        co_await All(std::move(all));
        for (const auto& subpart : subparts)
            if (subpart->HasNutAnimations()) co_await subpart->ShowNutAnimations(workbench);
    }
    if (partInfo.variantGroupsToShowAfterPurchase_.empty()) co_return;
    if (const auto* group = model->modelInfo.GetVariantGroup(partInfo.variantGroupsToShowAfterPurchase_[0]))
        co_await workbench->ChooseVariant(*group);
}

Routine CarModelPart::FitSubpart(Ref<CarWorkbench> workbench, Ref<CarModelSubpart> subpart) {
    const CarSubPartInfo& info = subpart->subpartInfo;
    if (!info.toSayBefore.empty()) workbench->Say(info.toSayBefore[0]);
    subpart->SetOffsetPosition(0);
    CarConfirmPurchase::InitArguments drag{
        .displayName = subpart->displayName(),
        .sprite = worldButtonHandles.empty() ? nullptr : worldButtonHandles[0]->sprite,
        .buttonHandlePosition = subpart->buttonHandlePosition(),
        .directionHandlePosition = subpart->floatingHandlePosition()};
    if (info.showAtStart) {
        subpart->Show(true);
        subpart->SetOffsetPosition();
    }
    if (info.directControl) {
        drag.confirmOnTheWay = true;
        drag.onDrag = [workbench, subpart](float part) {
            subpart->SetOffsetPosition(std::max(part, 0.1f));  // the last bit it goes by itself
            if (subpart->subpartInfo.hideToSayWhenWorking) workbench->StopTalking();
        };
    }
    co_await workbench->Confirm(drag);
    workbench->StopTalking();
    subpart->Show();
    if (info.directControl)
        co_await subpart->InAnimationOffset();
    else
        co_await subpart->InAnimation(0);
    if (info.showChangeAnimAfterIn) co_await subpart->DoShowChange(1);
    if (subpart->HasNutAnimations()) co_await subpart->ShowNutAnimations(workbench);
}

Routine CarModelPart::RemoveSubpart(Ref<CarWorkbench> workbench, Ref<CarModelSubpart> subpart) {
    const CarSubPartInfo& info = subpart->subpartInfo;
    co_await subpart->ShowRemoveNutAnimations(workbench);
    if (!info.toSayBeforeWork.empty()) workbench->Say(info.toSayBeforeWork[0]);
    CarConfirmPurchase::InitArguments drag{
        .displayName = subpart->displayName(),
        .sprite = worldButtonHandles.empty() ? nullptr : worldButtonHandles[0]->sprite,
        .buttonHandlePosition = subpart->floatingHandlePosition(),
        .directionHandlePosition = subpart->buttonHandlePosition()};
    if (info.directControl) {
        drag.confirmOnTheWay = true;
        drag.onDrag = [subpart](float part) { subpart->SetOffsetPosition(1 - std::max(part, 0.1f)); };
    }
    co_await workbench->Confirm(drag);
    workbench->StopTalking();
    subpart->Show();  // an old piece goes with that
}
