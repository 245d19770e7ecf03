/*
 * Remembers which cells of the board are occupied, so that GetSlot and GetAllSlots can answer
 * without the game. Refresh fills this memory and has to run first; its result tells whether any
 * cell differs from the last time.
 */
#include "game/match3_classic/views/tiles/BoardSlotsProvider.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

bool BoardSlotsProvider::IsOccupiedAt(const Match3Game& game, IntVector2 position) const {
    const QzMatch3::Slot* slot = game.GetSlot(position);
    return slot && IsOccupied(*slot);
}

bool BoardSlotsProvider::Refresh(const Match3Game& game) {
    size_ = game.board->size;
    cells_.resize(size_t(size_.x * size_.y));
    bool hasChanged = false;
    for (int i = 0; i < int(cells_.size()); ++i) {
        // Cells lie row by row: on a board 9 wide, index 20 is (2, 2), and GetSlot goes back by 2
        // + 2 * 9.
        const bool now = IsOccupiedAt(game, {i % size_.x, i / size_.x});
        hasChanged |= cells_[size_t(i)] != now;
        cells_[size_t(i)] = now;
    }
    return hasChanged;
}

TilesSlotsProvider::Slot BoardSlotsProvider::GetSlot(IntVector2 at) const {
    // Places beyond the edge count as not occupied, so neighbours of border cells can be asked for
    // too.
    const bool isInside = at.x >= 0 && at.y >= 0 && at.x < size_.x && at.y < size_.y;
    return {at, isInside && cells_[size_t(at.x + at.y * size_.x)]};
}

std::vector<TilesSlotsProvider::Slot> BoardSlotsProvider::GetAllSlots() const {
    std::vector<Slot> allSlots;
    for (int i = 0; i < int(cells_.size()); ++i) allSlots.push_back(GetSlot({i % size_.x, i / size_.x}));
    return allSlots;
}

}  // namespace QzMatch3
