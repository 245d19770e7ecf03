#include "game/match3_classic/actions/Effects.h"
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
    stats.powerupsUsedByTap += slot->chip()->isPowerup();
    if (slot->canBeTappedToActivate()) slot->OnDestroySlot({.isFromTap = true, .swapParams = std::move(swapParams)});
    return true;
}

void Match3Game::TryShowSwitchNotPossible(IntVector2 pos1, IntVector2 pos2) {
    if (Slot* slot = GetSlot(pos1); slot && !IsHeld(*slot)) Effects::ShowSwapNotPossible(*this, *slot, pos2);
}

bool Match3Game::TrySwitchSlots(const SwitchSlotsArguments& arguments) {
    const IntVector2 pos1 = arguments.pos1, pos2 = arguments.pos2;
    Slot* slot1 = GetSlot(pos1);
    Slot* slot2 = GetSlot(pos2);
    if (isUserInteractionSuspended() || !slot1) return false;
    if (IsHeld(*slot1) || !slot2 || slot2->isSlotSwapSuspended() || slot1->isSlotSwipingSuspendedForSlot(*slot2) ||
        slot1->isSwipeSuspendedTo(*slot2)) {
        TryShowSwitchNotPossible(pos1, pos2);
        return false;
    }

    GameStats& stats = board->gameStats;
    using Move = GameStats::MoveType;
    const Chip* chips[] = {slot1->chip(), slot2->chip()};
    const auto is = [&](auto what) {
        return std::count_if(std::begin(chips), std::end(chips), [&](const Chip* chip) { return chip && what(*chip); });
    };
    const auto powerups = is([](const Chip& chip) { return chip.isPowerup(); });
    const bool isDisco = is([](const Chip& chip) { return chip.chipType == ChipType::DiscoBall; });
    const bool isActivating =
        powerups == 1 && (!isDisco || is([](const Chip& chip) { return chip.canFormColorMatches(); }));
    stats.powerupsMixed += powerups == 2;
    stats.powerupsUsedBySwipe += isActivating;
    stats.moves.push_back({pos1, pos2,
                           powerups == 2  ? Move::PowerupMix
                           : isActivating ? Move::PowerupActivation
                                          : Move::Match,
                           board->currentFrameIndex});

    board->matchCounter.OnUserMadeMove();
    Effects::Swap(*this, *slot1, *slot2, arguments.instant);
    return true;
}

}  // namespace QzMatch3
