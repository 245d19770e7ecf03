#include "game/shared/view/BorderTilemap.h"

REGISTER(BorderTilemapRenderer)

using engine::Rect;
using engine::Vec2;

namespace {
/// Keeps neighbouring tiles of the sheet from shining through.
Rect Inner(Rect uv) { return {uv.position + uv.size * 0.01f, uv.size * 0.98f}; }

Rect RectOf(engine::Vec4 v) { return {{v.x, v.y}, {v.z, v.w}}; }
}  // namespace

void BorderTilemapRenderer::ShowBorder(const RenderSlotsProvider& provider) {
    mesh.Clear();
    if (!tilemap) return;
    sprite = tilemap->sprite;
    material = tilemap->material;
    const Vec2 start = provider.StartPosition(slotSize);
    const auto holds = [&](IntVector2 at, const BorderTilemap::Condition& condition) {
        return provider.GetSlot(at + condition.offset).isOccupied == (condition.conditionEnum == ConditionEnum::Full);
    };
    const auto draw = [&](Vec2 cells, Vec2 size, Rect uv, engine::Color tint) {
        const auto onSheet = [&](Vec2 at) {
            return sprite ? sprite->uvMin + (sprite->uvMax - sprite->uvMin) * at : at;
        };
        mesh.Quad({start + slotSize * cells, slotSize * size}, onSheet(uv.Min()), onSheet(uv.Max()),
                  engine::Pack(tint));
    };
    const auto drawQuarter = [&](const RenderSlotsProvider::Slot& slot, Vec2 quarter, TilePosition position) {
        const Vec2 cell = slot.position.ToVector2();
        for (const auto& tile : tilemap->tiles)
            for (const auto& use : tile.positions) {
                if (use.position != position) continue;
                if (!std::ranges::all_of(use.conditions,
                                         [&](const auto& condition) { return holds(slot.position, condition); }))
                    continue;
                for (const auto& part : use.drawableRects) {
                    const Rect place = RectOf(part.localImageRect);
                    draw(cell + 0.5f + place.position, place.size, RectOf(part.uvRect), slot.tint);
                }
                if (use.drawableRects.empty())
                    draw(cell + quarter, Vec2(0.5f),
                         Inner({tile.rowColumnInTileMap.ToVector2() * tilemap->uvSize, tilemap->uvSize}), slot.tint);
                return;
            }
    };
    const auto slots = provider.GetAllSlots();
    for (const auto& [quarter, position] : {std::pair{Vec2(0, 0), TilePosition::BottomLeft},
                                            {Vec2(0, 0.5f), TilePosition::TopLeft},
                                            {Vec2(0.5f, 0), TilePosition::BottomRight},
                                            {Vec2(0.5f, 0.5f), TilePosition::TopRight}})
        for (const auto& slot : slots)
            if (slot.isOccupied) drawQuarter(slot, quarter, position);
}
