#include "game/events/desert_shooter/LittleGameCars.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "game/events/common/CarBody.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;

REGISTER(LittleGamePlayer)

namespace {
constexpr int kPieceHealth = 240;
constexpr float kPartForCar = 0.05f;  // of a bullet's damage to a piece
}  // namespace

void LittleGamePlayer::Awake() {
    CarsDB& cars = *CarsDB::instance();
    if (isPlayer)
        CarBody::Build(*parts, cars.Active()->name);
    else
        CarBody::Build(*parts, cars.GetRandomCar()->name, CarBody::enemyPaint);
}

void LittleGamePlayer::Lose(float health) {
    if (currentHealth_ <= 0) return;
    currentHealth_ = std::max(currentHealth_ - health, 0.f);
    OnHealthChanged(currentHealth_ / maxHealth);
    if (currentHealth_ > 0) {
        if (isPlayer)
            Tween::Sequence()
                .Append(Tween::MoveLocalX(parts, 1).Over(0.1f))
                .Append(Tween::MoveLocalX(parts, 0).Over(0.3f));
        return;
    }
    Tween::KillAll(parts);
    isChasing_ = false;
    CarBody::Explode(*parts);
    destroyed();
}

void LittleGamePlayer::Dodge() {
    if (Tween::IsTweening(parts) || currentHealth_ <= 0) return;
    Tween::Sequence()
        .Append(Tween::MoveLocalX(parts, 4).Over(0.4f).Ease(Ease::OutQuad))
        .Join(Tween::Rotate(parts, Vec3(0, 10, 0)).Over(0.2f))
        .Call([this] { isStrikeBack = true; })
        .Append(Tween::MoveLocalX(parts, 0).Over(0.5f).Ease(Ease::InQuad))
        .Join(Tween::Rotate(parts, Vec3(0, -10, 0)).Over(0.25f))
        .Append(Tween::Rotate(parts, Vec3(0)).Over(0.2f))
        .Call([this] { isStrikeBack = false; });
}

// --- enemies ---

void LittleGamePlayer::Attack(LittleGamePlayer& player, std::function<void()> ram) {
    GetObject().SetLocalPosition({-8, 0, 20});
    Tween::MoveLocalX(this, enemyLane).Over(1).Ease(Ease::Linear);
    isChasing_ = true;
    Start(KeepHit(Ref<LittleGamePlayer>(&player), std::move(ram)));
}

Routine LittleGamePlayer::KeepHit(Ref<LittleGamePlayer> player, std::function<void()> ram) {
    const float pause = float(Random::Effects().Range(3, 6));
    co_await Seconds(3);
    while (currentHealth_ > 0 && player->CurrentHealth() > 0) {
        Tween::Sequence()
            .Append(Tween::Rotate(parts, Vec3(0, -10, 0)).Over(0.2f))
            .Append(Tween::Rotate(parts, Vec3(0)).Over(0.2f));
        co_await Tween::MoveLocalX(parts, -1).Over(0.4f);
        co_await Tween::MoveLocalX(parts, 3.2f).Over(0.3f).Ease(Ease::InQuad);
        if (currentHealth_ > 0 && std::abs(GetObject().Position().z) < 4) ram();
        co_await Tween::MoveLocalX(parts, 0).Over(0.4f);
        co_await Seconds(pause);
    }
}

void LittleGamePlayer::Update() {
    if (isChasing_) KeepBeside();
}

/// It catches up or falls back as real cars do, and beside the player it plays with its speed.
void LittleGamePlayer::KeepBeside() {
    constexpr float near = 3, most = 35, brakes = 10, play = 3;
    Vec3 place = GetObject().LocalPosition();
    const float delta = Time::Delta();
    if (place.z < -near) {
        speed_ = std::min(speed_ + 9 * delta, most);
    } else if (place.z > near) {
        speed_ = std::max(speed_ - brakes * delta, 10.f);
    } else {
        if ((since_ += delta) > 3) {
            since_ = 0;
            aimedSpeed_ = roadSpeed + Random::Effects().Range(-play, play);
        }
        speed_ += (std::clamp(aimedSpeed_ - place.z * 0.8f, 0.f, most) - speed_) * std::min(6 * delta, 1.f);
    }
    place.z += (speed_ - roadSpeed) * delta;
    GetObject().SetLocalPosition(place);
}

std::optional<LittleGamePlayer::Target> LittleGamePlayer::Cast(const Ray& ray) const {
    std::optional<Target> first;
    for (const auto& renderer : parts->GetAllInChildren<MeshRenderer>()) {
        if (!renderer->model) continue;
        const float distance = Distance(ray, *renderer->model, renderer->GetObject().World());
        if (distance >= 0 && (!first || distance < first->distance))
            first = {Ref<Object>(&renderer->GetObject()), ray.origin + ray.direction * distance, distance};
    }
    return first;
}

void LittleGamePlayer::Affected(const Target& target, int damage) {
    if (currentHealth_ <= 0) return;
    hit(target.point, damage);
    int& lost = pieceHealth_[&*target.piece];
    const bool wasWhole = lost < kPieceHealth;
    lost += damage;
    if (wasWhole && lost >= kPieceHealth) {
        target.piece->SetParent(nullptr, true);
        CarBody::ThrowAway(target.piece);
        Destroy(target.piece, 3);
    }
    Lose(float(damage) * kPartForCar);
}
