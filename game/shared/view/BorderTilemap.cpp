#include "game/shared/view/BorderTilemap.h"

REGISTER(BorderTilemapRenderer)

using engine::Rect;
using engine::Vec2;

namespace {
/// Keeps neighbouring tiles of the sheet from shining through.
Rect Inner(Rect uv) { return {uv.position + uv.size * 0.01f, uv.size * 0.98f}; }

Rect RectOf(engine::Vec4 v) { return {{v.x, v.y}, {v.z, v.w}}; }
}  // namespace

std::vector<BorderTilemap::SortedTilePiece> BorderTilemap::SortedTilesForTilePosition(TilePosition position) const {
    std::vector<SortedTilePiece> sortedTiles;
    for (const TilePiece& tile : tilesOf ? tilesOf->tiles : tiles)
        for (const PositionDefinition& definition : tile.positions)
            if (definition.position == position) sortedTiles.push_back({&tile, &definition});
    return sortedTiles;
}

TilePosition BorderTilemap::TilePositionFromOffset(IntVector2 offset) {
    if (offset == IntVector2{0, 0}) return TilePosition::BottomLeft;
    if (offset == IntVector2{1, 0}) return TilePosition::BottomRight;
    return offset == IntVector2{1, 1} ? TilePosition::TopRight : TilePosition::TopLeft;
}

void BorderTilemapRenderer::ShowBorder(const RenderSlotsProvider& provider) {
    const auto slots = provider.GetAllSlots();
    InitBuffers(provider.MaxSlots() * 8);  // a quarter may have two rectangles
    ClearBuffers();
    if (!tilemap) return;
    sprite = tilemap->sprite;
    material = tilemap->material;
    const Vec2 start = provider.StartPosition(slotSize);
    const auto fits = [&](IntVector2 cell, const BorderTilemap::PositionDefinition& definition) {
        return std::ranges::all_of(definition.conditions, [&](const BorderTilemap::Condition& condition) {
            const IntVector2 other = cell + condition.offset;
            return condition.conditionEnum == ConditionEnum::Full ? provider.IsOccupiedSlot(other)
                                                                  : provider.IsEmptySlot(other);
        });
    };
    for (const IntVector2 quarter : {IntVector2{0, 0}, {0, 1}, {1, 0}, {1, 1}}) {
        const auto candidates = tilemap->SortedTilesForTilePosition(BorderTilemap::TilePositionFromOffset(quarter));
        for (const auto& slot : slots) {
            if (slot.isEmpty()) continue;
            const auto chosen = std::ranges::find_if(
                candidates, [&](const auto& candidate) { return fits(slot.position, *candidate.positionDefinition); });
            if (chosen == candidates.end()) continue;

            const auto draw = [&](Vec2 inCell, Vec2 size, Rect uv) {
                DrawRectangle({start + slotSize * (slot.position.ToVector2() + inCell), slotSize * size}, uv,
                              slot.tint);
            };
            const auto& parts = chosen->positionDefinition->drawableRects;
            for (const auto& part : parts) {
                const Rect place = RectOf(part.localImageRect);
                draw(place.position + 0.5f, place.size, RectOf(part.uvRect));
            }
            if (parts.empty()) draw(quarter.ToVector2() * 0.5f, Vec2(0.5f), Inner(chosen->tilePiece->UvRect(*tilemap)));
        }
    }
}
