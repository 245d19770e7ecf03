/*
 * Small components that turn, shake or aim their object, set up a camera, or fade sprites. They
 * work independently of each other, mostly by writing a pose or colour anew in each update. Only
 * CameraShake has shared state: the newest instance, which Awake replaces.
 */
#include "game/shared/effects/Movers.h"

#include "engine/core/Application.h"
#include "engine/math/LookAlong.h"
#include "engine/render/Camera.h"

using namespace engine;

REGISTER(CameraShake)
REGISTER(CameraLookAt)
REGISTER(FixedPointCameraSetting)
REGISTER(RotateY)
REGISTER(RotateZ)
REGISTER(RandomRotateOnEnable)
REGISTER(SpriteGroup)

static PerRun<Ref<CameraShake>> newestShake;

Ref<CameraShake> CameraShake::myCameraShake() { return *newestShake; }

void CameraShake::Awake() {
    newestShake = this;
    // Taken once, in world space. Whenever no shake runs, Update puts the object back here, so
    // moving it by other means does not last.
    startPos_ = Position();
}

void CameraShake::ShakeCamera(float shakePwr, float shakeDur) {
    shakeAmount_ = shakePwr;
    shakeTimer_ = shakeDur;
}

void CameraShake::Update() {
    if (shakeTimer_ < 0) return GetObject().SetPosition(startPos_);
    Random& random = Random::Effects();
    // The square root spreads the jolts evenly over a disc instead of crowding them at its centre;
    // the factor 0.3 below then narrows the disc sideways. With an amount of 1, a random value of
    // 0.25 gives a distance of 0.5.
    const float angle = random.Range(0.0f, 6.2831853f), distance = std::sqrt(random.Value()) * shakeAmount_;
    GetObject().SetPosition(Position() + Vec3(std::cos(angle) * distance * 0.3f, std::sin(angle) * distance, 0));
    shakeTimer_ -= Time::Delta();
}

void CameraLookAt::Update() {
    if (!lookAt) return;
    const Vec3 way = lookAt->Position() - Position();
    // At the target's own position there is no direction to look along, so the rotation stays.
    if (glm::length(way) > 0) GetObject().SetRotation(LookAlong(way));
}

void FixedPointCameraSetting::Begin() {
    const Ref<Camera> camera = Get<Camera>();
    if (!camera) return;
    camera->postProcessing = true;
    camera->layers = 1u << ObjectLayer("3DRoom") | 1u << ObjectLayer("3DRoomEnv");
}

void RotateY::Update() {
    // Multiplying from the left turns about the world's axis, however the object is tilted.
    GetObject().SetRotation(glm::angleAxis(glm::radians(Time::Delta()), Vec3(0, 1, 0)) * GetObject().Rotation());
}

void RotateZ::Update() { GetObject().SetLocalAngles(GetObject().LocalAngles() - Vec3(0, 0, Speed * Time::Delta())); }

void RandomRotateOnEnable::OnEnable() {
    const float angle = Random::Effects().Range(minRotation, maxRotation);
    // Replaces the local rotation rather than adding to it, so repeated enabling does not add up.
    // The axis needs a length above zero to be normalized.
    GetObject().SetLocalRotation(glm::angleAxis(glm::radians(angle), glm::normalize(rotationAxis)));
}

void SpriteGroup::LateUpdate() {
    for (const Ref<SpriteRenderer>& sprite : sprites)
        if (sprite) sprite->color.a = alphaValue;
}
