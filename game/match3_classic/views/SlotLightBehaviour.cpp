/*
 * Turns the intensity of a slot's light into the alpha of a sprite, touching the sprite again only
 * when the intensity has changed.
 */
#include "game/match3_classic/views/SlotLightBehaviour.h"

#include "game/match3_classic/model/Slot.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(SlotLightBehaviour)

void SlotLightBehaviour::Init(const Slot& slot, bool hasPattern) {
    // Set before the light is, because SetLight takes the alpha at rest from it: 0 with a pattern,
    // lightAlpha without. A light set up without Init keeps the default, true.
    isBackPatternEnabled = hasPattern;
    QzUtil::SetActive(slotBckSprite, hasPattern);
    InitWithSlotComponent(slot.light);
}

void SlotLightBehaviour::InitWithSlotComponent(const LightSlotComponent& component) {
    light_ = &component;
    GetObject().SetLocalPosition(engine::Vec3(component.slot.localPositionOfCenter(), 0));
    SetActive(true);
    SetLight(0);
}

void SlotLightBehaviour::Follow() {
    if (light_->intensity() != shown_) SetLight(light_->intensity());
}

void SlotLightBehaviour::SetLight(float intensity) {
    shown_ = intensity;
    QzUtil::SetActive(lightSprite, !isBackPatternEnabled || intensity > 0);
    lightSprite->color.a = glm::mix(isBackPatternEnabled ? 0 : lightAlpha, fullLightAlpha, intensity);
}

}  // namespace QzMatch3
