#include "game/garage/tools/CarNut.h"

#include "engine/core/Layout.h"
#include "game/garage/model/LookAlong.h"
#include "game/shared/QzUtil.h"

REGISTER(CarNut)

using namespace engine;

void CarNut::SetRotateIn(Vec3 from, Vec3 to, float part) {
    GetObject().SetPosition(glm::mix(from, to, part));
    screwInTransform->SetLocalAngles({0, 0, part * 360 * rotationsTillLength * glm::distance(from, to) / nutSize});
}

Ref<CarNut> CarNutsPool::NextNut(Object& car, Vec3 headTowards) {
    if (used_ == nuts_.size()) {
        const Ref<Object> made = MakeFromLayout("tools/Nut", &car);
        QzUtil::SetLayerRecursively(made, car.layer);
        nuts_.push_back(made->Get<CarNut>());
    }
    const Ref<CarNut> nut = nuts_[used_++];
    nut->SetActive(true);
    nut->GetObject().SetRotation(LookAlong(headTowards));
    return nut;
}

void CarNutsPool::Clear() {
    for (const auto& nut : nuts_) nut->SetActive(false);
    used_ = 0;
}
