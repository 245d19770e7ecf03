#pragma once
#include "engine/core/Event.h"
#include "engine/render/Camera.h"
#include "engine/render/Outline.h"
#include "game/events/season_battle/combat/CombatCar.h"

/// A car of the duel. The two drive side by side until one of them has no health left.
class SeasonCarCtrl : public CombatCar {
    FIELDS(SeasonCarCtrl, CombatCar, speed, outlineEffect, BeHit)
public:
    static constexpr int maxHealth = 100;

    float speed = 25;                            // at which it cruises
    engine::Ref<engine::Outline> outlineEffect;  // from the first hit on; may be missing
    float currentSpeed = 25;
    engine::Event<float> OnHealthChanged;

    int CurrentHealth() const { return currentHealth_; }
    /// A destroyed car stays destroyed.
    void SetCurrentHealth(int value);
    void Heal(int amount);
    virtual void BeHit(int damage);
    /// The first car to die decides the duel.
    virtual void Die();
    void CarExplosion();

    void Begin() override { currentSpeed = speed; }
    void Update() override;

protected:
    engine::Tween ChangeSpeed(float to, float seconds);
    engine::Tween speedChange_;

private:
    int currentHealth_ = maxHealth;
};

class SeasonPlayerCarCtrl : public SeasonCarCtrl {
    FIELDS(SeasonPlayerCarCtrl, SeasonCarCtrl, followCamera, SlowDown)
public:
    engine::Ref<engine::Camera> followCamera;       // rides with the car, and only tells where to look from
    engine::Ref<engine::Camera> followCameraClone;  // draws the road, first in the main camera's stack

    /// Evades: drops back and catches up again.
    void SlowDown();
    void BeHit(int damage) override;
    void Die() override;

    void Begin() override;
    void Update() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Camera> mainCamera_;
};

class SeasonEnemyCarCtrl : public SeasonCarCtrl {
    FIELDS(SeasonEnemyCarCtrl, SeasonCarCtrl, damage, damageUIEffectStartPos)
public:
    int damage = 10;  // of a ram
    engine::Ref<engine::Object> damageUIEffectStartPos;

    /// Rams the player's car, and then lets the player move again.
    void Hit();
    void BeHit(int damage) override;
    void Die() override;
};

/// The side of the player's car.
class ImpactBox : public RamSensor {
    FIELDS(ImpactBox, RamSensor)
protected:
    void OnRammed() override;
};
