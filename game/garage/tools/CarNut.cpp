#include "game/garage/tools/CarNut.h"

#include "engine/core/Layout.h"
#include "game/garage/model/Through.h"
#include "game/shared/QzUtil.h"

REGISTER(CarNut)

using namespace engine;

void CarNut::SetRotation(Quat rotation) {
    const float quarter = glm::half_pi<float>();
    GetObject().SetRotation(rotation * glm::angleAxis(quarter, Vec3(0, 1, 0)) * glm::angleAxis(quarter, Vec3(0, 0, 1)));
}

void CarNut::Place(Vec3 from, Vec3 to, float part, float turning) {
    part = std::clamp(part, 0.f, 1.f);
    const float turns = glm::distance(from, to) / nutSize() * rotationsTillLength;
    GetObject().SetPosition(glm::mix(from, to, part));
    screwInTransform->SetLocalAngles({0, part * turns * 360 * turning, 0});
}

Routine CarNut::RotateInRoutine(Vec3 from, Vec3 to, float duration) {
    return Through(duration, [=, this](float part) { Place(from, to, part, 1); });
}

Ref<CarNut> CarNutsPool::NextNut(Object& car) {
    if (!nutComponents.prefab) {
        const Ref<Object> nut = MakeFromLayout("tools/Nut", &car);
        QzUtil::SetLayerRecursively(nut, car.layer);
        nutComponents.Reset(nut);
    }
    return nutComponents.Next<CarNut>(false);
}

void CarNutsPool::Clear() {
    nutComponents.Clear();
    nutComponents.HideNotUsed();
}
