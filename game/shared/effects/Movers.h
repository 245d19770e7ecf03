#pragma once
#include "engine/core/Fields.h"
#include "engine/render/SpriteRenderer.h"

/// Jolts its object, usually a camera, and brings it back.
class CameraShake : public engine::Component {
    FIELDS(CameraShake, engine::Component)
    void Awake() override;
    void Update() override;

    // --- the game itself calls none of these ---
    /// The newest. A board shakes its camera by CameraShaker.
    static engine::Ref<CameraShake> myCameraShake();
    void ShakeCamera(float shakePwr, float shakeDur);

private:
    float shakeTimer_ = 0, shakeAmount_ = 0;
    engine::Vec3 startPos_{0};
};

/// Keeps looking at something.
class CameraLookAt : public engine::Component {
    FIELDS(CameraLookAt, engine::Component, lookAt)
    engine::Ref<engine::Object> lookAt;
    void Update() override;
};

/// Makes the camera on its object show the 3D room and nothing else.
class FixedPointCameraSetting : public engine::Component {
    FIELDS(FixedPointCameraSetting, engine::Component)
    void Begin() override;
};

class RotateY : public engine::Component {  // one degree a second about what is upward in the world
    FIELDS(RotateY, engine::Component)
    void Update() override;
};
class RotateZ : public engine::Component {  // clockwise
    FIELDS(RotateZ, engine::Component, Speed)
    float Speed = 1;  // degrees a second
    void Update() override;
};
class RandomRotateOnEnable : public engine::Component {
    FIELDS(RandomRotateOnEnable, engine::Component, rotationAxis, minRotation, maxRotation)
    engine::Vec3 rotationAxis{0, 0, 1};
    float minRotation = 0, maxRotation = 360;
    void OnEnable() override;
};

/// One opacity for several sprites, for animations to drive.
class SpriteGroup : public engine::Component {
    FIELDS(SpriteGroup, engine::Component, sprites, alphaValue)
    std::vector<engine::Ref<engine::SpriteRenderer>> sprites;
    float alphaValue = 1;
    void LateUpdate() override;
};
