/*
 * Draws a bluish square over each slot that is lit, as strong as the brighter of its two lights.
 */
#include "game/match3_classic/views/SlotLights.h"

#include "engine/render/Graphics.h"

namespace QzMatch3 {

void DrawSlotLights(const BoardBrush& brush, const Match3Game& game) {
    const engine::Sprite& sprite = *engine::Graphics::Current().sprites.Get("ui/square");
    // Divides the sprite's own size and the art scale out again, so that the square is one unit, a
    // whole slot, wide whatever picture is used.
    const engine::Vec2 cell = engine::Vec2(1) / (sprite.Bounds().size * BoardBrush::artScale);
    for (const Slot* slot : game.board->sortedSlotsUpdateList)
        if (const float light = std::max(slot->light.intensity(), slot->backLight.intensity()); light > 0)
            brush.Draw(sprite, slot->localPositionOfCenter(), BoardOrder::Light,
                       {.scale = cell, .tint = {0.62f, 0.72f, 1, 0.5f * light}, .isLight = true});
}

}  // namespace QzMatch3
