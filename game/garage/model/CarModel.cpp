#include "game/garage/model/CarModel.h"

#include "engine/core/Time.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/tools/PartHinge.h"

REGISTER(CarModel)

using namespace engine;

void CarModel::Awake() {
    parts.clear();
    const auto children = GetObject().Children();
    for (const Ref<Object>& child : children) {
        if (IsNamed(*child, "_ignore")) continue;
        const Ref<CarModelPart> part = child->GetOrAdd<CarModelPart>();
        parts.push_back(part);
        part->Init(*this);
    }
    hinges = GetObject().GetAllInChildren<PartHinge>(true);
}

void CarModel::InitForRuntime() {
    modelInfo.Init(Name());
    for (const auto& part : parts) part->InitForRuntime();
    if (isPassed())
        for (const auto& part : parts)
            if (!part->partInfo.isDefault) part->partInfo.SetOwned(true);
    RefreshVisibilityOnParts();
    InitExplodeAnimation();
}

bool CarModel::isPassed() const { return RoomsBackend::instance()->GetRoom(Name()).isPassed(); }
void CarModel::SetPassed(bool passed) const { RoomsBackend::instance()->GetRoom(Name()).SetPassed(passed); }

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

void CarModel::RefreshVisibilityOnParts() {
    for (const auto& part : parts) part->SetActiveIfOwned();
}

CarModel::Subparts CarModel::AllOwnedSubpartsInVariantGroup(std::string_view group) const {
    Subparts found;
    for (const auto& part : parts) {
        if (!part->partInfo.isOwned()) continue;
        const bool whole = std::ranges::count(part->partInfo.animateChangeWithVariations, group);
        for (const auto& subpart : part->subparts)
            if (whole || subpart->HasVariantForGroup(group)) found.push_back(subpart);
    }
    return found;
}

void CarModel::ShowChange() {
    if (change_) change_->Stop();
    change_ = Start(DoShowChange());
}

Routine CarModel::DoShowChange() {
    const float duration = CarsDB::instance()->subpartBlinkSettings.inDuration;
    for (float time = 0; time < duration;) {
        time += Time::Delta();
        GetObject().SetLocalScale(glm::mix(1.025f, 1.0f, std::min(time / duration, 1.0f)));
        co_await NextFrame();
    }
    GetObject().SetLocalScale(1);
}
