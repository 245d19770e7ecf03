/*
 * Moves the bodies of the duel's cars, keeps their health and fires the player's gun. A loaded
 * bullet waits in the queue until Shoot launches it, and Fly carries it to the target and calls
 * BeHit there. The outcome is left to others: death, damage, evasion and the moment of a ram are
 * only reported, through events or a callback.
 */
#include "game/events/season_battle/SeasonCars.h"

#include "engine/Engine.h"
#include "engine/render/SpriteRenderer.h"
#include "game/events/common/CarBody.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;
using QzMatch3::ItemColor;

REGISTER(SeasonCarCtrl)
REGISTER(SeasonCarGunCtrl)

/// The player drives the car that is being restored, as it will be; the enemy any of them.
void SeasonCarCtrl::Awake() {
    CarsDB& cars = *CarsDB::instance();
    if (isEnemy)
        CarBody::Build(*carParts, cars.GetRandomCar()->name, CarBody::enemyPaint);
    else
        CarBody::Build(*carParts, cars.Active()->name);
}

/// A destroyed car stays destroyed.
void SeasonCarCtrl::SetHealth(int value) {
    if (currentHealth_ < 1) return;
    currentHealth_ = std::min(value, maxHealth);
    // Listeners hear of the destruction before they get the final health, which may be negative.
    if (currentHealth_ < 1) destroyed();
    OnHealthChanged(currentHealth_);
}

void SeasonCarCtrl::BeHit(int damage) {
    // Every move of the body first ends the one before, as two would pull at the same position.
    // All of them finish at 0, so a broken-off move leaves no lasting offset.
    Tween::KillAll(carParts);
    const float outside = isEnemy ? -1.f : 1.f;
    Tween::Sequence()
        .Append(Tween::MoveLocalX(carParts, outside).Over(0.1f))
        .Append(Tween::MoveLocalX(carParts, 0).Over(0.3f));
    SetHealth(currentHealth_ - damage);
    damaged(damage);
}

void SeasonCarCtrl::SlowDown() {
    // Takes 2.5 seconds in all: 5 back, then 1 too far ahead, then home.
    Tween::KillAll(carParts);
    Tween::Sequence()
        .Append(Tween::MoveLocal(carParts, {0, 0, -5}).Over(0.8f).Ease(Ease::OutQuad))
        .Append(Tween::MoveLocal(carParts, {0, 0, 1}).Over(1).Ease(Ease::InOutSine))
        .Append(Tween::MoveLocal(carParts, {0, 0, 0}).Over(0.7f).Ease(Ease::InOutSine));
}

Routine SeasonCarCtrl::Ram(std::function<void()> hits) {
    // A wrecked car does not ram, and `hits` is not called either.
    if (currentHealth_ < 1) co_return;
    Tween::KillAll(carParts);
    // Not awaited, so the turn runs alongside the 0.4 seconds of swinging out below.
    Tween::Sequence()
        .Append(Tween::Rotate(carParts, Vec3(0, -10, 0)).Over(0.2f))
        .Append(Tween::Rotate(carParts, Vec3(0)).Over(0.2f));
    co_await Tween::MoveLocalX(carParts, -1).Over(0.4f);
    co_await Tween::MoveLocalX(carParts, 3.4f).Over(0.3f).Ease(Ease::InQuad);
    // Called 0.7 seconds after the start, at the farthest point and before the way back.
    hits();
    co_await Tween::MoveLocalX(carParts, 0).Over(0.4f);
}

void SeasonCarCtrl::CarExplosion() {
    Tween::KillAll(carParts);
    CarBody::Explode(*carParts);
}

// --- the gun ---

void SeasonCarGunCtrl::AddBullet(BulletType type) {
    if (type.bulletColor == ItemColor::Blue)
        haveBlueBullet = true;
    else if (type.bulletColor == ItemColor::Red || type.bulletColor == ItemColor::Yellow)
        bulletQueue.push_back(type);
    // A running Shoot picks up the new bullet by itself.
    if (!isShooting) Start(Shoot());
}

Routine SeasonCarGunCtrl::Shoot() {
    isShooting = true;
    // The board is asked only when the queue is empty; isBoardSettled must be set by then, for
    // calling an empty std::function throws.
    while (!bulletQueue.empty() || !isBoardSettled()) {
        if (bulletQueue.empty()) {
            // Gives the board a frame to move on; without it the loop would spin forever.
            co_await NextFrame();
            continue;
        }
        // Not awaited: a flight takes 0.22 seconds and the next shot follows after 0.3, so each
        // bullet lands before another leaves.
        Start(Fly(bulletQueue.front()));
        bulletQueue.pop_front();
        co_await Seconds(0.3f);
    }
    if (haveBlueBullet) evades();
    co_await Seconds(0.5f);
    haveBlueBullet = false;
    isShooting = false;
}

Routine SeasonCarGunCtrl::Fly(BulletType type) {
    const Ref<Object> flying = Clone(bullet, bullet->Parent());
    flying->SetActive(true);
    flying->SetPosition(muzzle->Position());
    if (const auto picture = flying->GetInChildren<SpriteRenderer>())
        picture->color = type.bulletColor == ItemColor::Red ? Color{1, 0.35f, 0.25f, 1} : Color{1, 0.85f, 0.2f, 1};
    // The aim is fixed at launch; the bullet does not follow a body that moves meanwhile, and it
    // hits in any case.
    co_await Tween::Move(flying, target->carParts->Position() + Vec3(0, 0.8f, 0)).Over(0.22f).Ease(Ease::Linear);
    Destroy(flying);
    target->BeHit(type.damage);
}
