#pragma once
#include "game/shared/view/BorderTilemap.h"

namespace QzMatch3 {

class Match3Game;
class LevelDefinition;

/// Which cells of a board a floor or an outline is drawn around.
class TilesSlotsProvider : public RenderSlotsProvider {
protected:
    /// The lower left corner of a grid of that size that stands around the origin.
    static engine::Vec2 Centered(IntVector2 size, float slotSize) { return size.ToVector2() * slotSize * -0.5f; }
};

/// The playing space of a level, which must outlive this.
class LevelDefinitionTilesSlotsProvider : public TilesSlotsProvider {
public:
    explicit LevelDefinitionTilesSlotsProvider(const LevelDefinition& level) : level(level) {}
    const LevelDefinition& level;

    int MaxSlots() const override;
    engine::Vec2 StartPosition(float slotSize) const override;
    Slot GetSlot(IntVector2 position) const override;
    std::vector<Slot> GetAllSlots() const override;
};

/// Any cells of a board, as they are added.
class ListSlotsProvider : public TilesSlotsProvider {
public:
    const Match3Game* game = nullptr;
    std::vector<Slot> allSlots;

    void Init(const Match3Game& of) { game = &of; }
    void AddSlot(Slot slot) { allSlots.push_back(slot); }
    bool ContainsPosition(IntVector2 position) const;

    int MaxSlots() const override { return int(allSlots.size()); }
    engine::Vec2 StartPosition(float slotSize) const override;
    Slot GetSlot(IntVector2 position) const override;
    std::vector<Slot> GetAllSlots() const override { return allSlots; }

    // --- the game itself calls none of these ---
    void Clear() { allSlots.clear(); }
};

}  // namespace QzMatch3
