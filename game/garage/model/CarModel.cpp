#include "game/garage/model/CarModel.h"

#include "engine/core/World.h"
#include "game/garage/authoring/VariantAuthoring.h"
#include "game/garage/model/CarModelColliders.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/model/Through.h"
#include "game/garage/story/StoryTimeline.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

REGISTER(CarModel)

using namespace engine;

void CarModel::InitializeParts() {
    for (const auto& connector : GetObject().GetAllInChildren<GeometryConnector>(true)) connector->Connect();
    parts.clear();
    for (const Ref<Object>& child : GetObject().Children()) {
        if (IsNamed(*child, "_ignore") || child->Get<CarModelColliders>()) continue;
        const Ref<CarModelPart> part = child->GetOrAdd<CarModelPart>();
        if (indexAsGroup) part->partInfo.groupIndex = int(parts.size());
        parts.push_back(part);
        part->Init(*this);
    }
    hinges = GetObject().GetAllInChildren<PartHinge>(true);
    for (const auto& setup : GetObject().GetAllInChildren<VariantGroupSetup>(true)) setup->Apply();
    for (const auto& swap : GetObject().GetAllInChildren<MaterialVariation>(true)) swap->Apply();
    customizations = GetObject().GetAllInChildren<CarModelCustomization>(true);
    for (const auto& customization : customizations)
        if (const auto setup = customization->Get<VariantGroupSetup>();
            setup && customization->variantGroup.name.empty())
            customization->variantGroup = setup->Group();
    InitPhysics();
}

Ref<CarModelColliders> CarModel::GetOrCreateCarModelColliders() {
    if (colliders) return colliders;
    for (const Ref<Object>& child : GetObject().Children())
        if (const auto found = child->Get<CarModelColliders>()) return found;
    return NewObject("ColliderRootTransform", &GetObject())->Add<CarModelColliders>();
}

void CarModel::InitPhysics() {
    colliders = GetOrCreateCarModelColliders();
    colliders->Init(*this);
}

void CarModel::SetCollidersActive(bool active) { QzUtil::SetActive(colliders, active); }

void CarModel::InitForRuntime() {
    modelInfo.Init(roomBackend());
    for (const auto& customization : customizations) customization->variantGroup.Init(roomBackend());
    for (const auto& part : parts) part->InitForRuntime();
    if (isPassed())
        for (const auto& part : parts)
            if (!part->partInfo.isDefault) part->partInfo.SetOwned(true);
    RefreshVisibilityOnParts();
    InitExplodeAnimation();
}

CarModel::Parts CarModel::AvailablePartsAsTasks() const {
    Parts available;
    for (const auto& part : parts)
        if (!part->partInfo.isOwned() && part->partInfo.isUnlocked()) available.push_back(part);
    return available;
}

CarModel::ProgressState CarModel::GetProgressState() const {
    ProgressState state;
    for (const auto& part : parts) {
        if (part->partInfo.isDefault) continue;
        ++state.total;
        state.completed += part->partInfo.isOwned();
    }
    return state;
}

int CarModel::GetProgress() const {
    const ProgressState state = GetProgressState();
    return state.isPassed() ? 100 : state.completed * 100 / state.total;
}

bool CarModel::IsAllElementsPickedUpInGroup(int groupIndex) const {
    return std::ranges::all_of(
        parts, [&](const auto& part) { return part->partInfo.groupIndex != groupIndex || part->partInfo.isOwned(); });
}

int CarModel::SelectedIndexForVariantGroup(std::string_view name) const {
    const auto* group = modelInfo.GetVariantGroup(name);
    return group ? group->selectedVariationIndex() : 0;
}

void CarModel::RefreshVisibilityOnParts() {
    for (const auto& part : parts) part->SetActiveIfOwned();
}

CarModel::Subparts CarModel::AllOwnedSubpartsInVariantGroup(const CarModelInfo::VariantGroup& group) const {
    Subparts found;
    for (const auto& part : parts) {
        if (!part->partInfo.isOwned()) continue;
        const bool whole = std::ranges::count(part->partInfo.animateChangeWithVariations, group.name);
        for (const auto& subpart : part->subparts)
            if (whole || subpart->HasVariantForGroup(group)) found.push_back(subpart);
    }
    return found;
}

void CarModel::ShowChange() {
    animation = DoShowChange();
    animation.Step();
}

Routine CarModel::DoShowChange() {
    return Through(CarModelSubpart::blinkSettings().inDuration,
                   [this](float time) { GetObject().SetLocalScale(glm::mix(1.025f, 1.0f, time)); });
}
