#include "game/garage/cars/CarWheels.h"

#include "engine/render/MeshRenderer.h"

using namespace engine;

CarWheels::CarWheels(const Object& car) {
    for (const char* part : {"Wheels", "OldWheels"})
        if (const Ref<Object> wheels = car.Find(part); wheels && wheels->IsActive())
            for (const Ref<Object>& wheel : wheels->Children())
                if (wheel->IsActive() && wheel->Get<MeshRenderer>()) wheels_.push_back(wheel);
}

void CarWheels::Roll(float distance) const {
    for (const Ref<Object>& wheel : wheels_) {
        const float radius = std::max(wheel->LocalPosition().y, 0.1f);  // they stand on the ground
        wheel->SetLocalRotation(wheel->LocalRotation() * glm::angleAxis(distance / radius, Vec3(1, 0, 0)));
    }
}
