/*
 * Takes found matches off the board and turns them into powerups, points and statistics.
 * ProcessMatches hands over the islands one by one; ProcessIsland lets an island wait, finishes it
 * at once or leaves it to an action that runs on the board. The InitArguments it fills carry the
 * slots, the bolts and the place of a new powerup along that path. FinishDestroySlots then does
 * the destroying in a fixed order: points, slots, neighbours, counts and last the new powerup.
 */
#include "game/match3_classic/actions/CollectActions.h"
#include "game/match3_classic/actions/CreatePowerupAction.h"
#include "game/match3_classic/input/AffectorSettings.h"

namespace QzMatch3 {

void Match3Game::ProcessMatches(const Matches& matches, std::shared_ptr<SwapParams> swapParams) {
    // The |= below still calls ProcessIsland when isAny is already true, so one island that was
    // taken does not keep the others from their turn.
    bool isAny = false;
    // Another match may be ready at the moment of a swap; its powerup must not take the place of a swapped piece.
    for (Island* island : matches.islands()) isAny |= ProcessIsland(*island, island->isFromSwap ? swapParams : nullptr);
    // When every island waits, neither gravity nor the match counter is touched.
    if (!isAny) return;
    ApplySlotGravityForAllSlots();
    // The counter hears of one event per call, after the loop, however many islands were taken.
    board->matchCounter.OnEvent();
}

/// Takes a match off the board, now or after a moment; false when it has to wait.
bool Match3Game::ProcessIsland(Island& island, const std::shared_ptr<SwapParams>& swapParams) {
    // A match of the player's swap is not held back by chips beside it.
    if (!swapParams && IsWaitingForNeighbour(island)) return false;
    const Slots& slots = island.allSlots();
    DestroyMatchingIslandAction::InitArguments arguments{.allSlots = slots,
                                                         .matchComboIndex = board->matchCounter.eventCount};
    SlotDestroyParams& params = arguments.slotDestroyParams;
    params.matchIsland = slots;
    params.isFromSwap = island.isFromSwap;
    params.swapParams = swapParams;
    params.isHavingCarpet =
        std::any_of(slots.begin(), slots.end(), [](const Slot* slot) { return slot->canCarpetSpreadFromHere(); });
    // SlotForPowerup may answer null even for an island that earns a powerup. The match is then
    // destroyed like a plain one, and the flag set below says so.
    if (island.isCreatingPowerup()) arguments.slotWherePowerupIsCreated = SlotForPowerup(island, swapParams.get());
    if (arguments.slotWherePowerupIsCreated) arguments.powerupToCreate = island.powerupToCreate();
    params.isCreatingPowerupFromThisMatch = arguments.slotWherePowerupIsCreated;

    if (swapParams) {  // the player's own match was previewed under the finger
        // With a swipe from (2,3) to (3,3) and an island that holds only (3,3), isFromStart is
        // false and moved becomes (3,3), so the bolts shown for that slot are taken over. If the
        // island holds both ends, the start is used here, while SlotForPowerup prefers the end.
        const bool isFromStart = island.ContainsPosition(swapParams->startPosition);
        const IntVector2 moved = isFromStart ? swapParams->startPosition : swapParams->swipeToPosition;
        if (auto* preview = swapParams->affectorExport()->GetInputAffectorForSlot(GetSlot(moved));
            preview && island.ContainsPosition(moved))
            preview->PutAllBoltsIn(arguments.boltCollection);
        FinishDestroySlots(arguments);
        return true;
    }
    const bool isBlinking = DestroyMatchingIslandBlinkAction::settings().useBlink;
    const bool isFeltBeside = Slot::HasNeighboursAffectedByMatchingSlots(slots);
    // A new powerup always gets bolts. Without one, a match that is felt beside it gets them only
    // when blinking is off, and another match only when the setting for automatic matches allows
    // it. So with useBlink on, no powerup and an affected neighbour, hasBolts is false and the
    // blink action is chosen; with no bolts and no blink the slots are finished within this call.
    const bool hasBolts = arguments.slotWherePowerupIsCreated ||
                          (isFeltBeside ? !isBlinking : SwipeAffector::settings().autoMatchesProduceLighting);
    // The arguments are moved into the action, so params, which refers into them, must not be used
    // after this.
    if (hasBolts)
        board->actionManager.Add<DestroyMatchingIslandAction>(*this, std::move(arguments));
    else if (isBlinking)
        board->actionManager.Add<DestroyMatchingIslandBlinkAction>(*this, std::move(arguments));
    else
        FinishDestroySlots(arguments);
    return true;
}

/// Where the player dropped the chip, or the slot that moved last.
Slot* Match3Game::SlotForPowerup(const Island& island, const SwapParams* swapParams) const {
    const Slots& slots = island.allSlots();
    // A single slot that forbids it is enough to deny the whole match its powerup.
    if (std::any_of(slots.begin(), slots.end(),
                    [](const Slot* slot) { return slot->isCreatePowerupWithThisSlotSuspended(); }))
        return nullptr;
    Slot* slot = swapParams ? GetSlot(island.ContainsPosition(swapParams->swipeToPosition) ? swapParams->swipeToPosition
                                                                                           : swapParams->startPosition)
                            : *std::max_element(slots.begin(), slots.end(), [](const Slot* a, const Slot* b) {
                                  // Of slots last moved in frames 40, 52 and 52, the first with 52
                                  // is chosen, as max_element keeps the earlier of equals. The
                                  // island must hold at least one slot.
                                  return a->lastMoveFrameIndex() < b->lastMoveFrameIndex();
                              });
    // No other slot is tried when the chosen one does not let its piece be replaced.
    return slot && !slot->isPowerupReplacementSuspended() ? slot : nullptr;
}

/// A chip beside it is still on its way and may join.
bool Match3Game::IsWaitingForNeighbour(const Island& island) const {
    // Colours are not compared, so a suspended chip of any colour holds the match back. A
    // neighbour that already belongs to a match does not.
    for (const Slot* slot : island.allSlots())
        for (const Slot* neighbour : slot->neigbourSlots())
            if (neighbour->chip() && neighbour->chip()->Is(Flag::isSlotMatchingSuspended) &&
                !board->findMatches.matches().GetIsland(neighbour->position))
                return true;
    return false;
}

namespace {
struct SlotDestroyNeighbour {
    Slot *slotBeingDestroyed, *neighbourSlot;
};

/// Each once, with the first slot of the match that reaches it.
std::vector<SlotDestroyNeighbour> NeighboursOf(const Slots& slots, const SlotDestroyParams& params) {
    std::vector<SlotDestroyNeighbour> destroyNeighbourSlots;
    if (params.isNeigbourDestroySuspended) return destroyNeighbourSlots;
    for (Slot* slot : slots) {
        // Only the way through this slot is closed; a neighbour can still be reached from another
        // slot of the match.
        if (params.IsNeigborDestraySuspended(*slot)) continue;
        for (Slot* neighbour : slot->neigbourSlots())
            if (!std::ranges::count(slots, neighbour) &&
                !std::ranges::count(destroyNeighbourSlots, neighbour, &SlotDestroyNeighbour::neighbourSlot))
                destroyNeighbourSlots.push_back({slot, neighbour});
    }
    return destroyNeighbourSlots;
}

/// Each chip takes along the bolt that ends on its slot.
void CreatePowerup(Match3Game& game, DestroyMatchingIslandAction::InitArguments& arguments) {
    const auto action = engine::Make<CreatePowerupAction>(
        game,
        CreatePowerupAction::CreateParams{arguments.slotWherePowerupIsCreated->position, arguments.powerupToCreate});
    for (const auto& chip : arguments.slotDestroyParams.chipsAvailableForPowerupCreateAnimation) {
        const auto bolt = arguments.boltCollection.GetBoltEndingOnSlot(chip->lastConnectedSlot);
        if (bolt) arguments.boltCollection.AddUsedBolt(bolt);
        // The chip is added even when no bolt ends on its slot; bolt is then empty.
        action->AddChip(chip, bolt);
    }
    game.board->actionManager.AddAction(action);
}
}  // namespace

void Match3Game::FinishDestroySlots(DestroyMatchingIslandAction::InitArguments& arguments) {
    const Slots& slots = arguments.allSlots;
    SlotDestroyParams& params = arguments.slotDestroyParams;
    // Asked before the slots are destroyed, while their chips can still be looked at.
    const bool isCollecting = std::any_of(slots.begin(), slots.end(), [](const Slot* slot) {
        return slot->chip() && slot->chip()->isPartOfActiveGoal();
    });
    if (!isCollecting && !arguments.slotWherePowerupIsCreated) {
        Vibrate();
        Play(SFXType::PlainMatch, arguments.matchComboIndex);
    }
    CollectPointsAction::OnIslandDestroy(*this, arguments);
    // The whole match is destroyed before the first neighbour is told of it.
    for (Slot* slot : slots) slot->OnDestroySlot(params);
    board->AddMatch();
    for (const auto& [slot, neighbour] : NeighboursOf(slots, params)) neighbour->OnDestroyNeighbourSlot(*slot, params);

    GameStats& stats = board->gameStats;
    // The swap parameters decide this, not isFromSwap: a match that came here without them counts
    // as inertion.
    const bool isFromUser = bool(params.swapParams);
    ++(isFromUser ? stats.matchesFromUser : stats.matchesFromInertion);
    if (arguments.slotWherePowerupIsCreated) {
        ++(isFromUser ? stats.powerupsCreatedFromUser : stats.powerupsCreatedFromInertion);
        CreatePowerup(*this, arguments);
    }
    arguments.boltCollection.Clear();
}

}  // namespace QzMatch3
