#include "game/garage/model/CarModelSubpart.h"

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/render/MeshRenderer.h"
#include "engine/storage/Storage.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/tools/CarWorkbench.h"
#include "game/garage/tools/PartHinge.h"
#include "game/garage/tools/ScrewdriverTool.h"
#include "game/shared/QzUtil.h"

REGISTER(CarModelSubpart)
REGISTER(SubpartVariant)

using namespace engine;

namespace {

constexpr float NutDuration = 0.4f;  // of pressing for the first nut, and of all others together

Vec3 Direction(Vec3 way, Vec3 otherwise = Vec3(0)) {
    return glm::length(way) > 1e-5f ? glm::normalize(way) : otherwise;
}

/// Calls back in each frame with the part of the time that has gone.
Routine Through(float duration, std::function<void(float)> step) {
    for (float time = 0; time < duration; co_await NextFrame()) {
        time += Time::Delta();
        step(std::min(time / duration, 1.0f));
    }
    step(1);
}

/// What a section of a model is made of says what may be changed on it; this stays when other materials are put on.
std::string_view TagOf(const Model::Section& section) {
    return section.material ? std::string_view(section.material->assetName) : "";
}

}  // namespace

void CarModelSubpart::Init(CarModelPart& owner) {
    part = &owner;
    localPositionAtStart = GetObject().LocalPosition();
    scaleAtStart = GetObject().LocalScale();
    handleTransform = &GetObject();
    variants.clear();
    nutTransforms.clear();
    if (!subpartInfo.hinge) subpartInfo.hinge = GetInChildren<PartHinge>(true);
    // What is seen of it hangs below it, so that a hinge can turn that while this keeps its seat.
    if (const auto own = Get<MeshRenderer>()) {
        NewObject(Name() + "_Mesh", &GetObject())->Add<MeshRenderer>()->model = own->model;
        Destroy(Ref<Component>(own));
    }
    const auto children = GetObject().Children();
    for (const Ref<Object>& child : children) {
        if (IsNamed(*child, "_nut"))
            nutTransforms.push_back(child);
        else if (IsNamed(*child, "_collider"))
            child->SetActive(false);
        else if (IsNamed(*child, "_handle"))
            handleTransform = child;
        else if (IsNamed(*child, "_variant")) {
            const auto variant = child->GetOrAdd<SubpartVariant>();
            variant->subpart = this;
            variant->index = int(variants.size());
            variants.push_back(variant);
        }
    }
}

const std::string& CarModelSubpart::displayName() const {
    return QzUtil::HasText(subpartInfo.displayName) ? subpartInfo.displayName : Name();
}

bool CarModelSubpart::HasVariantForGroup(std::string_view group) const {
    return std::ranges::any_of(variants, [&](const auto& variant) { return variant->groupName == group; });
}

std::string CarModelSubpart::firstVariantGroup() const {
    for (const auto& variant : variants)
        if (part->model->modelInfo.GetVariantGroup(variant->groupName)) return variant->groupName;
    return {};
}

void CarModelSubpart::MoveBy(PartHinge& hinge) const {
    for (const Ref<Object>& child : GetObject().Children()) {
        const auto variant = child->Get<SubpartVariant>();
        if (variant ? !variant->notHinge : variants.empty() && child->GetInChildren<MeshRenderer>(true))
            hinge.AddTarget(child);
    }
}

void CarModelSubpart::Apply(const MaterialChangeByTag& change, Color color) const {
    for (const auto& mesh : GetObject().GetAllInChildren<MeshRenderer>()) {
        if (!mesh->model) continue;
        const auto& sections = mesh->model->Sections();
        for (size_t i = 0; i < sections.size(); ++i) {
            if (TagOf(sections[i]) != change.tagName) continue;
            if (change.material) {
                mesh->SetMaterial(i, change.material);
                continue;
            }
            const Ref<Material> tinted = Make<Material>(*mesh->MaterialAt(i));
            tinted->values.Set("base", color);
            mesh->SetMaterial(i, tinted);
        }
    }
}

// --- where it is ---

void CarModelSubpart::Show(bool force) {
    SetActive(force || !subpartInfo.removing);
    for (const auto& variant : variants) variant->ShowIfInActiveVariant();
}

void CarModelSubpart::SetOffsetPosition(float part) {
    GetObject().SetLocalPosition(localPositionAtStart + subpartInfo.offset * std::clamp(part, 0.0f, 1.0f));
}

void CarModelSubpart::SetExplodeOffset(float time, float distance) {
    GetObject().SetLocalPosition(localPositionAtStart +
                                 Direction(subpartInfo.offset, {0, 1, 0}) * distance * std::clamp(time, 0.0f, 1.0f));
}

void CarModelSubpart::ShowChange(const std::vector<Ref<CarModelSubpart>>& subparts, float scale) {
    for (const auto& subpart : subparts) subpart->ShowChange(scale);
}

void CarModelSubpart::ShowChange(float scale) {
    if (!IsActive()) return;
    if (change_) change_->Stop();
    change_ = Start(DoShowChange(scale));
}

Routine CarModelSubpart::DoShowChange(float scale) {
    const SubpartBlinkSettings& blink = CarsDB::instance()->subpartBlinkSettings;
    const Vec3 ofPart = Direction(part->partInfo.moveOffset);
    const Vec3 direction =
        ofPart == Vec3(0) || subpartInfo.overrideChangeAnimOffset ? Direction(subpartInfo.changeAnimOffset) : ofPart;
    co_await Through(blink.inDuration, [&](float time) {
        GetObject().SetLocalPosition(localPositionAtStart +
                                     direction * blink.changeOffset * scale * (1 - blink.moveCurve.At(time)));
        GetObject().SetLocalScale(scaleAtStart *
                                  glm::mix(blink.fromScaleChange, blink.toScale, blink.scaleCurve.At(time)));
    });
}

Routine CarModelSubpart::InAnimation(float delay) {
    if (delay > 0) {
        Hide();
        co_await Seconds(delay);
    }
    Show();
    if (part->partInfo.animType == CarPartAnimType::MoveOffset) {
        SetOffsetPosition();
        co_await InAnimationOffset();
    } else {
        const SubpartInSettings& in = CarsDB::instance()->subpartInSettings;
        co_await Through(in.inDuration, [&](float time) {
            GetObject().SetLocalScale(scaleAtStart * glm::mix(in.fromScale, in.toScale, in.scaleCurve.At(time)));
        });
    }
}

Routine CarModelSubpart::InAnimationOffset() {
    const SubpartInSettings& in = CarsDB::instance()->subpartInSettings;
    const Vec3 from = GetObject().LocalPosition();
    co_await Through(in.moveDuration, [&](float time) {
        GetObject().SetLocalPosition(glm::mix(from, localPositionAtStart, in.moveCurve.At(time)));
    });
}

// --- nuts ---

Routine CarModelSubpart::TurnNuts(Ref<CarWorkbench> workbench, bool in) {
    if (nutTransforms.empty()) co_return;
    const Vec3 outwards = GetObject().Parent()->Rotation() * Direction(subpartInfo.offset);
    CarNutsPool& pool = part->model->nuts;
    pool.Clear();
    std::vector<Ref<CarNut>> nuts(nutTransforms.size());
    const auto turn = [&](size_t i, float time) {
        if (!nuts[i]) nuts[i] = pool.NextNut(part->model->GetObject(), outwards);
        const Vec3 seat = nutTransforms[i]->Position();
        nuts[i]->SetRotateIn(seat + outwards * nuts[i]->nutSize, seat, in ? time : 1 - time);
    };
    const auto turnOthers = [&](float time) {
        for (size_t i = 1; i < nuts.size(); ++i) turn(i, time);
    };
    turn(0, 0);
    if (!in) turnOthers(0);

    // The first one is the player's, who holds a finger on the screen for it; the others follow together.
    const Ref<ScrewdriverTool> tool = workbench->screwdriverTool;
    tool->Show();
    if (!in && subpartInfo.showNutTutorialHand) workbench->ShowHand(nutTransforms[0]->Position());
    for (float pressed = 0; pressed < NutDuration; co_await NextFrame()) {
        if (tool->isPressed()) {
            pressed += Time::Delta();
            workbench->HideHand();
            if (subpartInfo.hideToSayWhenWorking) workbench->StopTalking();
        }
        turn(0, std::min(pressed / NutDuration, 1.0f));
        tool->Turn(nuts[0]->Position(), -outwards);
    }
    tool->Hide();
    if (!in) workbench->StopTalking();
    if (nuts.size() > 1) co_await Through(NutDuration, turnOthers);
    pool.Clear();

    Preferences& preferences = Application::Current().storage->preferences;
    if (in || nuts.size() < 2 || preferences.GetInt("First_longpress")) co_return;
    preferences.SetInt("First_longpress", 1);
    ProductAnalyticsTrack::IndependentEventRecord("First_longpress");
}

Routine CarModelSubpart::ShowNutAnimations(Ref<CarWorkbench> workbench) { return TurnNuts(workbench, true); }

Routine CarModelSubpart::ShowRemoveNutAnimations(Ref<CarWorkbench> workbench) {
    if (!subpartInfo.toSayBefore.empty()) workbench->Say(subpartInfo.toSayBefore[0]);
    return TurnNuts(workbench, false);
}

// --- its looks ---

void SubpartVariant::ShowIfInActiveVariant() {
    const auto* group = subpart->part->model->modelInfo.GetVariantGroup(groupName);
    const int count = int(subpart->variants.size()), chosen = group ? group->selectedVariationIndex() : 0;
    SetActive(count < 2 || index == (chosen < count ? chosen : 0));
}
