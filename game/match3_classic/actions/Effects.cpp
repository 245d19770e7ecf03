#include "game/match3_classic/actions/Effects.h"

#include "game/match3_classic/actions/CollectActions.h"
#include "game/match3_classic/actions/CreatePowerupAction.h"
#include "game/match3_classic/actions/DiscoBallActions.h"
#include "game/match3_classic/actions/ExplosionActions.h"
#include "game/match3_classic/actions/RocketActions.h"
#include "game/match3_classic/actions/SeekingMissileAction.h"

namespace QzMatch3 {

namespace {
template <class T, class... Args> void Play(Match3Game& game, Args&&... args) {
    game.board->actionManager.Add<T>(std::forward<Args>(args)...);
}
}  // namespace

void Effects::DestroyChip(Chip& chip, Slot& from, const SlotDestroyParams& params) {
    if (params.isHitByBomb && params.isExplosion)
        Play<DestroyChipActionExplosion>(from.game, chip, from, params);
    else
        Play<DestroyChipAction>(from.game, chip, from, params);
}
void Effects::LetFall(Chip& chip, Slot& from) { Play<DestroyFromGravityAction>(from.game, chip, from); }
void Effects::CollectGoal(CollectGoalParams params) {
    const Slot* slot = params.chipSlot ? params.chipSlot : params.chip ? params.chip->lastConnectedSlot : nullptr;
    if (slot) Play<CollectGoalAction>(slot->game, slot->game, std::move(params));
}
void Effects::CollectCoin(Slot& from, float delay) { Play<CollectCoinAction>(from.game, from, delay); }

void Effects::DestroyAfter(Chip& powerup, const SlotDestroyParams& params, float delay) {
    Play<DestroyAfterAction>(powerup.lastConnectedSlot->game, powerup, params, delay);
}
void Effects::Explode(Match3Game& game, ExplosionSettings settings) {
    Play<ExplosionAction>(game, game, std::move(settings));
}
void Effects::FlyLineRocket(Match3Game& game, LineRocketParams params) {
    Play<FlyLineRocketAction>(game, game, params);
}
void Effects::DestroyColor(Match3Game& game, DiscoBallParams params) {
    if (params.isInstantAction)
        Play<DiscoBallDestroyInstantAction>(game, game, std::move(params));
    else
        Play<DiscoBallDestroyAction>(game, game, std::move(params));
}
void Effects::LaunchMissile(Match3Game& game, MissileParams params) { Play<SeekingMissileAction>(game, game, params); }

void Effects::CreatePowerup(Match3Game& game, Slot& slot, ChipType powerup, std::vector<engine::Ref<Chip>> chips,
                            int addCoins) {
    Play<CreatePowerupAction>(game, game, slot, powerup, std::move(chips), addCoins);
}

void Effects::PointsForChip(Chip& chip, SlotDestroyParams& params) { CollectPointsAction::OnChipDestroy(chip, params); }
void Effects::PointsForSlot(Slot& slot, SlotDestroyParams& params) { CollectPointsAction::OnSlotDestroy(slot, params); }
void Effects::PointsForBlocker(Slot& slot, SlotDestroyParams& params) {
    CollectPointsAction::OnBlockerDestroy(slot, params);
}
void Effects::PointsForIsland(Match3Game& game, const IslandDestroyArguments& arguments) {
    CollectPointsAction::OnIslandDestroy(game, arguments);
}

}  // namespace QzMatch3
