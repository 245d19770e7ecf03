#pragma once
#include <span>

#include "engine/physics/Solid.h"

namespace engine {

/// Lets its object fall, tumble and come to rest, as the box of its solid, on the solids that have no body. Bodies pass
/// through each other. A kinematic one is moved by others, and takes that speed along when it is let go.
class RigidBody : public Component {
    FIELDS(RigidBody, Component, isKinematic, useGravity, mass, bounce, friction)
public:
    static constexpr float gravity = 9.81f;

    bool isKinematic = false, useGravity = true;
    float mass = 1;
    float bounce = 0.3f;    ///< the part of its speed with which it comes back
    float friction = 0.6f;  ///< 0 slides for ever

    Vec3 velocity{0};
    Vec3 spin{0};  ///< about this axis, by its length in radians a second

    /// Pushes it away from a place for one fixed step: with the whole force there, with none at the radius.
    void AddExplosionForce(float force, Vec3 position, float radius);

    void OnEnable() override;

private:
    friend class Physics;
    void Step(float seconds, std::span<const TurnedBox> grounds);
    void Meet(const TurnedBox& ground);
    TurnedBox Box() const;

    std::optional<Vec3> last_;       // kinematic: where it was a frame ago
    std::optional<TurnedBox> free_;  // else: where it is, whatever its parents do
    Vec3 origin_{0};                 // of its object, seen from that box
};

}  // namespace engine
