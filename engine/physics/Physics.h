#pragma once
#include "engine/core/Layers.h"
#include "engine/physics/RigidBody.h"

namespace engine {

/// Once a frame, after the tweens: moves the bodies, then tells every `CollisionHandler` what its solid has run into.
class Physics {
public:
    struct Hit {
        Ref<Solid> solid;
        Vec3 point{0};
    };

    Physics();
    static Physics& Current();

    /// The first solid of these layers on a line without end.
    static std::optional<Hit> Raycast(Vec3 from, Vec3 along, LayerMask layers = {});

    void Add(Solid& solid);
    void Add(RigidBody& body);

private:
    void Step();
    void MoveBodies();
    /// What it touches now, in the order in which it got there.
    std::vector<Ref<Solid>> Touched(const Solid& solid) const;

    std::vector<Ref<Solid>> solids_;
    std::vector<Ref<RigidBody>> bodies_;
};

}  // namespace engine
