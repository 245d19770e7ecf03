#include "engine/physics/RigidBody.h"

#include "engine/core/Time.h"
#include "engine/physics/Physics.h"

namespace engine {

REGISTER(RigidBody)

void RigidBody::OnEnable() {
    last_.reset();
    free_.reset();
    Physics::Current().Add(*this);
}

TurnedBox RigidBody::Box() const {
    const Ref<Solid> solid = Get<Solid>();
    return solid ? solid->Box() : TurnedBox{Position(), Vec3(0), GetObject().Rotation()};
}

void RigidBody::AddExplosionForce(float force, Vec3 position, float radius) {
    const Vec3 away = Box().center - position;
    const float distance = glm::length(away);
    if (distance >= radius) return;
    const Vec3 way = distance > 1e-4f ? away / distance : Vec3(0, 1, 0);
    const Vec3 push = way * force * (1 - distance / radius) * Time::fixedDelta / mass;
    velocity += push;
    spin += glm::cross(Vec3(0, 1, 0), push);  // it topples the way it flies
}

void RigidBody::Step(float seconds, std::span<const TurnedBox> grounds) {
    if (isKinematic) {
        if (last_) velocity = (Position() - *last_) / seconds;
        last_ = Position();
        free_.reset();
        return;
    }
    if (!free_) {
        free_ = Box();
        origin_ = glm::conjugate(free_->rotation) * (Position() - free_->center);
        last_.reset();
    }
    const Ref<Solid> solid = Get<Solid>();
    const int steps = int(std::ceil(seconds / Time::fixedDelta));
    const float step = seconds / float(steps);
    for (int i = 0; i < steps; ++i) {
        if (useGravity) velocity.y -= gravity * step;
        free_->center += velocity * step;
        free_->rotation = glm::normalize(free_->rotation + Quat(0, spin * (step / 2)) * free_->rotation);
        if (!solid || !solid->IsActive()) continue;
        for (const TurnedBox& ground : grounds) Meet(ground);
    }
    GetObject().SetRotation(free_->rotation);
    GetObject().SetPosition(free_->center + free_->rotation * origin_);
}

/// The corners that are in the ground take one blow, at their middle: against the fall, and against the slide.
void RigidBody::Meet(const TurnedBox& ground) {
    Vec3 out(0), contact(0);
    float weight = 0;
    for (int i = 0; i < 8; ++i) {
        const Vec3 corner = free_->Corner(i);
        const std::optional<Vec3> way = ground.WayOut(corner);
        if (!way) continue;
        const float depth = glm::length(*way);
        if (depth > glm::length(out)) out = *way;
        contact += (corner - free_->center) * depth;
        weight += depth;
    }
    if (weight <= 0) return;
    free_->center += out;

    const Vec3 arm = contact / weight, normal = glm::normalize(out);
    const float inertia = std::max(glm::dot(free_->half, free_->half) / 3, 1e-3f);
    const auto blowToStop = [&](Vec3 way) {
        const Vec3 lever = glm::cross(arm, way);
        return -glm::dot(velocity + glm::cross(spin, arm), way) / (1 + glm::dot(lever, lever) / inertia);
    };
    const auto strike = [&](Vec3 blow) {
        velocity += blow;
        spin += glm::cross(arm, blow) / inertia;
    };
    float against = blowToStop(normal);
    if (against <= 0) return;
    if (against > 0.5f) against *= 1 + bounce;  // what lies still does not tremble
    strike(normal * against);

    Vec3 slide = velocity + glm::cross(spin, arm);
    slide -= normal * glm::dot(slide, normal);
    if (glm::length(slide) > 1e-4f) {
        slide = glm::normalize(slide);
        strike(slide * std::max(blowToStop(slide), -friction * against));
    }
    spin *= 0.97f;  // nothing rolls for ever
}

}  // namespace engine
