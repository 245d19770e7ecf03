#pragma once
#include "engine/render/SpriteRenderer.h"

namespace QzMatch3 {

/// The floor of one slot: every other one has the pattern, the rest a faint light, and all glow when they are lit.
class SlotLightBehaviour : public engine::Component {
    FIELDS(SlotLightBehaviour, engine::Component, lightSprite, slotBckSprite, lightAlpha, fullLightAlpha)
public:
    engine::Ref<engine::SpriteRenderer> lightSprite, slotBckSprite;
    float lightAlpha = 0.1f;      // at rest
    float fullLightAlpha = 0.1f;  // at full intensity

    void Init(bool hasPattern);
    void SetLight(float intensity);

private:
    bool isBackPatternEnabled = false;
};

}  // namespace QzMatch3
