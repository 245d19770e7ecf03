#pragma once
#include "game/match3_classic/model/Blockers.h"

namespace QzMatch3 {

/// A plant pot. Every hit makes it grow, and the third one sends flowers onto chips, which count for their goal when
/// these are destroyed. It is never destroyed itself.
class GrowingElementChip : public Blocker {
public:
    explicit GrowingElementChip(ItemColor itemColor) : Blocker(ChipType::GrowingElement, 0), itemColor(itemColor) {}
    const ItemColor itemColor;  // of its flowers; Unknown for any

    int sortingOrder() const override { return 0; }
    int blockerLevel() const override { return 0; }
    PieceLook look() const override { return {kind, itemColor, level + 1}; }
    Flags flags() const override;
    bool IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const override {
        return goal.chipType == ChipType::GrowingElementPiece;
    }
    SlotDestroyResolution OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) override;

    /// A slot that can take a flower: one with a chip, or else an empty one; null when there is none.
    static Slot* RandomDesiredSlot(Match3Game& game);

private:
    SlotDestroyResolution DestroyLayer(SlotDestroyParams& params) override;
    void CreateFlowers();
};

}  // namespace QzMatch3
