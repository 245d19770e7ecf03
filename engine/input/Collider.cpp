#include "engine/input/Collider.h"

namespace engine {

REGISTER(BoxCollider)

namespace {
std::vector<Collider*> all;  // in the order in which they were made
}

Collider::Collider() { all.push_back(this); }
Collider::~Collider() { std::erase(all, this); }

bool Collider::ContainsPoint(Vec2 world) const {
    const Object& object = GetObject();
    return Covers(Vec2(object.ToLocal(Vec3(world, object.Position().z))) - offset);
}

Ref<Collider> Collider::At(Vec2 world) {
    Collider* top = nullptr;
    for (Collider* collider : all) {
        if (!collider->IsActive() || !collider->IsAlive() || !collider->ContainsPoint(world)) continue;
        const auto height = [](const Collider& of) { return std::pair(of.order, -of.Position().z); };
        if (!top || height(*collider) >= height(*top)) top = collider;
    }
    return top;
}

}  // namespace engine
