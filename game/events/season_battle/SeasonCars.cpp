#include "game/events/season_battle/SeasonCars.h"

#include "engine/Engine.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/ModelTree.h"
#include "engine/render/SpriteRenderer.h"
#include "game/garage/cars/CarsDB.h"

using namespace engine;
using QzMatch3::ItemColor;

REGISTER(SeasonCarCtrl)
REGISTER(SeasonCarGunCtrl)

namespace {
/// The enemy's paint is dark red, so that two cars of a kind are told apart.
void Repaint(MeshRenderer& renderer) {
    for (size_t i = 0; renderer.model && i < renderer.model->Sections().size(); ++i) {
        const Ref<Material> material = renderer.MaterialAt(i);
        if (!material || !material->assetName.starts_with("paint")) continue;
        const Ref<Material> own = Make<Material>(*material);
        own->values.Set("base", Color{0.62f, 0.08f, 0.12f, 1});
        renderer.SetMaterial(i, own);
    }
}
}  // namespace

/// The player drives the car that is being restored, as it will be; the enemy any of them.
void SeasonCarCtrl::Awake() {
    const auto cars = CarsDB::instance();
    const std::string name = !cars ? "Pip" : isEnemy ? cars->GetRandomCar()->name : cars->Active()->name;
    Ref<ModelTree> model = ModelTree::Load("cars/" + name);
    if (!model) model = ModelTree::Load("cars/Pip");
    model->Build(*carParts);
    for (const auto& renderer : carParts->GetAllInChildren<MeshRenderer>(true)) {
        for (Object* at = &renderer->GetObject(); at != &*carParts; at = at->Parent())
            if (at->name.starts_with("Old")) renderer->SetActive(false);
        if (isEnemy) Repaint(*renderer);
    }
}

/// A destroyed car stays destroyed.
void SeasonCarCtrl::SetHealth(int value) {
    if (currentHealth_ < 1) return;
    currentHealth_ = std::min(value, maxHealth);
    if (currentHealth_ < 1) destroyed();
    OnHealthChanged(currentHealth_);
}

void SeasonCarCtrl::BeHit(int damage) {
    Tween::KillAll(carParts);
    const float outside = isEnemy ? -1.f : 1.f;
    Tween::Sequence().Append(Tween::MoveLocalX(carParts, outside).Over(0.1f)).Append(Tween::MoveLocalX(carParts, 0).Over(0.3f));
    SetHealth(currentHealth_ - damage);
    damaged(damage);
}

void SeasonCarCtrl::SlowDown() {
    Tween::KillAll(carParts);
    Tween::Sequence()
        .Append(Tween::MoveLocal(carParts, {0, 0, -5}).Over(0.8f).Ease(Ease::OutQuad))
        .Append(Tween::MoveLocal(carParts, {0, 0, 1}).Over(1).Ease(Ease::InOutSine))
        .Append(Tween::MoveLocal(carParts, {0, 0, 0}).Over(0.7f).Ease(Ease::InOutSine));
}

Routine SeasonCarCtrl::Ram(std::function<void()> hits) {
    if (currentHealth_ < 1) co_return;
    Tween::KillAll(carParts);
    Tween::Sequence().Append(Tween::Rotate(carParts, Vec3(0, -10, 0)).Over(0.2f)).Append(Tween::Rotate(carParts, Vec3(0)).Over(0.2f));
    co_await Tween::MoveLocalX(carParts, -1).Over(0.4f);
    co_await Tween::MoveLocalX(carParts, 3.4f).Over(0.3f).Ease(Ease::InQuad);
    hits();
    co_await Tween::MoveLocalX(carParts, 0).Over(0.4f);
}

/// Every part of the body goes its own way.
void SeasonCarCtrl::CarExplosion() {
    Tween::KillAll(carParts);
    Random& chance = Random::Effects();
    std::vector<Ref<Object>> parts = carParts->Children();
    while (parts.size() == 1) parts = std::vector<Ref<Object>>(parts[0]->Children());
    for (const Ref<Object>& part : parts) {
        const Vec3 to = part->Position() + Vec3(chance.Range(-3.f, 3.f), 0.1f - part->Position().y, chance.Range(-6.f, 1.f));
        const float time = chance.Range(0.8f, 1.3f);
        Tween::Jump(part, to, chance.Range(1.5f, 4.f)).Over(time).Ease(Ease::Linear);
        Tween::Rotate(part, Vec3(chance.Range(-400.f, 400.f), chance.Range(-300.f, 300.f), chance.Range(-200.f, 200.f))).Over(time);
    }
}

// --- the gun ---

void SeasonCarGunCtrl::AddBullet(BulletType type) {
    if (type.bulletColor == ItemColor::Blue) haveBlueBullet = true;
    else if (type.bulletColor == ItemColor::Red || type.bulletColor == ItemColor::Yellow) bulletQueue.push_back(type);
    if (!isShooting) Start(Shoot());
}

Routine SeasonCarGunCtrl::Shoot() {
    isShooting = true;
    while (!bulletQueue.empty() || !isBoardSettled()) {
        if (bulletQueue.empty()) {
            co_await NextFrame();
            continue;
        }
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
    if (const auto picture = flying->GetInChildren<SpriteRenderer>()) picture->color = type.bulletColor == ItemColor::Red ? Color{1, 0.35f, 0.25f, 1} : Color{1, 0.85f, 0.2f, 1};
    co_await Tween::Move(flying, target->carParts->Position() + Vec3(0, 0.8f, 0)).Over(0.22f).Ease(Ease::Linear);
    Destroy(flying);
    target->BeHit(type.damage);
}
