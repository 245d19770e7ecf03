#include "game/match3_classic/actions/CreatePowerupAction.h"
#include "game/match3_classic/input/AffectorSettings.h"

namespace QzMatch3 {

void Match3Game::ProcessMatches(const Matches& matches, std::shared_ptr<SwapParams> swapParams) {
    bool isAny = false;
    // Another match may be ready at the moment of a swap; its powerup must not take the place of a swapped piece.
    for (Island* island : matches.islands()) isAny |= ProcessIsland(*island, island->isFromSwap ? swapParams : nullptr);
    if (!isAny) return;
    ApplySlotGravityForAllSlots();
    board->matchCounter.OnEvent();
}

/// Takes a match off the board, now or after a moment; false when it has to wait.
bool Match3Game::ProcessIsland(Island& island, const std::shared_ptr<SwapParams>& swapParams) {
    if (!swapParams && IsWaitingForNeighbour(island)) return false;
    const Slots& slots = island.allSlots();
    IslandDestroyArguments arguments{.allSlots = slots, .matchComboIndex = board->matchCounter.eventCount};
    SlotDestroyParams& params = arguments.slotDestroyParams;
    params.matchIsland = slots;
    params.isFromSwap = island.isFromSwap;
    params.swapParams = swapParams;
    params.isHavingCarpet =
        std::any_of(slots.begin(), slots.end(), [](const Slot* slot) { return slot->canCarpetSpreadFromHere(); });
    if (island.isCreatingPowerup()) arguments.slotWherePowerupIsCreated = SlotForPowerup(island, swapParams.get());
    if (arguments.slotWherePowerupIsCreated) arguments.powerupToCreate = island.powerupToCreate();
    params.isCreatingPowerupFromThisMatch = arguments.slotWherePowerupIsCreated;

    if (swapParams) {  // the player's own match was previewed under the finger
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
    const bool hasBolts = arguments.slotWherePowerupIsCreated ||
                          (isFeltBeside ? !isBlinking : SwipeAffector::settings().autoMatchesProduceLighting);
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
    if (std::any_of(slots.begin(), slots.end(),
                    [](const Slot* slot) { return slot->isCreatePowerupWithThisSlotSuspended(); }))
        return nullptr;
    Slot* slot = swapParams ? GetSlot(island.ContainsPosition(swapParams->swipeToPosition) ? swapParams->swipeToPosition
                                                                                           : swapParams->startPosition)
                            : *std::max_element(slots.begin(), slots.end(), [](const Slot* a, const Slot* b) {
                                  return a->lastMoveFrameIndex() < b->lastMoveFrameIndex();
                              });
    return slot && !slot->isPowerupReplacementSuspended() ? slot : nullptr;
}

/// A chip beside it is still on its way and may join.
bool Match3Game::IsWaitingForNeighbour(const Island& island) const {
    for (const Slot* slot : island.allSlots())
        for (const Slot* neighbour : slot->neigbourSlots())
            if (neighbour->chip() && neighbour->chip()->Is(Flag::isSlotMatchingSuspended) &&
                !board->findMatches.matches().GetIsland(neighbour->position))
                return true;
    return false;
}

void Match3Game::FinishDestroySlots(IslandDestroyArguments& arguments) {
    const Slots& slots = arguments.allSlots;
    SlotDestroyParams& params = arguments.slotDestroyParams;
    const bool isCollecting = std::any_of(slots.begin(), slots.end(), [](const Slot* slot) {
        return slot->chip() && slot->chip()->isPartOfActiveGoal();
    });
    if (!isCollecting && !arguments.slotWherePowerupIsCreated) {
        Vibrate();
        Play(SFXType::PlainMatch, arguments.matchComboIndex);
    }
    Effects::PointsForIsland(*this, arguments);
    for (Slot* slot : slots) slot->OnDestroySlot(params);
    board->AddMatch();

    if (!params.isNeigbourDestroySuspended) {
        std::vector<std::pair<Slot*, Slot*>> beside;  // each once, with the first slot that reached it
        for (Slot* slot : slots) {
            if (params.IsNeigborDestraySuspended(*slot)) continue;
            for (Slot* neighbour : slot->neigbourSlots()) {
                const bool isKnown =
                    std::any_of(beside.begin(), beside.end(), [&](const auto& b) { return b.first == neighbour; });
                if (!isKnown && std::find(slots.begin(), slots.end(), neighbour) == slots.end())
                    beside.emplace_back(neighbour, slot);
            }
        }
        for (const auto& [neighbour, slot] : beside) neighbour->OnDestroyNeighbourSlot(*slot, params);
    }

    GameStats& stats = board->gameStats;
    const bool isFromUser = bool(params.swapParams);
    ++(isFromUser ? stats.matchesFromUser : stats.matchesFromInertion);
    if (Slot* place = arguments.slotWherePowerupIsCreated) {
        ++(isFromUser ? stats.powerupsCreatedFromUser : stats.powerupsCreatedFromInertion);
        board->actionManager.Add<CreatePowerupAction>(*this, *place, arguments.powerupToCreate,
                                                      std::move(params.chipsAvailableForPowerupCreateAnimation), 0,
                                                      &arguments.boltCollection);
    }
    arguments.boltCollection.Clear();
}

}  // namespace QzMatch3
