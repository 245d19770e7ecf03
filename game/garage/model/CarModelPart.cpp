/*
 * Gathers the pieces of a part from its child objects and decides whether the part is seen on the
 * car. Init sorts the children by name and component, and InitForRuntime then hands the variants
 * found there to the hinges, so it has to come second. Visibility is worked out anew by shouldShow
 * from ownership and from the state of other parts; SetActiveIfOwned applies it to the part, its
 * pieces and its collider branch.
 */
#include "game/garage/model/CarModelPart.h"

#include "game/garage/authoring/GeometryConnector.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/story/StoryTimeline.h"
#include "game/garage/tools/PaintTransformation.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

REGISTER(CarModelPart)
REGISTER(WorldButtonHandle)

using namespace engine;

// Can run again: the lists and handles are emptied first. Each child lands in one branch, and what
// matches none of the names and has no PaintTransformation becomes a sub-part. The order of the
// children is thus the order of fitting.
void CarModelPart::Init(CarModel& car) {
    model = &car;
    partInfo.name = Name();
    partInfo.InitForRuntime(car);
    colliderRoot = buttonHandleTransform = nullptr;
    subparts.clear();
    paintTransformations.clear();
    worldButtonHandles = GetObject().GetAllInChildren<WorldButtonHandle>(true);
    for (const Ref<Object>& child : GetObject().Children()) {
        if (IsNamed(*child, "_collider"))
            child->SetActive(false);
        else if (IsNamed(*child, "_handle"))
            buttonHandleTransform = child;
        else if (IsNamed(*child, "_ignore"))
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

/// Tells the hinges what they move.
void CarModelPart::InitForRuntime() {
    // Hinges and sub-parts are paired by position, up to the shorter list: with two hinges and
    // three sub-parts the third gets none from here. Variants marked notHinge are left out of this
    // pairing, but not of the loop below.
    const auto& opened = partInfo.hingesToTurnOnAfterPurchase;
    for (size_t i = 0; i < std::min(opened.size(), subparts.size()); ++i)
        for (const auto& variant : subparts[i]->variants)
            if (!variant->notHinge) opened[i]->AddTarget(&variant->GetObject());
    for (const auto& subpart : subparts) {
        const Ref<PartHinge> hinge = subpart->subpartInfo.hinge;
        if (!hinge) continue;
        for (const auto& variant : subpart->variants) hinge->AddTarget(&variant->GetObject());
        // A piece without variants may get its geometry from a connector; then the hinge moves
        // what was loaded.
        if (const auto connector = subpart->Get<GeometryConnector>(); connector && subpart->variants.empty())
            for (const auto& brought : connector->loaded) hinge->AddTarget(brought.transform);
    }
}

// Ownership is asked first and settles the matter when it is missing. Empty entries in the lists
// are skipped. hideWhenAnyShowing and hideWhenNotActive ask other parts the same question, so
// these lists must not lead back to this part, or the calls would never end.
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

bool CarModelPart::MayBeBuilt() const {
    // An owned part that is hidden at the moment does not count as built. With nothing in the list
    // the answer is true.
    return std::ranges::all_of(partInfo.mustBuildFirst, [](const auto& first) { return first->shouldShow(); });
}

void CarModelPart::SetActiveIfOwned() {
    const bool shows = shouldShow();
    SetActive(shows);
    for (const auto& subpart : subparts) subpart->Show();
    // The collider branch hangs under CarModelColliders and not under this object, so it does not
    // follow SetActive above and is switched separately.
    QzUtil::SetActive(colliderRoot, shows);
}

Vec3 CarModelPart::buttonHandlePosition() const {
    return buttonHandleTransform ? buttonHandleTransform->Position() : Position();
}

Vec3 CarModelPart::directionHandlePosition() const {
    // The offset of the first sub-part stands for the whole part; without sub-parts this is the
    // button's own place.
    return buttonHandlePosition() + (subparts.empty() ? Vec3(0) : subparts[0]->subpartInfo.offset);
}

Ref<Sprite> CarModelPart::Picture() const {
    return worldButtonHandles.empty() ? nullptr : worldButtonHandles[0]->sprite;
}

CarModelPart::Subparts CarModelPart::subpartsWithVariantHandles() const {
    // Filters a copy, so the part keeps its full list in the order of fitting.
    Subparts found = subparts;
    std::erase_if(found, [](const auto& subpart) { return !subpart->variantHandle; });
    return found;
}

CarModelPart::Subparts CarModelPart::subpartsWithInteraction() const {
    Subparts found = subparts;
    std::erase_if(found, [](const auto& subpart) { return !subpart->subpartInfo.rotateSettings.enabled; });
    return found;
}

const CarModelInfo::VariantGroup* CarModelPart::firstVariantGroup() const {
    for (const auto& subpart : subparts)
        if (const auto* group = subpart->firstVariantGroup()) return group;
    return nullptr;
}

void CarModelPart::SetExplodeOffset(float nTime) {
    // The colliders stay at the seats while the pieces move away, so they are off for any nTime
    // above 0, such as 0.3, and come back at 0 if the part is active.
    QzUtil::SetActive(colliderRoot, nTime <= 0 && IsActive());
    for (const auto& subpart : subparts)
        subpart->SetExplodeOffset(nTime, CarsDB::instance()->explosionSettings.distanceFromCenter);
}

void CarModelPart::ShowSubpartsIfRemoving() {
    for (const auto& subpart : subparts)
        if (subpart->subpartInfo.removing) subpart->Show(true);
}

void CarModelPart::HideSubparts() {
    for (const auto& subpart : subparts) subpart->Hide();
}
