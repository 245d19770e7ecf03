/*
 * Keeps the seat, the look and the movements of one piece of a part. Init records the local
 * position and scale as the seat and sorts the children into nuts, handles and variants; the
 * animations then compute from that seat and not from wherever the piece happens to be. Show puts
 * on the variant, the modifications and the colours in that order. Routines that move or scale the
 * piece write the same transform, so two of them at once would overwrite each other.
 */
#include "game/garage/model/CarModelSubpart.h"

#include "engine/core/World.h"
#include "game/garage/cars/CarsDB.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelCustomization.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/model/Through.h"
#include "game/garage/tools/PartHinge.h"
#include "game/shared/QzUtil.h"

REGISTER(CarModelSubpart)

using namespace engine;

const SubpartInSettings& CarModelSubpart::settings() { return CarsDB::instance()->subpartInSettings; }
const SubpartBlinkSettings& CarModelSubpart::blinkSettings() { return CarsDB::instance()->subpartBlinkSettings; }

void CarModelSubpart::Init(CarModelPart& owner) {
    part = &owner;
    // The piece has to be in its seat at this moment: later offsets and scales are measured from
    // these two values.
    localPositionAtStart = GetObject().LocalPosition();
    scaleAtStart = GetObject().LocalScale();
    handleTransform_ = variantHandle = nullptr;
    variants.clear();
    nutTransforms.clear();
    Vec3& forward = subpartInfo.rotateSettings.forwardDirection;
    if (subpartInfo.rotateSettings.enabled) forward = GetObject().Rotation() * Vec3(0, 0, 1);
    // A hinge set in subpartInfo wins over one found among the children.
    if (!subpartInfo.hinge) subpartInfo.hinge = GetInChildren<PartHinge>(true);
    // Comes before the loop, so that the variant made here is gathered with the others.
    GatherOwnMesh();
    for (const Ref<Object>& child : GetObject().Children()) {
        if (IsNamed(*child, "_nut"))
            nutTransforms.push_back(child);
        else if (IsNamed(*child, "_collider"))
            child->SetActive(false);
        else if (IsNamed(*child, "_variant_handle"))
            variantHandle = child;
        else if (IsNamed(*child, "_handle"))
            handleTransform_ = child;
        else if (IsNamed(*child, "_variant")) {
            const auto variant = child->GetOrAdd<SubpartVariant>();
            // Variants are numbered in child order, from 0, leaving out children of other kinds.
            variant->info.index = int(variants.size());
            variant->Init(*this);
            variants.push_back(variant);
        } else if (IsNamed(*child, "_rotate"))
            forward = child->Rotation() * Vec3(0, 0, 1);
    }
}

/// A piece that is a mesh itself gets that as its only variant: a hinge turns the variant while the piece keeps its
/// seat.
void CarModelSubpart::GatherOwnMesh() {
    const auto own = Get<MeshRenderer>();
    if (!own) return;
    const Ref<Object> variant = NewObject("Own_variant", &GetObject());
    variant->layer = GetObject().layer;
    variant->Add<MeshRenderer>()->model = own->model;
    Destroy(Ref<Component>(own));
}

const std::string& CarModelSubpart::displayName() const {
    return QzUtil::HasText(subpartInfo.displayName) ? subpartInfo.displayName : Name();
}

Vec3 CarModelSubpart::floatingHandlePosition() const {
    // The offset is in the parent's space, hence the rotation. It is added to where the handle is
    // now, so the result is right only while the piece is in its seat; on a floating piece the
    // offset would count twice.
    return buttonHandlePosition() + GetObject().Parent()->Rotation() * subpartInfo.offset;
}

// --- its looks ---

void CarModelSubpart::Show(bool force) {
    // An old piece that is not forced is switched off, yet its look is still brought up to date
    // below.
    SetActive(force || !subpartInfo.removing);
    ShowActiveVariant();
    for (const VariantModification& change : variantModifications)
        if (change.IsApplicable(part->model->SelectedIndexForVariantGroup(change.groupName))) change.Apply(false);
    part->ApplySavedColors(*this);  // over what was just put on
}

void CarModelSubpart::ShowActiveVariant() {
    for (const auto& variant : variants) variant->ShowIfInActiveVariant();
}

void CarModelSubpart::ApplyVariantModification(int index, bool useSharedMaterial) const {
    // One index is tested against all modifications whatever their group, while Show looks up the
    // selected index for each group.
    for (const VariantModification& change : variantModifications)
        if (change.IsApplicable(index)) change.Apply(useSharedMaterial);
}

void CarModelSubpart::RemoveAllModificationsOfVariant(int variant) {
    std::erase_if(variantModifications, [&](const auto& change) { return change.variantIndex == variant; });
}

bool CarModelSubpart::HasVariantForGroup(const CarModelInfo::VariantGroup& group) const {
    return std::ranges::any_of(variants, [&](const auto& variant) { return variant->info.groupName == group.name; }) ||
           std::ranges::count(variantModifications, group.name, &VariantModification::groupName);
}

const CarModelInfo::VariantGroup* CarModelSubpart::firstVariantGroup() const {
    // Variants are asked before modifications, so a group named by a variant comes first.
    for (const auto& variant : variants)
        if (const auto* group = variant->variantGroup()) return group;
    for (const VariantModification& change : variantModifications)
        if (const auto* group = part->model->modelInfo.GetVariantGroup(change.groupName)) return group;
    return nullptr;
}

// --- where it is ---

void CarModelSubpart::SetOffsetPosition(float part) {
    // Values outside 0 to 1 are clamped. With an offset of (0, 2, 0), 0.25 puts the piece 0.5
    // above its seat, and 3 does the same as 1.
    GetObject().SetLocalPosition(localPositionAtStart + subpartInfo.offset * std::clamp(part, 0.0f, 1.0f));
}

void CarModelSubpart::SetExplodeOffset(float nTime, float distance) {
    // Here the offset gives only the direction and distance the length: at nTime 0.5 and distance
    // 2 the piece is 1 away from its seat.
    GetObject().SetLocalPosition(localPositionAtStart +
                                 Direction(subpartInfo.offset, {0, 1, 0}) * distance * std::clamp(nTime, 0.0f, 1.0f));
}

void CarModelSubpart::ShowChange(const std::vector<Ref<CarModelSubpart>>& subparts, float scale) {
    for (const auto& subpart : subparts) subpart->ShowChange(scale);
}

void CarModelSubpart::ShowChange(float scale) {
    if (!IsActive()) return;
    // A change still running is stopped first, or both would write position and scale. The new one
    // starts from the recorded seat, so interrupted changes do not add up.
    if (change_) change_->Stop();
    change_ = Start(DoShowChange(scale));
}

Routine CarModelSubpart::DoShowChange(float scaleMult) {
    const BlinkSettings& blink = blinkSettings();
    // The part's moveOffset sets the direction for all its pieces; a piece uses its own
    // changeAnimOffset when that is zero or when it overrides it.
    const Vec3 ofPart = Direction(part->partInfo.moveOffset);
    const Vec3 direction =
        ofPart == Vec3(0) || subpartInfo.overrideChangeAnimOffset ? Direction(subpartInfo.changeAnimOffset) : ofPart;
    co_await Through(blink.inDuration, [&](float time) {
        // The distance shrinks as the curve rises: with changeOffset 0.2, scaleMult 0.5 and a
        // curve value of 0.75 it is 0.2 * 0.5 * 0.25 = 0.025. At a curve value of 1 the piece is
        // in its seat.
        GetObject().SetLocalPosition(localPositionAtStart +
                                     direction * blink.changeOffset * scaleMult * (1 - blink.moveCurve.At(time)));
        GetObject().SetLocalScale(scaleAtStart *
                                  glm::mix(blink.fromScaleChange, blink.toScale, blink.scaleCurve.At(time)));
    });
}

Routine CarModelSubpart::InAnimation(float delay) {
    // Hidden while it waits its turn, so that it is not seen in place before it comes in.
    if (delay > 0) {
        Hide();
        co_await Seconds(delay);
    }
    Show();
    if (part->partInfo.animType == CarPartInfo::AnimType::MoveOffset)
        co_await InAnimationScaleOffset();
    else
        co_await InAnimationScaleBounce();
}

Routine CarModelSubpart::InAnimationScaleBounce() {
    const Settings& in = settings();
    // Only the scale is animated here, so a piece that still floats has to be put in its seat
    // first.
    SetOffsetPosition(0);
    co_await Through(in.inDuration, [&](float time) {
        GetObject().SetLocalScale(scaleAtStart * glm::mix(in.fromScale, in.toScale, in.scaleCurve.At(time)));
    });
}

Routine CarModelSubpart::InAnimationOffset(float percent) {
    const Settings& in = settings();
    // Starts from a share of the offset and not from the present position: 0.5 of (0, 2, 0) begins
    // 1 above the seat.
    const Vec3 from = localPositionAtStart + subpartInfo.offset * std::clamp(percent, 0.f, 1.f);
    co_await Through(in.moveDuration, [&](float time) {
        GetObject().SetLocalPosition(glm::mix(from, localPositionAtStart, in.moveCurve.At(time)));
    });
}

Routine CarModelSubpart::OutAnimation() {
    // Away means level and outward from the parent's origin.
    const Vec3 from = GetObject().LocalPosition(), away = Direction({from.x, 0, from.z}) * 0.6f;
    co_await Through(0.45f, [&](float time) {
        // The height peaks at 0.5 when time is 0.625 and has come down to 0.32 at the end. The
        // cubic shrinking starts late: halfway through, the scale is still 0.875.
        GetObject().SetLocalPosition(from + away * time + Vec3(0, 1.6f * time * (1 - 0.8f * time), 0));
        GetObject().SetLocalScale(scaleAtStart * (1 - time * time * time));
    });
    // Hidden before it is put back, so the jump to the seat is not seen and the piece is ready to
    // be shown again.
    Hide();
    GetObject().SetLocalPosition(localPositionAtStart);
    GetObject().SetLocalScale(scaleAtStart);
}

void CarModelSubpart::ChangeRotation() {
    // Replaces a turn that is still running. The first step is taken at once; Update takes the
    // others.
    openAnimation = DoChangeRotation();
    openAnimation.Step();
}

Routine CarModelSubpart::DoChangeRotation() {
    const auto& rotate = subpartInfo.rotateSettings;
    isOpen = !isOpen;
    // Starts from the present rotation, so a turn broken off halfway goes on from there. The
    // target is an absolute local rotation: with angles 0 and 60 the calls alternate between 60
    // and 0, without adding up.
    const Quat from = GetObject().LocalRotation(),
               to =
                   glm::angleAxis(glm::radians(isOpen ? rotate.outAngle : rotate.initialAngle), Direction(rotate.axis));
    co_await Through(settings().openDuration,
                     [&](float time) { GetObject().SetLocalRotation(glm::slerp(from, to, time)); });
}
