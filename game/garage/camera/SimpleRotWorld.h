#pragma once
#include "engine/render/Camera.h"

/// A small world that one finger turns: the camera orbits its origin, and the light goes along.
class SimpleRotWorld : public engine::Component {
    FIELDS(SimpleRotWorld, engine::Component, sceneGos, initRot, currScale, mainCamera, qzLightSetup, HideWorld,
           ShowWorld)
public:
    std::vector<engine::Ref<engine::Object>> sceneGos;
    engine::Vec3 initRot{0};  // pitch, yaw and roll of the camera
    float currScale = 1;      // its distance
    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::Object> qzLightSetup;

    /// None while there is no such world.
    static engine::Ref<SimpleRotWorld> Instance();
    void HideWorld();
    void ShowWorld();
    /// By what a finger has moved, in pixels.
    void RefreshRot(engine::Vec2 rotDelta);

    void Awake() override;
    void Begin() override;
    void Update() override;
};
