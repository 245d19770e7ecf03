#pragma once
#include "game/match3_classic/views/tiles/TilesSlotsProvider.h"

namespace QzMatch3 {

class Slot;

/// The cells of a board for which something holds. It knows which they were at its last look, so that a shape is made
/// anew only when they have changed.
class BoardSlotsProvider : public TilesSlotsProvider {
public:
    /// Looks at the board again; true when its cells are others than before.
    bool Refresh(const Match3Game& game);
    bool HasAny() const { return std::ranges::find(cells_, true) != cells_.end(); }

    int MaxSlots() const override { return int(cells_.size()); }
    engine::Vec2 StartPosition(float slotSize) const override { return Centered(size_, slotSize); }
    Slot GetSlot(IntVector2 position) const override;
    std::vector<Slot> GetAllSlots() const override;

protected:
    const std::vector<bool>& cells() const { return cells_; }

private:
    /// A place without a slot is empty.
    virtual bool IsOccupiedAt(const Match3Game& game, IntVector2 position) const;
    virtual bool IsOccupied(const QzMatch3::Slot&) const { return false; }

    IntVector2 size_;
    std::vector<bool> cells_;  // row by row
};

}  // namespace QzMatch3
