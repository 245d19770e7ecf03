/*
 * Copies the live board into plain values, in the same slot order, for the search for moves.
 */
#include "game/match3_classic/model/BoardRepresentation.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// It runs in every step, so each slot is asked only once.
void BoardRepresentation::Init(const Match3Game& game) {
    size = game.board->size;
    slots.clear();
    for (const auto& from : game.board->slots) {
        RepresentationSlot& slot = slots.emplace_back();
        slot.position = game.board->PositionFromIndex(int(slots.size()) - 1);
        slot.isOutOfPlayArea = !from;
        // A hole keeps its entry, with no right to move or match, so that GetSlot can still
        // compute indices from positions.
        if (!from) continue;
        using enum Flag;
        const Flags flags = from->ComponentFlags() | from->LockFlags();
        slot.canMove = !flags.HasAny(isSlotSwapSuspended | isSlotMatchingSuspended | isSlotGravitySuspended);
        // IsBlockedTo asks both sides.
        slot.wallLeft = flags.Has(isBlockingLeft);
        slot.wallRight = flags.Has(isBlockingRight);
        slot.wallUp = flags.Has(isBlockingUp);
        slot.wallDown = flags.Has(isBlockingDown);
        if (!from->chip() || !from->chip()->canFormColorMatches()) continue;
        slot.itemColor = from->chip()->itemColor;
        // A chip under a lock on matching keeps its colour in the copy but can't form a match now.
        slot.canFormColorMatches = !flags.Has(isSlotMatchingSuspended);
    }
}

}  // namespace QzMatch3
