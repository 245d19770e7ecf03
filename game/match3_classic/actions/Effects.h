#pragma once
#include "game/match3_classic/actions/CollectActions.h"
#include "game/match3_classic/actions/DiscoBallActions.h"
#include "game/match3_classic/actions/ExplosionActions.h"
#include "game/match3_classic/actions/RocketActions.h"
#include "game/match3_classic/actions/SeekingMissileAction.h"

namespace QzMatch3 {

/// How the board plays out what its rules have decided: each starts an action, and nobody waits for it.
namespace Effects {
// --- a piece that has left its slot ---
void DestroyChip(Chip& chip, Slot& from, const SlotDestroyParams& params);
void LetFall(Chip& chip, Slot& from);  // a pickup that nobody collects
void CollectGoal(CollectGoalParams params);
void CollectCoin(Slot& from, float delay);

// --- powerups go off ---
void DestroyAfter(Chip& powerup, const SlotDestroyParams& params, float delay);  // later
void Explode(Match3Game& game, ExplosionAction::ExplosionSettings settings);
void FlyLineRocket(Match3Game& game, FlyLineRocketAction::Params params);
void LaunchMissile(Match3Game& game, SeekingMissileAction::Parameters params);

// --- points ---
void PointsForChip(Chip& chip, SlotDestroyParams& params);
void PointsForSlot(Slot& slot, SlotDestroyParams& params);
void PointsForBlocker(Slot& slot, SlotDestroyParams& params);
}  // namespace Effects

}  // namespace QzMatch3
