/*
 * Holds the slots of one match closed while bolts run between its chips, then opens them and hands
 * them to the game to be destroyed. The lock is taken in the constructor, so it holds before the
 * first step runs. Play awaits Show, which a derived class may replace, and unlocks only
 * afterwards.
 */
#include "game/match3_classic/actions/DestroyMatchingIslandAction.h"

#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/input/AffectorSettings.h"
#include "game/match3_classic/input/MatchChipAffector.h"

namespace QzMatch3 {

DestroyMatchingIslandAction::DestroyMatchingIslandAction(Match3Game& game, InitArguments arguments)
    : BoardTimeAction(game), initArguments(std::move(arguments)) {
    Lock& globalLock = lockContainer.NewLock();
    globalLock.SuspendAll();
    globalLock.LockSlots(initArguments.allSlots);
}

BoardAction::Routine DestroyMatchingIslandAction::Play() {
    co_await Show();
    // The lock suspends everything, so it has to go before the game destroys the same slots.
    lockContainer.UnlockAll();
    game.FinishDestroySlots(initArguments);
}

BoardAction::Routine DestroyMatchingIslandAction::Show() {
    const Slots& slots = initArguments.allSlots;
    Slot* const powerupSlot = initArguments.slotWherePowerupIsCreated;
    MatchChipAffector affector;
    // Without a powerup slot the first slot is the origin, so the match must not be empty.
    affector.Init({.game = &game,
                   .originSlot = powerupSlot ? powerupSlot : slots.front(),
                   .isCreatingPowerup = powerupSlot != nullptr,
                   .matchingSlots = slots,
                   .ignoreSlots = slots});
    const SwipeAffector::Settings& times = SwipeAffector::settings();
    const float duration =
        std::max(times.minAffectorDuration, times.useAutoMatchDuration ? times.autoMatchDuration : 0);
    if (duration > 0) co_await Over(duration, [&](float) { affector.Update(deltaTime); });
    affector.GiveLightingBoltsTo(initArguments.boltCollection.bolts);
    affector.OnAfterDestroy();
    affector.Clear();
}

}  // namespace QzMatch3
