/*
 * Counts the hits on a piece that stays on the board, and turns the last hit of a round into
 * flowers. Both destroy handlers lead to UpdateLevel, which raises currentLevel, plays the sound
 * and, when the count is full, calls CreateFlowers and starts again at zero. CreateFlowers and
 * RandomDesiredSlot draw on the same shuffled list of slots, in which those with a chip go ahead
 * of those without.
 */
#include "game/match3_classic/model/GrowingElementChip.h"

#include "game/match3_classic/actions/AnimateGrowingElementOnChip.h"
#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/views/pieces/GrowingElementBehaviour.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

auto GrowingElementChip::TargetsOf(const Match3Game& game, bool withChip) -> Targets {
    Targets found;
    for (Slot* slot : game.board->sortedSlotsUpdateList)
        if (slot->CanAttachGrowingElement() && bool(slot->chip()) == withChip) found.push_back({slot, slot->chip()});
    return found;
}

/// Those with a chip come first, each kind in random order.
auto GrowingElementChip::ShuffledTargets(Match3Game& game) -> Targets {
    Targets all;
    // Each list is shuffled by itself before it is appended; one shuffle of the joined list would
    // let empty slots get ahead of chips.
    for (Targets potentialElements : {PotentialElementToAttach(game), PotentialElementToAttachEmptySlots(game)}) {
        QzUtil::Shuffle(potentialElements, game.board->randomProvider);
        all.insert(all.end(), potentialElements.begin(), potentialElements.end());
    }
    return all;
}

Slot* GrowingElementChip::RandomDesiredSlot(Match3Game& game) {
    const Targets targets = ShuffledTargets(game);
    return targets.empty() ? nullptr : targets.front().slot;
}

Flags GrowingElementChip::flags() const {
    return isPlaceBubbleSuspended | isSlotMatchingSuspended | isPreventingOtherChipsToFallIntoSlot |
           isAttachGrowingElementSuspended | isMoveIntoSlotSuspended | isSlotGravitySuspended | isSlotSwapSuspended |
           isPreventingGravity | isCreatePowerupWithThisSlotSuspended | isMovingWithConveyor |
           isDestroyedByMatchingNextTo;
}

SlotDestroyResolution GrowingElementChip::OnDestroySlotComponent(SlotDestroyParams& params) {
    // A tap returns before UpdateLevel, so it neither grows the piece nor gives points.
    if (params.isFromTap) return taken;
    UpdateLevel(params);
    return absorbed;
}

SlotDestroyResolution GrowingElementChip::OnDestroyNeighbourSlotComponent(Slot&, SlotDestroyParams& params) {
    if (!params.isFeltBeside()) return {};
    UpdateLevel(params);
    return taken;
}

void GrowingElementChip::UpdateLevel(SlotDestroyParams& params) {
    // With blossoms at 3, the first two hits give levels 1 and 2 and play the growing sound with
    // index 0 and 1. The third gives 3, which sends the flowers and resets the count, so between
    // hits currentLevel stays within 0 to 2.
    const int level = ++currentLevel;
    if (level < blossoms) {
        game().Play(SFXType::GrowingElementGrowFlower, level - 1);
    } else {
        game().Play(SFXType::GrowingElementFinish);
        CreateFlowers();
        currentLevel = 0;
    }
    Effects::PointsForBlocker(*lastConnectedSlot, params);
    lastConnectedSlot->Wobble(ChipWobbleSettings());
}

engine::Vec2 GrowingElementChip::PlaceOfBlossom(int index) const {
    // Without a view, or with one that has no parent, the flower starts from the piece's own
    // position instead of from its blossom.
    const auto view = GetComponentBehaviour<GrowingElementBehaviour>();
    if (!view || !view->GetObject().Parent()) return transform.localPosition;
    return engine::Vec2(view->GetObject().Parent()->ToLocal(view->WorldPositionForElement(index)));
}

void GrowingElementChip::CreateFlowers() {
    Match3Board& board = *game().board;
    const Targets selectedElements = ShuffledTargets(game());
    // Fewer targets mean fewer flowers: two free slots give two, and none gives none, though the
    // level is reset all the same.
    for (int i = 0; i < std::min(int(selectedElements.size()), blossoms); ++i) {
        // Later lines override earlier ones: a random colour, then that of the target's chip, then
        // the piece's own if it has a specific one. The target slot itself is not handed to the
        // action; it only limits the count and lends its colour.
        ItemColor color = board.RandomColor();
        if (const Chip* chip = selectedElements[size_t(i)].chip) color = chip->itemColor;
        if (isGeneratingSpecificColor()) color = itemColor;
        const AnimateGrowingElementOnChip::Destination anywhere{.forceConvertChip = isGeneratingSpecificColor()};
        board.actionManager.Add<AnimateGrowingElementOnChip>(game(), color, PlaceOfBlossom(i), anywhere);
    }
}

}  // namespace QzMatch3
