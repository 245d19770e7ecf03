/*
 * Moves the main camera on an orbit around the world's origin as one finger drags. The angles live
 * in initRot, and each change is also copied to a per-run cache, from which Awake of the next
 * instance takes them before Begin places the camera.
 */
#include "game/garage/camera/SimpleRotWorld.h"

#include "engine/core/Application.h"
#include "engine/input/Input.h"
#include "game/shared/QzUtil.h"

REGISTER(SimpleRotWorld)

using namespace engine;

namespace {
PerRun<Ref<SimpleRotWorld>> instance;
PerRun<std::optional<Vec3>> cacheInitRot;  // the next world is seen from where the last one was

Quat About(Vec3 axis, float degrees) { return glm::angleAxis(glm::radians(degrees), axis); }
}  // namespace

Ref<SimpleRotWorld> SimpleRotWorld::Instance() { return *instance; }
void SimpleRotWorld::HideWorld() { QzUtil::Hide(sceneGos); }
void SimpleRotWorld::ShowWorld() { QzUtil::Show(sceneGos); }

void SimpleRotWorld::Awake() {
    instance = this;
    initRot = (*cacheInitRot).value_or(initRot);
    *cacheInitRot = initRot;
}

void SimpleRotWorld::Begin() {
    Log::Info("SimpleRotWorld Start");
    // A move of zero still clamps the angles and places camera and light.
    RefreshRot(Vec2(0));
}

void SimpleRotWorld::Update() {
    // With two or more fingers the view stays still.
    if (Input::TouchCount() != 1) return;
    for (const Touch& touch : Input::Touches())
        if (touch.held) RefreshRot(touch.moved);
}

void SimpleRotWorld::RefreshRot(Vec2 rotDelta) {
    // Ten units of drag make one degree. The pitch stays between 10 and 45, so the camera neither
    // sinks to the ground nor looks straight down; the heading is free.
    initRot.x = std::clamp(initRot.x - rotDelta.y / 10, 10.f, 45.f);
    initRot.y += rotDelta.x / 10;
    const Quat turn = About({0, 1, 0}, initRot.y) * About({1, 0, 0}, initRot.x);
    // The roll is applied innermost and left out of the position, so it tilts the picture without
    // moving the camera.
    mainCamera->GetObject().SetRotation(turn * About({0, 0, 1}, initRot.z));
    // Stepping back along the view direction keeps the origin in the middle.
    mainCamera->GetObject().SetPosition(turn * Vec3(0, 0, -currScale));
    if (qzLightSetup) {
        const Vec3 angles = qzLightSetup->LocalAngles();
        // Only the heading follows the camera; the light's other angles stay.
        qzLightSetup->SetLocalAngles({angles.x, initRot.y, angles.z});
    }
    *cacheInitRot = initRot;
}
