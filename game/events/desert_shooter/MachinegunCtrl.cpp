#include "game/events/desert_shooter/MachinegunCtrl.h"

#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/math/LookAlong.h"
#include "engine/physics/Physics.h"
#include "engine/render/Graphics.h"
#include "engine/render/Outline.h"
#include "engine/ui/Interface.h"
#include "game/events/desert_shooter/CarPartHP.h"
#include "game/events/desert_shooter/LittleGameManager.h"
#include "game/events/desert_shooter/VirtualCameraCtrl.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(AimCtrl)
REGISTER(MachinegunCtrl)
REGISTER(BulletCtrl)

/// Late, when cars and camera are where they are seen.
void AimCtrl::LateUpdate() {
    constexpr float gearing = 3;
    if (Input::IsPressed()) {
        startPosition_ = Input::Position();
        isMouseDown_ = true;
    }
    const auto camera = VirtualCameraCtrl::Instance();
    reticle->SetEnabled(isMouseDown_ || (camera && camera->IsOnEnemy()));
    if (!isMouseDown_) return;
    const Vec2 window(Graphics::Current().Width(), Graphics::Current().Height());
    const Vec2 moved = Input::Position() - std::exchange(startPosition_, Input::Position());
    const Vec2 place =
        glm::clamp(Interface::WindowPosition(*aimUIElement) + moved * gearing, {0, window.y / 2}, window);
    aimUIElement->SetLocalPosition({Interface::ToLocal(*aimUIElement->Parent(), place), 0});
    AimToWorldPosition();
    isMouseDown_ = Input::IsHeld();
}

void AimCtrl::AimToWorldPosition() {
    const Vec3 eye = mainCamera->Position(), ahead = mainCamera->ToWorld(Interface::WindowPosition(*aimUIElement), 10);
    if (const auto hit = Physics::Raycast(eye, ahead - eye, clickableLayer)) aimPosition->SetPosition(hit->point);
}

void MachinegunCtrl::Update() {
    if (const Vec3 way = target ? target->Position() - Position() : Vec3(0); way != Vec3(0))
        GetObject().SetRotation(LookAlong(way));
    if (!Input::IsHeld() && firing_) firing_->Stop();
    if (Input::IsPressed() && !firing_ && LittleGameTouchManager::Instance()->playerCanMove)
        firing_ = Every(fireRate, fireRate, [this] { Shoot(); });
}

void MachinegunCtrl::Shoot() {
    if (!LittleGameTouchManager::Instance()->playerCanMove) return;
    const Ref<Object> bullet = bulletPoolManager->GetFromPool();
    bullet->SetPosition(bulletStartTransform->Position());
    bullet->SetRotation(bulletStartTransform->Rotation());
    bullet->Get<BulletCtrl>()->SetDirection(target->LocalPosition());
    fxPoolManager->GetFromPool();
    QzSoundSystem::Play({SFXType::Hit, QzSoundSystem::anyVariation});
}

void BulletCtrl::SetDirection(Vec3 target) {
    tar = target;
    const Vec3 way = tar - GetObject().LocalPosition();
    direction_ = glm::length(way) > 0.00001f ? glm::normalize(way) : Vec3(0);
}

int BulletCtrl::Damage() const {
    return damage + (haveRandomDamage ? Random::Effects().Range(-randomDamageExtent, randomDamageExtent) : 0);
}

void BulletCtrl::OnDisable() {
    GetObject().SetLocalAngles(Vec3(0));
    GetObject().SetLocalPosition(Vec3(0));
    direction_ = Vec3(0);
}

void BulletCtrl::Update() {
    const Vec3 place = GetObject().LocalPosition() + direction_ * speed * Time::Delta();
    GetObject().SetLocalPosition(place);
    if (glm::length(place) > range) bulletPoolManager->ReturnPool(GetObject());
}

void BulletCtrl::OnCollisionEnter(Solid& other) {
    if (hasCollided || !(IsOnLayer(other, "Ground") || IsOnLayer(other, "Enemy"))) return;
    if (const auto outline = other.Get<Outline>()) outline->SetEnabled(true);
    if (const auto part = other.Get<CarPartHP>()) part->Affected(Damage(), GetObject());
    bulletPoolManager->ReturnPool(GetObject());
    hasCollided = true;
}
