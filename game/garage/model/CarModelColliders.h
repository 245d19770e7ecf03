#pragma once
#include "game/garage/model/MeshCollider.h"

class CarModel;
class CarModelPart;
class CarModelSubpart;

/// What of a car a collider stands for.
class PartCollider : public engine::Component {
    FIELDS(PartCollider, engine::Component)
public:
    engine::Ref<CarModelPart> part;
    engine::Ref<CarModelSubpart> subpart;  // none outside of all sub-parts
};

/// A copy of all that can be touched on a car, a branch for each part. It stays where the pieces have their seats,
/// however they fly about. Hidden meshes named "_collider" count too: they make small things easier to touch.
class CarModelColliders : public engine::Component {
    FIELDS(CarModelColliders, engine::Component)
public:
    struct State {
        engine::Ref<CarModelPart> part;
    };
    struct OutState {
        bool hasCollider = false, isInColliderSubtree = false;
        engine::Ref<CarModelSubpart> subpart;
    };

    void Init(const CarModel& model);
    static void CopyRecursively(engine::Object& mirror, const engine::Object& source, const State& state,
                                OutState& out);
    /// Leaves only its place and its collider.
    static void StripObject(engine::Object& object);

    /// What the ray meets first, of the branches that are switched on.
    engine::Ref<PartCollider> Raycast(const Ray& ray) const;
};
