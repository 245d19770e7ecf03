#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

namespace engine {

ENUM(RagdollMode, int, Kinematic, Active)

/// A figure whose limbs follow their animation or, once it is active, hang on their joints and swing.
class Ragdoll : public Component {
public:
    /// A limb turns about the origin of its object.
    struct Limb {
        FIELDS(Limb, Record, joint, tip, reach)
        Ref<Object> joint;
        Vec3 tip{0, 1, 0};  ///< where its weight is, in its own space
        float reach = 70;   ///< how many degrees it can turn from its pose

        std::optional<Quat> pose;  ///< how it stood when it was let go
        Vec3 way{0}, swing{0};     ///< to its tip now, and how that changes; in its parent's space
    };
    FIELDS(Ragdoll, Component, limbs, mode, mappingWeight, pinWeight, muscleWeight)

    std::vector<Limb> limbs;  ///< parents first
    RagdollMode mode = RagdollMode::Kinematic;
    float mappingWeight = 1;  ///< how much of the swinging is seen
    float pinWeight = 1;      ///< 1 holds the limbs where they were
    float muscleWeight = 1;   ///< how hard they strive back to their pose

    void LateUpdate() override;

private:
    void Swing(Limb& limb, float seconds) const;
};

}  // namespace engine
