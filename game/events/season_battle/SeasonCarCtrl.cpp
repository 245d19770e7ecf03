/*
 * Runs the two cars of the duel, from a hit to its outcome. BeHit lowers the health through
 * SetCurrentHealth, which calls the overridden Die when none is left; the base Die decides the
 * duel and wrecks the car, and the override then schedules the panel for winning or losing.
 * Driving is apart from this: Update moves the car by currentSpeed, which tweens change for an
 * evasion or a wreck.
 */
#include "game/events/season_battle/SeasonCarCtrl.h"

#include "engine/Engine.h"
#include "game/events/common/EventBasics.h"
#include "game/events/season_battle/combat/DamageUICtrl.h"
#include "game/events/season_battle/SeasonLevelGameManager.h"

using namespace engine;

REGISTER(SeasonPlayerCarCtrl)
REGISTER(SeasonEnemyCarCtrl)
REGISTER(ImpactBox)

namespace {
constexpr float kShowSeconds = 3;  // from an explosion to the panel

SeasonLevelGameManager& Duel() { return *SeasonLevelGameManager::Instance(); }
}  // namespace

void SeasonCarCtrl::Update() {
    if (currentSpeed > 0) Drive(currentSpeed);
}

void SeasonCarCtrl::SetCurrentHealth(int value) {
    // Without this check a hit on a dead car would call Die again, and healing could revive it.
    if (currentHealth_ < 1) return;
    // Capped only at the top: 95 healed by 10 gives 100, while 5 hit by 10 stays at -5, so
    // listeners must cope with negative health.
    currentHealth_ = std::min(value, maxHealth);
    if (currentHealth_ < 1) Die();
    OnHealthChanged(float(currentHealth_));
}

void SeasonCarCtrl::Heal(int amount) {
    SetCurrentHealth(currentHealth_ + amount);
    OnHealthChanged(float(currentHealth_));
}

void SeasonCarCtrl::BeHit(int) {
    if (outlineEffect && !IsWrecked()) outlineEffect->SetEnabled(true);
}

void SeasonCarCtrl::Die() {
    // Once the duel has ended, a further death neither decides it again nor blows up the car.
    if (Duel().gameEnd) return;
    Duel().Decide();
    CarExplosion();
}

Tween SeasonCarCtrl::ChangeSpeed(float to, float seconds) {
    // The start is a function and not a number, because SlowDown builds its three legs at once,
    // before the speed has reached the start of the later ones.
    return Tween::Value([this] { return currentSpeed; }, to, [this](float now) { currentSpeed = now; })
        .Over(seconds)
        .With(Ref<Managed>(this));
}

void SeasonCarCtrl::CarExplosion() {
    // An evasion still under way would otherwise bring the wreck back to speed.
    speedChange_.Kill();
    speedChange_ = ChangeSpeed(0, 2);
    FallApart();
}

// --- the player's ---

void SeasonPlayerCarCtrl::Begin() {
    SeasonCarCtrl::Begin();
    mainCamera_ = Camera::Main();
    if (!mainCamera_) return;
    followCameraClone = Clone(followCamera, &mainCamera_->GetObject());
    followCameraClone->overlay = true;
    followCameraClone->GetObject().SetRotation(followCamera->GetObject().Rotation());
    followCameraClone->GetObject().SetPosition(followCamera->Position());
    mainCamera_->stack.insert(mainCamera_->stack.begin(), followCameraClone);
    followCamera->SetActive(false);
}

void SeasonPlayerCarCtrl::Update() {
    SeasonCarCtrl::Update();
    // The clone hangs on the main camera, so its position is copied from the car's own camera
    // every frame. The rotation is set only in Begin.
    if (followCameraClone) followCameraClone->GetObject().SetPosition(followCamera->Position());
    if (IsDeveloperKeyPressed("z")) SlowDown();
}

void SeasonPlayerCarCtrl::OnDisable() {
    SeasonCarCtrl::OnDisable();
    if (!followCameraClone) return;
    // Taken out of the stack before it is destroyed, so that the main camera keeps no reference to
    // it.
    if (mainCamera_) std::erase(mainCamera_->stack, followCameraClone);
    Destroy(Ref<Object>(&followCameraClone->GetObject()));
}

/// It makes up exactly what it has lost, if nothing breaks it off: else the cars would no longer be side by side.
void SeasonPlayerCarCtrl::SlowDown() {
    // One evasion at a time, since two would both write currentSpeed.
    if (speedChange_.IsAlive() || IsWrecked()) return;
    speedChange_ = Tween::Sequence()
                       .Append(ChangeSpeed(10, 0.5f))
                       .Append(ChangeSpeed(35, 1))
                       .Append(ChangeSpeed(25, 1))
                       .With(Ref<Managed>(this));
}

void SeasonPlayerCarCtrl::BeHit(int damage) {
    SeasonCarCtrl::BeHit(damage);
    if (!IsWrecked()) Shake();
    SetCurrentHealth(CurrentHealth() - damage);
}

void SeasonPlayerCarCtrl::Die() {
    // Read before the base class runs, as that calls Decide; afterwards this death could not be
    // told from a later one.
    const bool decides = !Duel().gameEnd;
    SeasonCarCtrl::Die();
    if (decides) After(kShowSeconds, [] { Duel().seasonUIManager->ShowLostPanel(); });
}

void ImpactBox::OnRammed() { Duel().playerCarCtrl->BeHit(Duel().enemyCarCtrl->damage); }

// --- the enemy's ---

void SeasonEnemyCarCtrl::Hit() {
    if (CurrentHealth() <= 0 || sequence.IsAlive()) return;  // every piece of a move asks for the same ram
    Ram(1.5f).OnComplete([] { Duel().seasonUIManager->BlockMaskSwitch(false); });
}

void SeasonEnemyCarCtrl::BeHit(int damage) {
    SeasonCarCtrl::BeHit(damage);
    SetCurrentHealth(CurrentHealth() - damage);
    // The number shown is the full damage of the hit, even if the car had less health left.
    DamageUICtrl::Instance()->ShowDamageText(*damageUIEffectStartPos, damage);
}

void SeasonEnemyCarCtrl::Die() {
    const bool decides = !Duel().gameEnd;
    SeasonCarCtrl::Die();
    if (!decides) return;
    Duel().seasonUIManager->GrantWin();  // at once, should the player leave during the show
    After(kShowSeconds, [] { Duel().seasonUIManager->ShowWinPanel(); });
}
