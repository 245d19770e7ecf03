#pragma once
#include <optional>

#include "engine/core/Tween.h"
#include "engine/physics/Solid.h"
#include "engine/render/ParticleSystem.h"
#include "game/events/season_battle/combat/PuppetCtrl.h"

/// What the cars of the duel and of the desert chase share: a restored car of the catalogue, in pieces that can fall
/// off, whose body lunges sideways while the car keeps its lane.
class CombatCar : public engine::Component {
    FIELDS(CombatCar, engine::Component, model, paint, carParts, carBody, axles, animator, puppetCtrl, turret,
           explosion, dust, impact, keptSpeed, blast)
public:
    static constexpr float playerLane = 2.5f, enemyLane = -2.5f;

    std::vector<std::string> model;        // another than the player's of these cars; without any, the player's
    std::optional<engine::Color> paint;    // in place of its own
    engine::Ref<engine::Object> carParts;  // all that is seen; rams and shakes move it
    engine::Ref<engine::Object> carBody;   // gets the pieces of the body
    engine::Ref<engine::Object> axles;     // gets the wheels and the shadow
    engine::Ref<engine::Animator> animator;
    engine::Ref<PuppetCtrl> puppetCtrl;
    engine::Ref<engine::Object> turret;  // goes on the roof; may be missing
    engine::Ref<engine::Object> explosion, dust;
    engine::Ref<engine::Solid> impact;  // with which it rams or is rammed
    float keptSpeed = 1;                // the part of its speed with which a wreck flies on
    float blast = 330;                  // the force that tears it apart

    std::vector<engine::Ref<engine::Object>> wheels;
    engine::Ref<engine::Object> hull;  // the piece that carries the others
    engine::Tween sequence;            // what the body does now

    bool IsWrecked() const { return isWrecked_; }

    void Awake() override { Build(); }
    void OnDisable() override { sequence.Kill(); }

protected:
    /// Goes on along the road.
    void Drive(float speed);
    /// Ends what the body did, and begins a new sequence.
    engine::Tween& NewSequence();
    /// The enemy swings out and lunges as far as `reach`.
    engine::Tween& Ram(float reach);
    /// The player's car is knocked aside.
    void Shake();
    void FallApart();
    /// Those of the body, and the wheels.
    std::vector<engine::Ref<engine::Object>> Pieces() const;

private:
    void Build();
    void Furnish();

    engine::Ref<engine::Object> shadow_;
    bool isWrecked_ = false;
};

/// Takes the enemy's rams, one a second at most.
class RamSensor : public engine::Component, public engine::CollisionHandler {
    FIELDS(RamSensor, engine::Component, collisionFx)
public:
    engine::Ref<engine::Object> collisionFx;

    void OpenCollider();
    void OnCollisionEnter(engine::Solid& other) override;

protected:
    virtual void OnRammed() = 0;
};

/// Gives it another parent, or none; it stays where it is, turned and as large as it is.
void Rehang(engine::Object& object, engine::Object* parent);

/// Whether it is in the layer of that name.
bool IsOnLayer(const engine::Solid& solid, std::string_view layer);
