#include "game/match3_classic/views/SlotLights.h"

#include "engine/render/Graphics.h"

namespace QzMatch3 {

namespace {
SettingsPart<SlotLights::Settings> settings{"lightSlotSettings"};
}

void SlotLights::AddLight(const Slot& slot, float intensity, float duration) {
    if (intensity > 0 && duration > 0)
        changes_.push_back({size_t(slot.game.board->Index(slot.position)), intensity, duration});
}

void SlotLights::Update(const Match3Game& game, float deltaTime) {
    const Settings& now = *settings;
    std::erase_if(changes_, [&](IntensityChange& change) { return (change.time += deltaTime) >= change.duration; });
    lights_.assign(game.board->slots.size(), 0);
    for (const IntensityChange& change : changes_)
        lights_[change.cell] +=
            change.intensity * (1 - now.easeCurve.At(change.time / change.duration)) / now.maxIntensity;
}

void SlotLights::Draw(const BoardBrush& brush, const Match3Game& game) const {
    if (changes_.empty()) return;
    const engine::Sprite& sprite = *engine::Graphics::Current().sprites.Get("ui/square");
    const engine::Vec2 cell = engine::Vec2(1) / (sprite.Bounds().size * BoardBrush::artScale);
    const float full = settings->lightAlpha;
    for (int i = 0; i < int(lights_.size()); ++i)
        if (lights_[size_t(i)] > 0)
            brush.Draw(
                sprite, game.LocalPositionOfCenter(game.board->PositionFromIndex(i)), BoardOrder::Light,
                {.scale = cell, .tint = {0.62f, 0.72f, 1, full * std::min(lights_[size_t(i)], 1.f)}, .isLight = true});
}

}  // namespace QzMatch3
