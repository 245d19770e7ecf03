/*
 * Moves, rams and wrecks a fighting car. Drive carries the whole object along z, while rams and
 * shakes move only carParts sideways, so the two can run together. Sideways moves share one
 * sequence, and a new one replaces the old. FallApart ends that and hands the pieces to physics,
 * and RamSensor turns collisions into hits.
 */
#include "game/events/season_battle/combat/CombatCar.h"

#include "engine/Engine.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Outline.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

bool IsOnLayer(const Solid& solid, std::string_view layer) { return solid.GetObject().layer == ObjectLayer(layer); }

void Rehang(Object& object, Object* parent) {
    const Quat rotation = object.Rotation();
    const Vec3 scale = object.WorldScale();
    object.SetParent(parent, true);
    object.SetRotation(rotation);
    // Divides out the new parent's scale: a piece of world size 1 under a parent of size 2 gets
    // 0.5.
    object.SetLocalScale(parent ? scale / parent->WorldScale() : scale);
}

void CombatCar::Drive(float speed) {
    constexpr float degreesPerUnit = 45;  // fewer than true, or the spokes would seem to stand
    const float way = speed * Time::Delta();
    GetObject().SetPosition(Position() + Vec3(0, 0, way));
    if (isWrecked_) return;
    const Quat roll = glm::angleAxis(glm::radians(way * degreesPerUnit), Vec3(1, 0, 0));
    // The roll is applied on the left, about the parent's x axis, whatever the wheel's own turn.
    // Normalizing keeps rounding errors from piling up over the frames.
    for (const Ref<Object>& wheel : wheels) wheel->SetLocalRotation(glm::normalize(roll * wheel->LocalRotation()));
}

Tween& CombatCar::NewSequence() {
    sequence.Kill();
    // A ram cut short would leave the body turned. Its place is not reset, so the next move starts
    // from wherever it is.
    carParts->SetLocalAngles(Vec3(0));
    sequence = Tween::Sequence();
    return sequence.With(Ref<Managed>(this));
}

Tween& CombatCar::Ram(float reach) {
    // The moves take 0.4 + 0.3 + 0.4 = 1.1 s: out past the lane, in to `reach`, back to the lane.
    // Both turns fall within the first 0.4 s, so the body is straight again before it lunges.
    return NewSequence()
        .Append(Tween::MoveX(carParts, -3.5f).Over(0.4f))
        .Append(Tween::MoveX(carParts, reach).Over(0.3f))
        .Append(Tween::MoveX(carParts, enemyLane).Over(0.4f))
        .Insert(0, Tween::Rotate(carParts, Vec3(0, -10, 0)).Over(0.2f))
        .Insert(0.2f, Tween::Rotate(carParts, Vec3(0)).Over(0.2f));
}

void CombatCar::Shake() {
    NewSequence().Append(Tween::MoveX(carParts, 3.5f).Over(0.1f)).Append(Tween::MoveX(carParts, playerLane).Over(0.3f));
}

std::vector<Ref<Object>> CombatCar::Pieces() const {
    std::vector<Ref<Object>> pieces = carBody->Children();
    // Build hangs the wheels under the axles, so they are not among the body's children.
    pieces.insert(pieces.end(), wheels.begin(), wheels.end());
    return pieces;
}

void CombatCar::FallApart() {
    // From now on Drive no longer turns the wheels, which physics is about to move.
    isWrecked_ = true;
    sequence.Kill();
    puppetCtrl->OpenPuppet();
    animator->SetEnabled(false);
    Destroy(Ref<Object>(&impact->GetObject()));
    if (shadow_) Tween::Fade(shadow_->Get<MeshRenderer>(), 0).Over(0.15f);
    if (const auto outline = carParts->Get<Outline>()) outline->SetEnabled(false);
    dust->SetActive(false);
    explosion->SetActive(true);
    QzSoundSystem::Play(SFXType::BombExplode);

    Random& chance = Random::Effects();
    const auto anyWay = [&] { return Vec3(chance.Range(-1.f, 1.f), chance.Range(-1.f, 1.f), chance.Range(-1.f, 1.f)); };
    for (const Ref<Object>& piece : Pieces()) {
        const auto body = piece->Get<RigidBody>();
        const auto solid = piece->Get<MeshSolid>();
        // Build gives each car piece both; other children of the body may lack them.
        if (!body || !solid) continue;
        body->isKinematic = false;
        body->useGravity = true;
        solid->SetEnabled(true);
        // Only speed along the road is kept: with keptSpeed 0.5, 10 becomes 5.
        body->velocity = Vec3(0, 0, body->velocity.z * keptSpeed);
        body->AddExplosionForce(blast * chance.Range(0.7f, 1.3f), carBody->ToWorld(Vec3(0, -0.9f, 0) + anyWay() * 0.3f),
                                100);
        // Lighter pieces spin faster; at mass 1.6 an axis gains at most about 3.1.
        body->spin += anyWay() * 5.f / body->mass;
    }
}

void RamSensor::OnCollisionEnter(Solid& other) {
    if (!IsOnLayer(other, "EnemyImpact")) return;
    OnRammed();
    for (const auto& sparks : collisionFx->GetAllInChildren<ParticleSystem>()) sparks->Play();
    QzSoundSystem::Play(SFXType::MetalCollide);
    // OnRammed may have destroyed this sensor, as FallApart does with `impact`.
    if (!IsAlive()) return;  // it has gone with its car
    // Being off for a second is what spaces the rams.
    Get<Solid>()->SetEnabled(false);
    After(1, [this] { OpenCollider(); });
}

void RamSensor::OpenCollider() { Get<Solid>()->SetEnabled(true); }
