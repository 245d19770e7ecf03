#include "game/garage/tools/DrillModel.h"

#include "game/garage/model/LookAlong.h"
#include "game/shared/device/Vibration.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(DrillModel)

using namespace engine;

void DrillModel::Show(Vec3 position, Vec3 forward, Vec3 up) {
    SetActive(true);
    GetObject().SetPosition(position);
    GetObject().SetRotation(LookAlong(forward, up));
}

void DrillModel::InitWithVariant(size_t index, Color color) {
    for (size_t i = 0; i < variants.size(); ++i) variants[i]->SetActive(i == index);
    for (const auto& particles : GetObject().GetAllInChildren<ParticleSystem>(true)) particles->color = color;
}

void DrillModel::SetPressed(bool pressed) {
    if (pressed == pressed_) return;
    pressed_ = pressed;
    for (const auto& particles : GetObject().GetAllInChildren<ParticleSystem>())
        pressed ? particles->Play() : particles->Stop();
    if (const auto sound = QzSoundSystem::instance())
        pressed ? sound->PlayCarPaintingSFX() : sound->StopCarPaintingSFX();
}

void DrillModel::OnEnable() {
    if (!isNut) return;
    if (const auto sound = QzSoundSystem::instance()) sound->PlayNutSFX();
    Vibration::Vibrate(3000, 40);
}

void DrillModel::OnDisable() {
    SetPressed(false);
    if (!isNut) return;
    if (const auto sound = QzSoundSystem::instance()) sound->StopNutSFX();
    Vibration::StopVibrate();
}
