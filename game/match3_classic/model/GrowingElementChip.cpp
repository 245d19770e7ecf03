#include "game/match3_classic/model/GrowingElementChip.h"

#include "game/match3_classic/actions/AnimateGrowingElementOnChip.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

namespace {
/// Those with a chip come first, each kind in random order.
Slots SlotsForFlowers(Match3Game& game) {
    std::vector<Slot*> chips, empty;
    for (Slot* slot : game.board->sortedSlotsUpdateList)
        if (slot->CanAttachGrowingElement()) (slot->chip() ? chips : empty).push_back(slot);
    QzUtil::Shuffle(chips, game.board->randomProvider);
    QzUtil::Shuffle(empty, game.board->randomProvider);
    Slots all(chips.begin(), chips.end());
    all.insert(all.end(), empty.begin(), empty.end());
    return all;
}
}  // namespace

Slot* GrowingElementChip::RandomDesiredSlot(Match3Game& game) {
    const Slots slots = SlotsForFlowers(game);
    return slots.empty() ? nullptr : slots.front();
}

Flags GrowingElementChip::flags() const {
    return isPlaceBubbleSuspended | isSlotMatchingSuspended | isPreventingOtherChipsToFallIntoSlot |
           isAttachGrowingElementSuspended | isMoveIntoSlotSuspended | isSlotGravitySuspended | isSlotSwapSuspended |
           isPreventingGravity | isCreatePowerupWithThisSlotSuspended | isMovingWithConveyor |
           isDestroyedByMatchingNextTo;
}

SlotDestroyResolution GrowingElementChip::OnDestroyNeighbourSlotComponent(Slot&, SlotDestroyParams& params) {
    if (!params.isFeltBeside()) return {};
    DestroyLayer(params);
    return taken;
}

/// A hit makes it grow.
SlotDestroyResolution GrowingElementChip::DestroyLayer(SlotDestroyParams& params) {
    if (level < 2) {
        game().Play(SFXType::GrowingElementGrowFlower, level++);
    } else {
        game().Play(SFXType::GrowingElementFinish);
        CreateFlowers();
        level = 0;
    }
    Effects::PointsForBlocker(*lastConnectedSlot, params);
    lastConnectedSlot->Wobble(ChipWobbleSettings());
    return absorbed;
}

void GrowingElementChip::CreateFlowers() {
    Match3Board& board = *game().board;
    Slots targets = SlotsForFlowers(game());
    targets.resize(std::min<size_t>(targets.size(), 3));
    for (const Slot* target : targets) {
        const ItemColor color = itemColor < ItemColor::Unknown ? itemColor
                                : target->chip()               ? target->chip()->itemColor
                                                               : board.RandomColor();
        board.actionManager.Add<AnimateGrowingElementOnChip>(game(), color, transform.localPosition);
    }
}

}  // namespace QzMatch3
