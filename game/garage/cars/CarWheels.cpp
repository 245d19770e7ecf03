#include "game/garage/cars/CarWheels.h"

#include "engine/core/Log.h"
#include "game/garage/model/CarModel.h"
#include "game/garage/model/CarModelPart.h"
#include "game/garage/model/CarModelSubpart.h"

using namespace engine;

CarWheels::CarWheels(const CarModel& car) {
    for (const auto& part : car.parts) {
        // Players' saves know the new ones as "Wheels", and the models the old ones as "OldWheels".
        constexpr std::string_view names[] = {"Old_Wheels", "New_Wheels", "OldWheels", "Wheels"};
        if (!std::ranges::count(names, part->Name())) continue;
        for (const auto& subpart : part->subparts) {
            Log::Debug("sub.gameObject {}", subpart->Name());
            wheels_.push_back({subpart, subpart->GetObject().LocalRotation()});
        }
    }
}

bool CarWheels::Wheel::IsSeated() const {
    return subpart->IsActive() &&
           glm::distance(subpart->GetObject().LocalPosition(), subpart->localPositionAtStart) < 0.15f;
}

void CarWheels::Turn(float degrees) const {
    const Quat turn = glm::angleAxis(glm::radians(degrees), Vec3(1, 0, 0));
    for (const Wheel& wheel : wheels_) {
        Object& object = wheel.subpart->GetObject();
        object.SetLocalRotation(turn * object.LocalRotation());
    }
}

void CarWheels::TurnBack() const {
    for (const Wheel& wheel : wheels_)
        if (wheel.subpart) wheel.subpart->GetObject().SetLocalRotation(wheel.rotation);
}

int CarWheels::CountSeated() const { return int(std::ranges::count_if(wheels_, &Wheel::IsSeated)); }

bool CarWheels::StandsOn(Vec3 world) const {
    return std::ranges::any_of(wheels_, [&](const Wheel& wheel) {
        const Vec3 way = wheel.subpart->Position() - world;
        return wheel.IsSeated() && glm::length(Vec2(way.x, way.z)) < 0.4f;
    });
}
