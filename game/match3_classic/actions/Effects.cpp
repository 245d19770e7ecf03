/*
 * Starts the actions that show what the board's rules have decided. The calls for pieces and
 * powerups go through Play, which adds an action to the board's manager and does not wait for it;
 * those for points go straight to CollectPointsAction with the caller's params. Where the caller
 * gives no game, it is found through a slot.
 */
#include "game/match3_classic/actions/Effects.h"

namespace QzMatch3 {

namespace {
template <class T, class... Args> void Play(Match3Game& game, Args&&... args) {
    game.board->actionManager.Add<T>(std::forward<Args>(args)...);
}
}  // namespace

// A chip is thrown away only if both flags are set; a cross blast with explode off sets just the
// first, so its chips take the plain end.
void Effects::DestroyChip(Chip& chip, Slot& from, const SlotDestroyParams& params) {
    if (params.isHitByBomb && params.isExplosion)
        Play<DestroyChipActionExplosion>(from.game, chip, from, params);
    else
        Play<DestroyChipAction>(from.game, chip, from, params);
}
void Effects::LetFall(Chip& chip, Slot& from) { Play<DestroyFromGravityAction>(from.game, chip, from); }
void Effects::CollectGoal(CollectGoalParams params) {
    // The slot serves only to find the game; with neither a slot nor a chip that has had one,
    // nothing is played.
    const Slot* slot = params.chipSlot ? params.chipSlot : params.chip ? params.chip->lastConnectedSlot : nullptr;
    if (slot) Play<CollectGoalAction>(slot->game, slot->game, std::move(params));
}
void Effects::CollectCoin(Slot& from, float delay) { Play<CollectCoinAction>(from.game, from, delay); }

// The powerup must have had a slot, as the game is reached through it.
void Effects::DestroyAfter(Chip& powerup, const SlotDestroyParams& params, float delay) {
    Play<DestroyAfterAction>(powerup.lastConnectedSlot->game, powerup, params, delay);
}
void Effects::Explode(Match3Game& game, ExplosionAction::ExplosionSettings settings) {
    Play<ExplosionAction>(game, game, std::move(settings));
}
void Effects::FlyLineRocket(Match3Game& game, FlyLineRocketAction::Params params) {
    Play<FlyLineRocketAction>(game, game, params);
}
void Effects::LaunchMissile(Match3Game& game, SeekingMissileAction::Parameters params) {
    Play<SeekingMissileAction>(game, game, params);
}

void Effects::PointsForChip(Chip& chip, SlotDestroyParams& params) { CollectPointsAction::OnChipDestroy(chip, params); }
void Effects::PointsForSlot(Slot& slot, SlotDestroyParams& params) { CollectPointsAction::OnSlotDestroy(slot, params); }
void Effects::PointsForBlocker(Slot& slot, SlotDestroyParams& params) {
    CollectPointsAction::OnBlockerDestroy(slot, params);
}

}  // namespace QzMatch3
