#pragma once
#include "engine/physics/Solid.h"
#include "engine/render/Camera.h"
#include "engine/ui/Image.h"
#include "game/events/season_battle/combat/PoolManager.h"

/// The reticle. It moves faster than the finger, within the upper half of the screen. While there is nobody to aim at,
/// it shows only below a finger: it would lie on the player's own roof.
class AimCtrl : public engine::Component {
    FIELDS(AimCtrl, engine::Component, aimUIElement, reticle, mainCamera, clickableLayer, aimPosition)
public:
    engine::Ref<engine::Object> aimUIElement;
    engine::Ref<engine::Image> reticle;  // its picture
    engine::Ref<engine::Camera> mainCamera;
    engine::LayerMask clickableLayer;
    engine::Ref<engine::Object> aimPosition;  // goes to what lies under the reticle

    void AimToWorldPosition();
    void LateUpdate() override;

private:
    engine::Vec2 startPosition_{0};  // of the finger, a frame ago
    bool isMouseDown_ = false;
};

/// Follows the aim, and fires as long as a finger is down.
class MachinegunCtrl : public engine::Component {
    FIELDS(MachinegunCtrl, engine::Component, target, bulletStartTransform, fireRate, bulletPoolManager, fxPoolManager)
public:
    engine::Ref<engine::Object> target;  // stands in the same space as the bullets
    engine::Ref<engine::Object> bulletStartTransform;
    float fireRate = 0.15f;  // seconds from shot to shot
    engine::Ref<DesertCar::PoolManager> bulletPoolManager, fxPoolManager;

    void Shoot();
    void Update() override;

private:
    engine::Ref<engine::RunningRoutine> firing_;
};

/// Flies straight on until it meets the ground or an enemy, or is out of sight.
class BulletCtrl : public engine::Component, public engine::CollisionHandler {
    FIELDS(BulletCtrl, engine::Component, speed, haveRandomDamage, randomDamageExtent, damage, range)
public:
    float speed = 50;
    bool haveRandomDamage = false;
    int randomDamageExtent = 0, damage = 10;
    float range = 100;

    engine::Ref<DesertCar::PoolManager> bulletPoolManager;
    bool hasCollided = false;
    engine::Vec3 tar{0};

    void SetDirection(engine::Vec3 target);
    /// Another one each time, if it has random damage.
    int Damage() const;

    void Awake() override { bulletPoolManager = GetInParents<DesertCar::PoolManager>(); }
    void OnEnable() override { hasCollided = false; }
    void OnDisable() override;
    void Update() override;
    void OnCollisionEnter(engine::Solid& other) override;

private:
    engine::Vec3 direction_{0};
};
