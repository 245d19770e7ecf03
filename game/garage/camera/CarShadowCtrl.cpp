#include "game/garage/camera/CarShadowCtrl.h"

#include "game/garage/tools/PartHinge.h"

REGISTER(CarShadowCtrl)

using namespace engine;

static void Lay(const Ref<Object>& shadow, float height) { shadow->SetPosition({shadow->Position().x, height, shadow->Position().z}); }

void CarShadowCtrl::ResetAllWheelsShadow() {
    for (const auto& shadow : shadows)
        if (shadow->IsActive()) Lay(shadow, 0.05f);
    if (carBodyShadow) Lay(carBodyShadow, 0.045f);
}

void CarShadowCtrl::CarExhaustSwitch(bool isOpen) {
    for (const auto& hinge : partHinge) hinge->CarExhaustSwitch(isOpen);
}

void CarShadowCtrl::SetWheelsShadowParentToCar() {
    for (const auto& shadow : shadows)
        if (shadow->IsActive()) shadow->SetParent(carBodyShadow->Parent(), true);
}
