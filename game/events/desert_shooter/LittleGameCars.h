#pragma once
#include <map>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Fields.h"
#include "engine/core/Tween.h"
#include "game/garage/model/MeshCollider.h"

/// A car of the desert chase. The player's stays where it is while the road runs below it; enemies come up beside it.
class LittleGamePlayer : public engine::Component {
    FIELDS(LittleGamePlayer, engine::Component, isPlayer, parts)
public:
    static constexpr float maxHealth = 100;
    static constexpr float playerLane = 2.5f, enemyLane = -2.5f;
    static constexpr float roadSpeed = 25;

    bool isPlayer = false;
    engine::Ref<engine::Object> parts;  // the body

    engine::Event<float> OnHealthChanged;  // the part that is left
    engine::Event<engine::Vec3, int> hit;  // where, and how hard
    engine::Event<> destroyed;

    float CurrentHealth() const { return currentHealth_; }
    void Lose(float health);

    // --- the player's ---
    /// Swerves aside and back; on the way back it strikes.
    void Dodge();
    bool isStrikeBack = false;

    // --- an enemy's ---
    /// Comes up from behind; once it is there, it rams again and again.
    void Attack(LittleGamePlayer& player, std::function<void()> ram);
    struct Target {
        engine::Ref<engine::Object> piece;
        engine::Vec3 point;
        float distance;
    };
    /// What of it a ray meets first.
    std::optional<Target> Cast(const Ray& ray) const;
    /// A bullet: the piece takes it, and a little of it the car. A piece that has had enough flies off.
    void Affected(const Target& target, int damage);

    void Awake() override;
    void Update() override;

private:
    engine::Routine KeepHit(engine::Ref<LittleGamePlayer> player, std::function<void()> ram);
    void KeepBeside();

    float currentHealth_ = maxHealth;
    float speed_ = roadSpeed, aimedSpeed_ = roadSpeed + 5;
    float since_ = 0;  // the last choice of a speed beside the player
    bool isChasing_ = false;
    std::map<const engine::Object*, int> pieceHealth_;
};
