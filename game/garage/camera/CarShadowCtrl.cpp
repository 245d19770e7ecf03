/*
 * Lays the shadows of a car's wheels and body just above height zero, can hang those of the wheels
 * beside the body's, and passes the exhaust switch on to each hinge.
 */
#include "game/garage/camera/CarShadowCtrl.h"

#include "game/garage/tools/PartHinge.h"

REGISTER(CarShadowCtrl)

using namespace engine;

void CarShadowCtrl::ResetAllWheelsShadow() {
    if (movingCam) movingCam->SetEnabled(false);
    const auto lay = [](Object& shadow, float height) {
        shadow.SetPosition({shadow.Position().x, height, shadow.Position().z});
    };
    for (const Ref<Object>& shadow : shadows)
        if (shadow->IsActive()) lay(*shadow, 0.05f);
    // Slightly lower than the 0.05 of the wheels, so that shadows which overlap do not share one
    // height.
    if (carBodyShadow) lay(*carBodyShadow, 0.045f);
}

void CarShadowCtrl::CarExhaustSwitch(bool isOpen) {
    for (const auto& hinge : partHinge) hinge->CarExhaustSwitch(isOpen);
}

void CarShadowCtrl::SetWheelsShadowParentToCar() {
    for (const Ref<Object>& shadow : shadows)
        if (shadow->IsActive() && carBodyShadow) shadow->SetParent(carBodyShadow->Parent(), true);
}
