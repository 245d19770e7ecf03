#pragma once
#include "game/match3_classic/game/Match3Game.h"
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
    void AddLight(const Slot& slot, float intensity, float duration);
    void Update(const Match3Game& game, float deltaTime);
    void Draw(const BoardBrush& brush, const Match3Game& game) const;

private:
    struct IntensityChange {
        size_t cell;  // the board's index
        float intensity, duration, time = 0;
    };
    engine::RecycledList<IntensityChange> changes_;
    std::vector<float> lights_;  // of each cell, 0 to 1
};

}  // namespace QzMatch3
