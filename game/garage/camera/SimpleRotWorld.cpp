#include "game/garage/camera/SimpleRotWorld.h"

#include <optional>

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "game/garage/model/LookAlong.h"
#include "game/shared/QzUtil.h"

REGISTER(SimpleRotWorld)

using namespace engine;

static PerRun<std::optional<Vec3>> lastAngles;  // of the world before

Ref<SimpleRotWorld>& SimpleRotWorld::Instance() {
    static PerRun<Ref<SimpleRotWorld>> instance;
    return *instance;
}

void SimpleRotWorld::Awake() {
    Instance() = this;
    if (*lastAngles) initRot = **lastAngles;
}

void SimpleRotWorld::Switch(bool on) const { QzUtil::SetActive(sceneGos, on); }

void SimpleRotWorld::Update() {
    if (Input::TouchCount() != 1) return;
    for (const Touch& touch : Input::Touches())
        if (touch.held) RefreshRot(touch.moved);
}

void SimpleRotWorld::RefreshRot(Vec2 rotDelta) {
    initRot.x = std::clamp(initRot.x - rotDelta.y / 10, 10.0f, 45.0f);
    initRot.y += rotDelta.x / 10;
    *lastAngles = initRot;
    Object& eye = mainCamera->GetObject();
    eye.SetLocalAngles(initRot);
    eye.SetPosition(eye.Rotation() * Vec3(0, 0, -currScale));
    if (qzLightSetup) qzLightSetup->SetLocalAngles({qzLightSetup->LocalAngles().x, initRot.y, qzLightSetup->LocalAngles().z});
}
