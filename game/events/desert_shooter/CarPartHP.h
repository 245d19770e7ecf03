#pragma once
#include "engine/core/Component.h"
#include "engine/core/Fields.h"

class LittleGamePlayer;

/// A piece of an enemy that bullets knock off. A little of what it takes reaches its car.
class CarPartHP : public engine::Component {
    FIELDS(CarPartHP, engine::Component, canNotBreak, maxHealth, explosionPos, bearer)
public:
    bool canNotBreak = false;
    int maxHealth = 80;
    engine::Ref<engine::Object> explosionPos;  // it is thrown away from here
    engine::Ref<engine::Object> bearer;        // the piece that it lies on, and goes with

    int CurrentHealth() const { return currentHealth_; }
    void SetCurrentHealth(int health);
    void OnHealthChanged();
    void Affected(int damage, const engine::Object& bullet);
    void Break();
    /// It goes in three seconds.
    void AutoDestory();

    void OnEnable() override;

private:
    engine::Ref<LittleGamePlayer> car_;
    int currentHealth_ = 0;
    bool isBroken_ = false;
};
