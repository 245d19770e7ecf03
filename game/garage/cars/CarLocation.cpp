/*
 * Makes the hall reachable through Instance once it awakes, puts it on its own layer and switches
 * the objects of hideList together.
 */
#include "game/garage/cars/CarLocation.h"

#include "engine/core/Layers.h"
#include "game/shared/QzUtil.h"

REGISTER(CarLocation)

using namespace engine;

Ref<CarLocation>& CarLocation::Instance() {
    static PerRun<Ref<CarLocation>> here;
    return *here;
}

void CarLocation::Awake() {
    Instance() = this;
    QzUtil::SetLayerRecursively(&GetObject(), ObjectLayer("3DRoomEnv"));
}

void CarLocation::Switch(bool on) const { QzUtil::SetActive(hideList, on); }
