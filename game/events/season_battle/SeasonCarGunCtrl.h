#pragma once
#include "engine/physics/Solid.h"
#include "engine/render/Material.h"
#include "game/events/season_battle/combat/PoolManager.h"
#include "game/framework/event/EventManager.h"
#include "game/shared/match3/ChipType.h"

/// What a skill hands to the gun.
struct BulletType {
    QzMatch3::ItemColor bulletColor{};
    int damage = 0;
};

struct ShootBulletEventArg : EventArgs<ShootBulletEventArg> {
    ShootBulletEventArg(QzMatch3::ItemColor color = {}) : bulletColor(color) {}
    QzMatch3::ItemColor bulletColor;
};

/// The gun on the player's car: what skills load, it fires one after the other.
class SeasonCarGunCtrl : public engine::Component {
    FIELDS(SeasonCarGunCtrl, engine::Component, bulletPoolManager, fxPoolManager)
public:
    engine::Ref<DesertCar::PoolManager> bulletPoolManager, fxPoolManager;
    std::deque<BulletType> bulletQueue;
    bool haveBlueBullet = false;  // the attack of this turn is evaded

    void AddBullet(BulletType bullet);
    void ClearBulletQueue() { bulletQueue.clear(); }

private:
    engine::Routine Shoot();
    engine::Ref<engine::RunningRoutine> shooting_;
};

/// Flies to the left until it meets something.
class SeasonBulletCtrl : public engine::Component, public engine::CollisionHandler {
    FIELDS(SeasonBulletCtrl, engine::Component, speed, yellow, red)
public:
    float speed = 30;
    engine::Ref<engine::Material> yellow, red;
    int damage = 0;

    void Init(const BulletType& bullet);

    void Update() override;
    void OnCollisionEnter(engine::Solid& other) override;
};
