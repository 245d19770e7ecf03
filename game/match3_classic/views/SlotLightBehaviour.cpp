#include "game/match3_classic/views/SlotLightBehaviour.h"

#include "game/shared/QzUtil.h"

namespace QzMatch3 {

REGISTER(SlotLightBehaviour)

void SlotLightBehaviour::Init(bool hasPattern) {
    isBackPatternEnabled = hasPattern;
    SetActive(true);
    QzUtil::SetActive(slotBckSprite, hasPattern);
    SetLight(0);
}

void SlotLightBehaviour::SetLight(float intensity) {
    QzUtil::SetActive(lightSprite, !isBackPatternEnabled || intensity > 0);
    lightSprite->color.a = glm::mix(isBackPatternEnabled ? 0 : lightAlpha, fullLightAlpha, intensity);
}

}  // namespace QzMatch3
