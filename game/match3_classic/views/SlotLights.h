#pragma once
#include "engine/core/RecycledList.h"
#include "game/match3_classic/views/BoardBrush.h"

namespace QzMatch3 {

/// Light on the floor of slots in which something happens. Flashes of one slot add up and fade.
class SlotLights {
public:
    struct Settings {
        FIELDS(Settings, engine::Record, maxIntensity, lightAlpha, easeCurve)
        float maxIntensity = 2;  // together they are full light then
        float lightAlpha = 0.55f;
        engine::Curve easeCurve = engine::Ease::OutQuad;  // of the fading
    };
    void AddLight(engine::Vec2 slot, float intensity, float duration);
    void Update(float deltaTime);
    float IntensityAt(engine::Vec2 slot) const;  // 0 to 1
    void Draw(const BoardBrush& brush) const;

private:
    struct IntensityChange {
        engine::Vec2 slot;
        float intensity, duration, time = 0;
        float Now() const;
    };
    engine::RecycledList<IntensityChange> changes_;
};

}  // namespace QzMatch3
