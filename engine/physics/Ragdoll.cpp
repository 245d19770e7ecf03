#include "engine/physics/Ragdoll.h"

#include "engine/core/Time.h"
#include "engine/physics/RigidBody.h"

namespace engine {

REGISTER(Ragdoll)

void Ragdoll::LateUpdate() {
    for (Limb& limb : limbs) {
        if (mode == RagdollMode::Kinematic)
            limb.pose.reset();
        else if (limb.joint)
            Swing(limb, std::min(Time::Delta(), 0.03f));
    }
}

void Ragdoll::Swing(Limb& limb, float seconds) const {
    constexpr float fullMuscle = 60, damping = 4;
    if (!limb.pose) {
        limb.pose = limb.joint->LocalRotation();
        limb.way = glm::normalize(*limb.pose * limb.tip);
        limb.swing = Vec3(0);
    }
    const Vec3 posed = glm::normalize(*limb.pose * limb.tip);
    const Vec3 down = glm::conjugate(limb.joint->Parent()->Rotation()) * Vec3(0, -1, 0);
    const Vec3 pull = down * RigidBody::gravity / glm::length(limb.tip) * (1 - pinWeight) +
                      (posed - limb.way) * fullMuscle * muscleWeight - limb.swing * damping;
    limb.swing += (pull - limb.way * glm::dot(pull, limb.way)) * seconds;
    limb.way = glm::normalize(limb.way + limb.swing * seconds);

    const Quat straight(1, 0, 0, 0);
    Quat turn(posed, limb.way);
    if (const float degrees = glm::degrees(glm::angle(turn)); degrees > limb.reach) {
        turn = glm::slerp(straight, turn, limb.reach / degrees);
        limb.way = turn * posed;
        limb.swing = Vec3(0);
    }
    limb.joint->SetLocalRotation(glm::slerp(straight, turn, mappingWeight) * *limb.pose);
}

}  // namespace engine
