#pragma once
#include "engine/render/Outline.h"
#include "game/events/season_battle/combat/CombatCar.h"

/// A car of the desert chase: the player's, which keeps its speed, or an enemy, which keeps beside it and rams.
class LittleGamePlayer : public CombatCar {
    FIELDS(LittleGamePlayer, CombatCar, isPlayer, speed, maxHealth, maxSpeed, deceleration, distanceThreshold,
           parallelSpeedVariation, smoothingFactor, partHealth, unbreakableParts, bearers, hitColor, ramColor,
           MoveToRoadCenter)
public:
    bool isPlayer = false;
    float speed = 25;
    float maxHealth = 100;

    // --- how an enemy keeps beside the player ---
    engine::Ref<LittleGamePlayer> playerCarTrans;
    float maxSpeed = 35, deceleration = 10;
    float distanceThreshold = 2;       // further off, it catches up or brakes
    float parallelSpeedVariation = 5;  // else it plays with its speed, by so much
    float smoothingFactor = 0.1f;
    float currentSpeed = 25, targetAdjustedSpeed = 30;

    // --- what bullets do to an enemy ---
    int partHealth = 80;
    std::vector<std::string> unbreakableParts;   // the beginnings of their names
    std::map<std::string, std::string> bearers;  // by the pieces that lie on them
    engine::Color hitColor{1, 0.85f, 0.3f, 1};   // of the line around a piece that was hit

    engine::Color ramColor{1, 0.16f, 0.1f, 1};  // of the line around an enemy who is about to ram

    bool isStrikeBack = false;  // a ram now hurts the enemy instead

    float CurrentHealth() const { return currentHealth_; }
    void SetCurrentHealth(float health);
    void OnHealthChanged();
    void UpdateHealthUI();
    void Die();
    void CarExplosion();

    // --- the player's ---
    void Accelerate();
    /// Swerves aside and back; on the way back it strikes.
    void Dodge();
    void PlayerBeHit();
    void MoveToRoadCenter();

    // --- an enemy's ---
    static int Acceleration();  // another one each time
    void KeepHit();
    void Hit();
    void EnemyBeHit() { SetCurrentHealth(currentHealth_ - 30); }

    void Awake() override;
    void OnEnable() override;
    void Begin() override;
    void Update() override;
    void OnDisable() override;

private:
    void KeepBeside();
    engine::Tween Change(float& value, float to, float seconds);

    float speed_ = 0;  // the player's, now
    float currentHealth_ = 0;
    bool canBeHit_ = true;
    int count_ = 0;  // frames since an enemy last chose its speed
    engine::Ref<engine::RunningRoutine> hitting_;
    engine::Ref<engine::Outline> warning_;
};

/// The side of the player's car.
class ImpactDetection : public RamSensor {
    FIELDS(ImpactDetection, RamSensor, player)
public:
    engine::Ref<LittleGamePlayer> player;

protected:
    void OnRammed() override;
};
