/*
 * Answers which cells are occupied, either from a level's definition or from a list filled by
 * hand. Both centre the grid by the size of the whole board, not of the occupied part, so shapes
 * line up with it.
 */
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
bool IsOccupied(const LevelDefinition::SlotDefinition& definition) {
    return definition.slotType == SlotType::PlayingSpace;
}
}  // namespace

int LevelDefinitionTilesSlotsProvider::MaxSlots() const { return level.size.width * level.size.height; }

Vec2 LevelDefinitionTilesSlotsProvider::StartPosition(float slotSize) const {
    return Centered({level.size.width, level.size.height}, slotSize);
}

TilesSlotsProvider::Slot LevelDefinitionTilesSlotsProvider::GetSlot(IntVector2 position) const {
    // There may be no definition at a position, which then counts as not occupied.
    const auto* definition = level.GetSlot(position);
    return {position, definition && IsOccupied(*definition)};
}

std::vector<TilesSlotsProvider::Slot> LevelDefinitionTilesSlotsProvider::GetAllSlots() const {
    std::vector<Slot> allSlots;
    for (const auto& definition : level.slots) allSlots.push_back({definition.position, IsOccupied(definition)});
    return allSlots;
}

bool ListSlotsProvider::ContainsPosition(IntVector2 position) const {
    return std::ranges::find(allSlots, position, &Slot::position) != allSlots.end();
}

// Needs Init first, as the board's size comes from the game.
Vec2 ListSlotsProvider::StartPosition(float slotSize) const { return Centered(game->board->size, slotSize); }

TilesSlotsProvider::Slot ListSlotsProvider::GetSlot(IntVector2 position) const {
    // If a position was added twice, the first entry answers here, while GetAllSlots returns both.
    const auto found = std::ranges::find(allSlots, position, &Slot::position);
    return found == allSlots.end() ? Slot{position} : *found;
}

}  // namespace QzMatch3
