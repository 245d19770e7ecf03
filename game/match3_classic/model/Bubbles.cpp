/*
 * Keeps the bubbles on the board and lets them spread by at most one per settled move. A move is
 * pending while the board's move count is ahead of the one noted here; CancelSpread evens the two.
 * Update waits until the board has settled, then either uses up a burst reported by a bubble or
 * grows a new one on a free neighbour.
 */
#include "game/match3_classic/model/Bubbles.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/game/SlotPieces.h"

namespace QzMatch3 {

using enum Flag;

Flags BubblesPieceBlocker::flags() const {
    return isBlockingChip | isBlockingBurriedElement | isBlockingCarpetSpread | isSlotMatchingSuspended |
           isSlotSwapSuspended | isSlotGravitySuspended | isMoveIntoSlotSuspended | isPlaceBubbleSuspended |
           isPreventingGravity | isPowerupReplacementSuspended | isAttachGrowingElementSuspended |
           isDestroyedByMatchingNextTo;
}
SlotDestroyResolution BubblesPieceBlocker::DestroyLayer(SlotDestroyParams& params) {
    // Reported before the removal; the pending move then grows no bubble.
    game().board->bubblesBoardComponent->OnBubbleBurst();
    if (slot) game().show.CreateParticles(PositionType::BubblesDestroy, slot->localPositionOfCenter());
    Feel(SFXType::SnowDestroy);
    RemoveFromGame();
    return absorbed;
}

Slots BubblesBoardComponent::allSlotsContainingBubbles() const {
    Slots found;
    for (Slot* slot : game.board->sortedSlotsUpdateList)
        if (slot->GetSlotComponent<BubblesPieceBlocker>()) found.push_back(slot);
    return found;
}

bool BubblesBoardComponent::isCleared() {
    // Once no bubble has been found the answer stays true, and the slots aren't searched again.
    isCleared_ = isCleared_ || allSlotsContainingBubbles().empty();
    return isCleared_;
}

Slots BubblesBoardComponent::slotsWhereCanPlaceNewBubble() const {
    Slots found;
    for (const Slot* slot : allSlotsContainingBubbles()) {
        // A slot beside two bubbles is listed twice: with A, A, B the draw has two entries for A.
        for (Slot* neighbour : slot->neigbourSlots())
            if (!neighbour->isSlotSwapSuspended() && !neighbour->isDestroySuspended() &&
                !neighbour->isPlaceBubbleSuspended())
                found.push_back(neighbour);
    }
    return found;
}

bool BubblesBoardComponent::isWaitingForBubblesToBurst() const {
    return !isCleared_ && !isAnyBubbleBurst_ && movesCountWhenTookAction_ < game.board->userMovesCount;
}
void BubblesBoardComponent::CancelSpread() { movesCountWhenTookAction_ = game.board->userMovesCount; }

void BubblesBoardComponent::OnUserMadeMove() {
    // With bubbles left and room to grow, the move stays pending for Update. Otherwise it is
    // settled here, and the player needn't wait.
    if (!isCleared() && !slotsWhereCanPlaceNewBubble().empty()) return;
    CancelSpread();
    isAnyBubbleBurst_ = false;
}

void BubblesBoardComponent::Update(float deltaTime) {
    const bool isPending = movesCountWhenTookAction_ < game.board->userMovesCount;
    if (game.isBubblesSuspended() || !isPending || !game.isBoardFullySettled()) return;
    // Noted before the outcome is known, so no way out below leaves the move pending. Even a count
    // that went from 3 to 5 grows one bubble.
    CancelSpread();
    // Reading the flag also clears it, so a burst doesn't spare the next move.
    if (std::exchange(isAnyBubbleBurst_, false)) return;
    const Slots free = slotsWhereCanPlaceNewBubble();
    if (free.empty()) return;
    Slot& slot = *free[size_t(game.RandomRange(0, int(free.size())))];
    SlotPieces::AddBubblesToSlot(slot);
    game.show.CreateParticles(PositionType::BubblesCreate, slot.localPositionOfCenter());
    game.Play(SFXType::SnowCreate);
}

}  // namespace QzMatch3
