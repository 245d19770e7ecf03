#include "engine/physics/Physics.h"

#include "engine/core/Application.h"
#include "engine/core/Time.h"

namespace engine {

Physics::Physics() {
    Application::Current().animate.Add([this] { Step(); });
}

Physics& Physics::Current() { return *Single<Physics>(); }

void Physics::Add(Solid& solid) {
    if (std::ranges::find(solids_, Ref<Solid>(&solid)) == solids_.end()) solids_.emplace_back(&solid);
}

void Physics::Add(RigidBody& body) {
    if (std::ranges::find(bodies_, Ref<RigidBody>(&body)) == bodies_.end()) bodies_.emplace_back(&body);
}

std::optional<Physics::Hit> Physics::Raycast(Vec3 from, Vec3 along, LayerMask layers) {
    std::optional<Hit> first;
    float nearest = 0;
    for (const Ref<Solid>& solid : Current().solids_) {
        if (!solid || !solid->IsActive() || solid->isTrigger || !(layers >> solid->GetObject().layer & 1)) continue;
        const float distance = solid->Distance(from, along);
        if (distance < 0 || (first && distance >= nearest)) continue;
        first = Hit{solid, from + along * distance};
        nearest = distance;
    }
    return first;
}

void Physics::Step() {
    const auto isGone = [](const auto& component) { return !component || !component->IsActive(); };
    std::erase_if(solids_, isGone);
    std::erase_if(bodies_, isGone);
    if (Time::Delta() <= 0) return;
    MoveBodies();

    for (const Ref<Solid>& solid : std::vector(solids_)) {  // handlers add and remove solids
        const Ref<CollisionHandler> handler = isGone(solid) ? nullptr : solid->Get<CollisionHandler>();
        if (!handler) continue;
        const std::vector<Ref<Solid>> touched = Touched(*solid), before = std::exchange(solid->touching_, touched);
        for (const Ref<Solid>& other : touched)
            if (!isGone(solid) && !isGone(other) && std::ranges::find(before, other) == before.end())
                handler->OnCollisionEnter(*other);
    }
    for (const Ref<Solid>& solid : solids_)
        if (!isGone(solid)) solid->last_ = solid->Position();
}

void Physics::MoveBodies() {
    if (bodies_.empty()) return;
    std::vector<TurnedBox> grounds;
    for (const Ref<Solid>& solid : solids_)
        if (!solid->isTrigger && !solid->Get<RigidBody>()) grounds.push_back(solid->Box());
    for (const Ref<RigidBody>& body : bodies_) body->Step(Time::Delta(), grounds);
}

std::vector<Ref<Solid>> Physics::Touched(const Solid& solid) const {
    const TurnedBox box = solid.Box();
    const bool isPoint = box.half == Vec3(0);
    std::vector<std::pair<float, Ref<Solid>>> met;
    for (const Ref<Solid>& other : solids_) {
        if (!other || !other->IsActive() || other == &solid) continue;
        const TurnedBox theirs = other->Box();
        if (!isPoint) {
            if (box.Overlaps(theirs)) met.emplace_back(0, other);
            continue;
        }
        // The point's way as the other one, which moves too, has seen it.
        const Vec3 theirWay = other->Position() - other->last_.value_or(other->Position());
        const Vec3 way = solid.last_ ? box.center - *solid.last_ - theirWay : Vec3(0);
        if (glm::distance(box.center, theirs.center) > glm::length(theirs.half) + glm::length(way)) continue;
        const float part = other->Distance(box.center - way, way);
        if (part >= 0 && part <= 1) met.emplace_back(part, other);
    }
    std::ranges::stable_sort(met, {}, [](const auto& one) { return one.first; });
    std::vector<Ref<Solid>> touched;
    for (const auto& [part, other] : met) touched.push_back(other);
    return touched;
}

}  // namespace engine
