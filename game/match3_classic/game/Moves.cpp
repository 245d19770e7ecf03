/*
 * Turns a tap or a swipe of the player into a change on the board, or refuses it. Both first ask
 * whether the player may act and whether the slots allow it, then record the move in the game's
 * statistics. A tap destroys the slot directly, while a swap is left to an action that the board
 * runs.
 */
#include "game/match3_classic/actions/SwapActions.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

namespace {
bool IsHeld(const Slot& slot) {
    return slot.isSlotMatchingSuspended() || slot.isSlotGravitySuspended() || slot.isSlotSwipingSuspended();
}
}  // namespace

bool Match3Game::TapOnSlot(IntVector2 position, std::shared_ptr<SwapParams> swapParams) {
    Slot* slot = GetSlot(position);
    if (isUserInteractionSuspended() || !slot || !slot->chip() || slot->isTapToActivateSuspended()) return false;
    GameStats& stats = board->gameStats;
    stats.moves.push_back({position, position, GameStats::MoveType::PowerupTap, board->currentFrameIndex});
    // Read before OnDestroySlot, which may take the chip away; the bool adds 0 or 1.
    stats.powerupsUsedByTap += slot->chip()->isPowerup();
    if (slot->canBeTappedToActivate()) slot->OnDestroySlot({.isFromTap = true, .swapParams = std::move(swapParams)});
    return true;
}

void Match3Game::TryShowSwitchNotPossible(IntVector2 pos1, IntVector2 pos2) {
    Slot* slot = GetSlot(pos1);
    if (!slot || IsHeld(*slot)) return;
    // There may be no slot at pos2, as at the edge of the board, so the action gets the position
    // instead of a slot.
    const Slot* other = GetSlot(pos2);
    board->actionManager.Add<ShowSwapNotPossibleAction>(
        ShowSwapNotPossibleAction::SwapChipsParams{slot, pos2, other && other->isSlotGravitySuspendedByComponent()});
}

// True means that the swap was accepted and its action added. Whether it makes a match is not
// asked here.
bool Match3Game::TrySwitchSlots(const SwitchSlotsArguments& arguments) {
    Slot *slot1 = GetSlot(arguments.pos1), *slot2 = GetSlot(arguments.pos2);
    if (isUserInteractionSuspended() || !slot1) return false;
    // What its preview has already changed on the board is a move, whoever else holds the slots by now.
    const bool isBegun = arguments.affectorExport_ && arguments.affectorExport_->hasActions();
    // Ice on the first slot holds its chip as well as ice on the second.
    if (!isBegun && (IsHeld(*slot1) || slot1->isSlotSwapSuspended() || !slot2 || slot2->isSlotSwapSuspended() ||
                     slot1->isSlotSwipingSuspendedForSlot(*slot2) || slot1->isSwipeSuspendedTo(*slot2))) {
        TryShowSwitchNotPossible(arguments);
        return false;
    }

    SwapToMatchAction::PowerupList chips;
    chips.Add(slot1->chip());
    chips.Add(slot2->chip());
    using MoveType = GameStats::MoveType;
    // Mixing is asked first, so a swap that fits both is a mix only: powerupsMixed grows by 1 and
    // powerupsUsedBySwipe by 0.
    const MoveType type = chips.isMixingPowerups()      ? MoveType::PowerupMix
                          : chips.isActivatingPowerup() ? MoveType::PowerupActivation
                                                        : MoveType::Match;
    GameStats& stats = board->gameStats;
    stats.powerupsMixed += type == MoveType::PowerupMix;
    stats.powerupsUsedBySwipe += type == MoveType::PowerupActivation;
    stats.moves.push_back({arguments.pos1, arguments.pos2, type, board->currentFrameIndex});

    board->actionManager.Add<SwapToMatchAction>(
        SwapToMatchAction::SwapActionProperties{slot1, slot2, arguments.instant, arguments.bolts, arguments});
    return true;
}

}  // namespace QzMatch3
