#include "game/match3_classic/views/SlotLights.h"

#include "engine/render/Graphics.h"
#include "game/match3_classic/model/Match3Settings.h"

namespace QzMatch3 {

namespace {
SettingsPart<SlotLights::Settings> settings{"lightSlotSettings"};
}

float SlotLights::IntensityChange::Now() const { return intensity * (1 - settings->easeCurve.At(time / duration)); }

void SlotLights::AddLight(engine::Vec2 slot, float intensity, float duration) {
    if (intensity > 0 && duration > 0) changes_.push_back({slot, intensity, duration});
}
void SlotLights::Update(float deltaTime) {
    std::erase_if(changes_, [&](IntensityChange& change) { return (change.time += deltaTime) >= change.duration; });
}

float SlotLights::IntensityAt(engine::Vec2 slot) const {
    float sum = 0;
    for (const IntensityChange& change : changes_)
        if (change.slot == slot) sum += change.Now();
    return glm::clamp(sum / settings->maxIntensity, 0.f, 1.f);
}

void SlotLights::Draw(const BoardBrush& brush) const {
    if (changes_.empty()) return;
    const engine::Sprite& sprite = *engine::Graphics::Current().sprites.Get("ui/square");
    const engine::Vec2 cell = engine::Vec2(1) / (sprite.Bounds().size * BoardBrush::artScale);
    for (size_t i = 0; i < changes_.size(); ++i) {
        const engine::Vec2 slot = changes_[i].slot;
        if (std::any_of(changes_.begin(), changes_.begin() + int(i), [&](const auto& earlier) { return earlier.slot == slot; })) continue;
        const float light = IntensityAt(slot) * settings->lightAlpha;
        brush.Draw(sprite, slot, BoardOrder::Light, {.scale = cell, .tint = {0.62f, 0.72f, 1, light}, .isLight = true});
    }
}

}  // namespace QzMatch3
