#pragma once
#include <deque>

#include "engine/core/Event.h"
#include "engine/core/Tween.h"
#include "game/events/season_battle/SkillManager.h"

/// A car of the duel. The two drive side by side; what moves is the body, beside the place of its car.
class SeasonCarCtrl : public engine::Component {
    FIELDS(SeasonCarCtrl, engine::Component, carParts, isEnemy)
public:
    static constexpr int maxHealth = 100;

    engine::Ref<engine::Object> carParts;  // the body
    bool isEnemy = false;

    engine::Event<int> OnHealthChanged;
    engine::Event<int> damaged;  // by so much, for the number that pops up
    engine::Event<> destroyed;

    int CurrentHealth() const { return currentHealth_; }
    void Heal(int amount) { SetHealth(currentHealth_ + amount); }
    void BeHit(int damage);
    /// Drops back and catches up again.
    void SlowDown();
    /// Rams the other car; `hits` when it gets there.
    engine::Routine Ram(std::function<void()> hits);
    /// Falls into its parts.
    void CarExplosion();

    void Awake() override;

private:
    void SetHealth(int value);
    int currentHealth_ = maxHealth;
};

/// The gun on the player's car: what skills load, it fires one after the other.
class SeasonCarGunCtrl : public engine::Component {
    FIELDS(SeasonCarGunCtrl, engine::Component, muzzle, bullet, target)
public:
    engine::Ref<engine::Object> muzzle;
    engine::Ref<engine::Object> bullet;  // the template
    engine::Ref<SeasonCarCtrl> target;

    bool haveBlueBullet = false;           // the next attack is evaded
    std::function<bool()> isBoardSettled;  // until then more may come
    engine::Event<> evades;

    void AddBullet(BulletType type);

private:
    engine::Routine Shoot();
    engine::Routine Fly(BulletType type);
    std::deque<BulletType> bulletQueue;
    bool isShooting = false;
};
