#pragma once
#include "engine/render/Camera.h"

/// A small world that one finger turns. It comes back as it was left when its scene is loaded again.
class SimpleRotWorld : public engine::Component {
    FIELDS(SimpleRotWorld, engine::Component, sceneGos, initRot, currScale, mainCamera, qzLightSetup)
    std::vector<engine::Ref<engine::Object>> sceneGos;
    engine::Vec3 initRot{20, 0, 0};  // degrees: how far the camera looks down, and around
    float currScale = 10;            // its distance from the middle
    engine::Ref<engine::Camera> mainCamera;
    engine::Ref<engine::Object> qzLightSetup;  // turns along

    static engine::Ref<SimpleRotWorld>& Instance();

    void HideWorld() { Switch(false); }
    void ShowWorld() { Switch(true); }
    /// By as much as a finger moves, in pixels.
    void RefreshRot(engine::Vec2 rotDelta);

    void Awake() override;
    void Begin() override { RefreshRot({0, 0}); }
    void Update() override;

private:
    void Switch(bool on) const;
};
