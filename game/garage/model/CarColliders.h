#pragma once
#include <optional>

#include "engine/core/Object.h"

namespace engine {
class Model;
}
class CarModel;
class CarModelPart;
class CarModelSubpart;

/// From a place in a direction of length 1.
struct Ray {
    engine::Vec3 origin{0}, direction{0, 0, 1};
};

/// What of a car lies under a finger.
struct PartCollider {
    engine::Ref<CarModelPart> part;
    engine::Ref<CarModelSubpart> subpart;
    engine::Vec3 point{0};
    float distance = 0;
};

/// Finds the part that a ray meets first. All that is seen of the car counts, and in its parts the hidden children
/// named
/// "_collider", which make small things easier to touch.
class CarColliders {
public:
    bool active = true;
    std::optional<PartCollider> Cast(const CarModel& car, const Ray& ray) const;
};

/// How far along the ray it meets a model that stands there; less than 0 when it misses.
float Distance(const Ray& ray, const engine::Model& model, const engine::Mat4& place);
