#pragma once
#include "engine/render/SpriteRenderer.h"

namespace QzMatch3 {

class LightSlotComponent;
class Slot;

/// The floor of one slot: every other one has the pattern, the rest a faint light, and all glow when they are lit.
class SlotLightBehaviour : public engine::Component {
    FIELDS(SlotLightBehaviour, engine::Component, lightSprite, slotBckSprite, lightAlpha, fullLightAlpha)
public:
    engine::Ref<engine::SpriteRenderer> lightSprite, slotBckSprite;
    float lightAlpha = 0.1f;      // at rest
    float fullLightAlpha = 0.1f;  // at full intensity

    /// As the light of that slot, which must outlive it.
    void Init(const Slot& slot, bool hasPattern);
    /// As a further light of a slot, which is dark at rest.
    void InitWithSlotComponent(const LightSlotComponent& component);
    /// Every frame.
    void Follow();
    void SetLight(float intensity);

private:
    const LightSlotComponent* light_ = nullptr;
    float shown_ = 0;
    bool isBackPatternEnabled = true;
};

}  // namespace QzMatch3
