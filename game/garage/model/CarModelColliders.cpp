/*
 * Builds a second tree of bare mesh colliders for the car and finds which piece a ray meets in it.
 * Init gives the part meshes colliders where they lack them, then mirrors each part into a branch
 * of its own; Raycast tests that mirror, not the car itself. Init has to follow the parts' own
 * Init, which clears colliderRoot and adds the CarModelSubpart components that are looked up here.
 */
#include "game/garage/model/CarModelColliders.h"

#include "engine/core/World.h"
#include "engine/physics/Solid.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"
#include "game/garage/model/NodeNames.h"
#include "game/garage/tools/PaintTransformation.h"
#include "game/shared/QzUtil.h"

REGISTER(CarModelColliders)
REGISTER(PartCollider)

using namespace engine;

namespace {
/// Models come without colliders: what stays on the car can be touched as it is seen.
void AddColliders(const CarModelPart& part) {
    for (const auto& mesh : part.GetObject().GetAllInChildren<MeshRenderer>(true)) {
        const auto subpart = mesh->GetInParents<CarModelSubpart>();
        if (mesh->model && !mesh->Get<MeshCollider>() && !(subpart && subpart->subpartInfo.removing))
            mesh->GetObject().Add<MeshCollider>()->model = mesh->model;
    }
}

void DestroyChildren(const Object& object) {
    // Walks a copy of the list, since destroying a child changes the real one.
    for (const Ref<Object>& child : std::vector(object.Children())) DestroyNow(child);
}
}  // namespace

void CarModelColliders::Init(const CarModel& model) {
    DestroyChildren(GetObject());
    for (const auto& part : model.parts) {
        AddColliders(*part);
        part->colliderRoot = NewObject(part->Name(), &GetObject());
        OutState out;
        CopyRecursively(*part->colliderRoot, part->GetObject(), {part}, out);
    }
}

// In OutState, isInColliderSubtree and subpart are handed down to the children, while hasCollider
// comes back up. A copy can therefore be dropped only after its children were visited.
void CarModelColliders::CopyRecursively(Object& mirror, const Object& source, const State& state, OutState& out) {
    QzUtil::CopyWorldTransform(source, mirror);
    for (const Ref<Object>& child : source.Children()) {
        OutState below{false, out.isInColliderSubtree || IsNamed(*child, "_collider"), out.subpart};
        if (const auto subpart = child->Get<CarModelSubpart>()) below.subpart = subpart;
        const Ref<MeshCollider> own = child->Get<MeshCollider>();
        const Ref<Object> copy = own ? Clone(child, &mirror) : NewObject(child->name, &mirror);
        copy->name = child->name;
        if (own) {
            // Has to come before PartCollider is added, which it would destroy as well, and before
            // the recursion, which brings the children in one by one.
            StripObject(*copy);
            // Outside of a "_collider" subtree the copy takes over and the source's own collider
            // is switched off.
            own->SetEnabled(below.isInColliderSubtree);
            copy->Get<MeshCollider>()->SetEnabled(true);
            const auto collider = copy->Add<PartCollider>();
            collider->part = state.part;
            collider->subpart = below.subpart;
        }
        // What lies below a PaintTransformation is not mirrored.
        if (!child->Get<PaintTransformation>()) CopyRecursively(*copy, *child, state, below);
        if (own || below.hasCollider)
            out.hasCollider = true;
        else
            DestroyNow(copy);
    }
}

void CarModelColliders::StripObject(Object& object) {
    for (const Ref<Component>& component : std::vector(object.Components()))
        if (!component.As<MeshCollider>()) Destroy(component);
    DestroyChildren(object);
}

Ref<PartCollider> CarModelColliders::Raycast(const Ray& ray) const {
    Ref<PartCollider> hit;
    float nearest = 0;
    for (const auto& collider : GetObject().GetAllInChildren<MeshCollider>()) {
        const float distance =
            DistanceToModel(ray.origin, ray.direction, *collider->model, collider->GetObject().World());
        // A negative distance is a miss. With distances 5, 3 and 3 the first 3 wins, as an equal
        // one does not replace it.
        if (distance < 0 || (hit && nearest <= distance)) continue;
        hit = collider->Get<PartCollider>();
        nearest = distance;
    }
    return hit;
}
