#pragma once
#include "game/match3_classic/model/BoardAction.h"
#include "game/match3_classic/model/Obstacle.h"

namespace QzMatch3 {

/// A bubble around a slot: nothing in it can be swapped or matched. A hit bursts it and leaves what is inside.
class BubblesPieceBlocker : public Blocker {
public:
    BubblesPieceBlocker() : Blocker(ChipType::Unknown, 1) {}
    int sortingOrder() const override { return 150; }
    Flags flags() const override;
    SlotDestroyResolution OnDestroySlotComponent(SlotDestroyParams& params) override { return DestroyLayer(params); }

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
};

/// Bubbles spread: after every move that burst none, one more grows beside another. The player waits for it.
class BubblesBoardComponent : public BoardComponent {
public:
    explicit BubblesBoardComponent(Match3Game& game) : game(game) {}

    void Update(float deltaTime) override;
    void OnUserMadeMove();
    /// The last move is dealt with: no bubble grows for it.
    void CancelSpread();
    void OnBubbleBurst() { isAnyBubbleBurst_ = true; }
    bool isWaitingForBubblesToBurst() const;

private:
    Slots allSlotsContainingBubbles() const;
    bool isCleared();                           // and stays so
    Slots slotsWhereCanPlaceNewBubble() const;  // as often as there are bubbles beside them

    Match3Game& game;
    bool isAnyBubbleBurst_ = false, isCleared_ = false;
    int movesCountWhenTookAction_ = 0;
};

}  // namespace QzMatch3
