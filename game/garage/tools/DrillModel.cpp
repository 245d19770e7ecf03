/*
 * Shows a tool at the car and ties its particles, sound and vibration to its state. A nut tool is
 * heard and felt from OnEnable to OnDisable, while a paint tool sounds between SetPressed(true)
 * and SetPressed(false).
 */
#include "game/garage/tools/DrillModel.h"

#include "game/shared/device/Vibration.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"

REGISTER(DrillModel)
REGISTER(BlasterParticleCollision)

using namespace engine;

void DrillModel::Show(Vec3 position, Quat rotation) {
    SetActive(true);
    GetObject().SetPosition(position);
    GetObject().SetRotation(rotation);
}

void DrillModel::SetOffsetted(Vec3 offset) {
    if (localOffset) localOffset->SetLocalPosition(offset);
}

void DrillModel::InitWithVariant(int variantIndex, const Ref<TextureFile>& texture) {
    // An index that no variant has hides all the bodies.
    for (const Variant& variant : variants) QzUtil::SetActive(variant.transform, variant.index == variantIndex);
    QzUtil::SetActive(cleanParticle, variantIndex == 0);
    QzUtil::SetActive(sprayParticle, variantIndex == 1);
    // Null keeps the texture from an earlier call.
    if (texture) paintTexture = texture;
}

void DrillModel::SetColorToParticles(Color color) {
    for (const auto& stream : blasterParticleCollisions)
        if (const auto particles = stream ? stream->Get<ParticleSystem>() : nullptr) particles->color = color;
}

void DrillModel::SetPressed(bool pressed) {
    // Only a change gets through, so the same value may be passed again and again without
    // restarting streams or sound.
    if (std::exchange(pressed_, pressed) == pressed) return;
    // Both streams are told, as InitWithVariant shows at most one of them.
    for (const auto& particles : {cleanParticle, sprayParticle})
        if (particles) pressed ? particles->Play() : particles->Stop();
    if (const auto sound = QzSoundSystem::instance(); sound && isPaint)
        pressed ? sound->PlayCarPaintingSFX() : sound->StopCarPaintingSFX();
}

void DrillModel::OnEnable() {
    if (!isNut) return;
    if (const auto sound = QzSoundSystem::instance()) sound->PlayNutSFX();
    Vibration::Vibrate(3000, 40);
}

void DrillModel::OnDisable() {
    // Comes before the nut check, so that any tool hidden while pressed stops its stream and sound
    // and starts unpressed next time.
    SetPressed(false);
    if (!isNut) return;
    if (const auto sound = QzSoundSystem::instance()) sound->StopNutSFX();
    Vibration::StopVibrate();
}
