#include "game/events/desert_shooter/LittleGamePlayer.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/Outline.h"
#include "game/events/common/EventBasics.h"
#include "game/events/desert_shooter/CarPartHP.h"
#include "game/events/desert_shooter/LittleGameManager.h"
#include "game/events/desert_shooter/LittleGameUI.h"
#include "game/events/desert_shooter/VirtualCameraCtrl.h"

using namespace engine;

REGISTER(LittleGamePlayer)
REGISTER(ImpactDetection)

void LittleGamePlayer::Awake() {
    CombatCar::Awake();
    if (isPlayer) return;
    warning_ = carParts->Add<Outline>();
    warning_->color = ramColor;
    warning_->width = 0.09f;
    warning_->SetEnabled(false);
    for (const Ref<Object>& piece : Pieces()) {
        piece->Get<Solid>()->SetEnabled(true);
        const Ref<Outline> outline = piece->Add<Outline>();
        outline->color = hitColor;
        outline->SetEnabled(false);
        const Ref<CarPartHP> part = piece->Add<CarPartHP>();
        part->maxHealth = partHealth;
        part->SetCurrentHealth(partHealth);
        part->explosionPos = carBody;
        if (const auto found = bearers.find(piece->name); found != bearers.end())
            part->bearer = carBody->Find(found->second);
        part->canNotBreak =
            std::ranges::any_of(unbreakableParts, [&](auto& name) { return piece->name.starts_with(name); });
    }
}

void LittleGamePlayer::OnEnable() {
    speed_ = speed;
    SetCurrentHealth(maxHealth);
}

void LittleGamePlayer::Begin() {
    if (isPlayer) return;
    LittleGameManager::Instance()->enemy = this;
    KeepHit();
}

void LittleGamePlayer::OnDisable() {
    CombatCar::OnDisable();
    if (hitting_) hitting_->Stop();
}

void LittleGamePlayer::Update() {
    if (isPlayer) {
        Drive(speed_);
        if (Input::IsReleased() && LittleGameTouchManager::Instance()->playerCanMove) Dodge();
    } else if (playerCarTrans) {
        KeepBeside();
    }
    if (IsDeveloperKeyPressed("a") && canBeHit_) {
        Change(speed, 0, 0.1f);
        SetCurrentHealth(0);
    }
}

Tween LittleGamePlayer::Change(float& value, float to, float seconds) {
    return Tween::Value(value, to, [&value](float now) { value = now; }).Over(seconds).With(Ref<Managed>(this));
}

// --- health ---

void LittleGamePlayer::SetCurrentHealth(float health) {
    currentHealth_ = health;
    OnHealthChanged();
}

void LittleGamePlayer::OnHealthChanged() {
    if (!canBeHit_) return;
    if (currentHealth_ <= 0 && maxHealth > 0) Die();
    UpdateHealthUI();
}

void LittleGamePlayer::UpdateHealthUI() {
    const Ref<CarHPUICtrl> bars = CarHPUICtrl::Instance();
    if (!bars) return;
    const float fill = std::max(currentHealth_, 0.f) / maxHealth;
    isPlayer ? bars->SetPlayerHp(fill) : bars->SetEnemyHp(fill);
}

void LittleGamePlayer::Die() {
    canBeHit_ = false;
    Change(speed_, 0, 0.1f).OnComplete([this] { CarExplosion(); });
}

void LittleGamePlayer::CarExplosion() {
    const Ref<LittleGameManager> run = LittleGameManager::Instance();
    if (IsWrecked()) return;
    playerCarTrans = nullptr;
    isStrikeBack = false;
    if (hitting_) hitting_->Stop();
    FallApart();
    if (isPlayer) return run->PlayerDestroyed();

    for (const auto& part : GetObject().GetAllInChildren<CarPartHP>()) part->AutoDestory();
    Destroy(Ref<Object>(&GetObject()), 3);
    if (run->IsLost()) return;  // a bullet that was still in the air decides nothing
    VirtualCameraCtrl::Instance()->FocusOnEnemy();
    run->DefeatedAnEnemy();
    if (const auto bars = CarHPUICtrl::Instance()) bars->NewTargetDone();
}

// --- the player's ---

void LittleGamePlayer::Accelerate() { Change(speed_, speed + 5, 1); }

void LittleGamePlayer::Dodge() {
    isStrikeBack = false;
    NewSequence()
        .Append(Tween::MoveX(carParts, 6.5f).Over(0.8f))
        .Append(Tween::MoveX(carParts, playerLane).Over(1))
        .Insert(0.8f, Tween::Rotate(carParts, Vec3(0, -10, 0)).Over(0.5f))
        .Insert(1.3f, Tween::Rotate(carParts, Vec3(0)).Over(0.5f))
        .InsertCall(0.8f, [this] { isStrikeBack = true; })
        .InsertCall(1.4f, [this] { isStrikeBack = false; })
        .Ease(Ease::OutQuad);
}

void LittleGamePlayer::PlayerBeHit() {
    Shake();
    SetCurrentHealth(currentHealth_ - float(60 + Random::Effects().Range(-10, 10)));
}

void LittleGamePlayer::MoveToRoadCenter() {
    isStrikeBack = false;
    NewSequence().Append(Tween::MoveX(carParts, 0).Over(1));
}

void ImpactDetection::OnRammed() {
    if (!player->isStrikeBack) return player->PlayerBeHit();
    if (const auto& enemy = LittleGameManager::Instance()->enemy) enemy->EnemyBeHit();
}

// --- an enemy's ---

int LittleGamePlayer::Acceleration() { return Random::Effects().Range(0, 10); }

void LittleGamePlayer::KeepBeside() {
    constexpr int framesOfOneSpeed = 600;
    ++count_;
    const float ahead = Position().z - playerCarTrans->Position().z;
    if (ahead < -distanceThreshold) {
        currentSpeed = std::min(currentSpeed + Time::Delta() * float(Acceleration()), maxSpeed);
    } else if (ahead > distanceThreshold) {
        currentSpeed = std::max(currentSpeed - deceleration * Time::Delta(), 0.f);
    } else {
        if (count_ > framesOfOneSpeed) {
            count_ = 0;
            const float play = Random::Effects().Range(-parallelSpeedVariation, parallelSpeedVariation);
            targetAdjustedSpeed = std::clamp(speed + play, 0.f, maxSpeed);
        }
        currentSpeed += (targetAdjustedSpeed - currentSpeed) * std::clamp(smoothingFactor, 0.f, 1.f);
    }
    Drive(currentSpeed);
}

void LittleGamePlayer::KeepHit() {
    if (hitting_) hitting_->Stop();
    hitting_ = Every(3, float(Random::Effects().Range(3, 6)), [this] { Hit(); });
}

/// It flashes and leans over before it comes, so that the player can let go in time.
void LittleGamePlayer::Hit() {
    if (!playerCarTrans || playerCarTrans->CurrentHealth() <= 0) return;
    const auto flash = [this](bool isOn) { return [this, isOn] { warning_->SetEnabled(isOn); }; };
    Tween& ram = Ram(1);
    for (const auto& [at, isOn] : {std::pair(0.f, true), {0.12f, false}, {0.2f, true}, {0.32f, false}, {0.4f, true}})
        ram.InsertCall(at, flash(isOn));
    ram.InsertCall(0.75f, flash(false));
    for (const Ref<Object>& part : {carBody, Ref<Object>(&puppetCtrl->GetObject())})
        ram.Insert(0, Tween::Rotate(part, Vec3(0, 0, 9)).Over(0.3f).Ease(Ease::OutQuad))
            .Insert(0.4f, Tween::Rotate(part, Vec3(0, 0, -6)).Over(0.2f))
            .Insert(0.75f, Tween::Rotate(part, Vec3(0)).Over(0.3f));
}
