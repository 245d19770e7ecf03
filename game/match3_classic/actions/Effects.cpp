#include "game/match3_classic/actions/Effects.h"

// The rules are played out here in their plainest form: after a moment, and without anything to see. Each of these bodies
// makes way for the action that really plays it.

namespace QzMatch3 {

namespace {
/// Holds some slots, and then does something.
class Later : public BoardAction {
public:
    Later(Flags flags, const Slots& slots, float delay, std::function<void()> then) : then(std::move(then)), delay(delay) {
        lockContainer.NewLock(flags).LockSlots(slots);
    }

private:
    Routine Play() override {
        co_await Wait(delay);
        lockContainer.UnlockAll();
        then();
    }
    std::function<void()> then;
    float delay;
};
constexpr Flags held = Flag::isSlotGravitySuspended | Flag::isChipGeneratorSuspended;

void Hit(Match3Game& game, const Slots& slots, const SlotDestroyParams& params, float delay = 0.15f) {
    const auto hit = [slots, params = SlotDestroyParams(params)]() mutable {
        for (Slot* slot : slots) slot->OnDestroySlot(params);
        if (!params.isBombAllowingNeighbourDestroy) return;
        for (Slot* slot : slots)
            for (Slot* neighbour : slot->neigbourSlots()) neighbour->OnDestroyNeighbourSlot(*slot, params);
    };
    game.board->actionManager.Add<Later>(held | Flag::isAboutToBeDestroyed, slots, delay, hit);
}
}  // namespace

void Effects::DestroyChip(Chip& chip, Slot& from, const SlotDestroyParams& params) { chip.RemoveFromGame(); }
void Effects::LetFall(Chip& chip, Slot& from) { chip.RemoveFromGame(); }

void Effects::CollectGoal(CollectGoalParams params) {
    if (!params.chip || !params.chip->lastConnectedSlot) return;
    Match3Game& game = params.chip->lastConnectedSlot->game;
    game.OnPickupGoal({params.goal, params.destroyParams});
    if (params.collectMoreMovesCount) game.OnCollectedMoreMoves(params.collectMoreMovesCount);
    params.chip->RemoveFromGame();
}
void Effects::CollectCoin(Slot& from, float delay) {
    Match3Game& game = from.game;
    game.board->actionManager.Add<Later>(held, Slots{&from}, delay, [&game] { game.OnCollectCoin(); });
}

void Effects::DestroyAfter(Chip& powerup, const SlotDestroyParams& params, float delay) {
    Slot* slot = powerup.lastConnectedSlot;
    const engine::Ref<Chip> chip(&powerup);
    slot->game.board->actionManager.Add<Later>(held, Slots{slot}, std::max(delay, 0.1f), [chip, params] { chip->DestroyBomb(params); });
}
void Effects::Explode(Match3Game& game, ExplosionSettings settings) {
    const int radius = settings.radius - 1;
    if (settings.bombChip) settings.bombChip->RemoveFromGame();
    Hit(game, settings.isUsingBombAreaOfEffect ? game.GetBombArea(settings.position, radius) : game.GetArea(settings.position, radius),
        {.isHitByBomb = true, .bombType = ChipType::Bomb, .isExplosion = true, .explosionCentre = settings.position, .isHavingCarpet = settings.isHavingCarpet});
}
void Effects::FlyLineRocket(Match3Game& game, LineRocketParams params) {
    if (params.bombChip) params.bombChip->RemoveFromGame();
    Hit(game, game.GetAreaOfEffect(params.rocketType, params.position),
        {.isHitByBomb = true, .bombType = params.rocketType, .isHavingCarpet = params.isHavingCarpet});
}
void Effects::DestroyColor(Match3Game& game, DiscoBallParams params) {
    Slots slots = game.SlotsInDiscoBallDestroy(params.itemColor, params.replaceWithBombs);
    for (const auto& bomb : {params.originBomb, params.otherBomb})
        if (bomb) bomb->RemoveFromGame();
    if (params.replaceWithBombs)
        for (Slot* slot : slots) {
            slot->chip()->RemoveFromGame();
            game.CreatePowerupInSlot(*slot, params.bombType);
        }
    slots.push_back(params.originSlot);
    Hit(game, slots, {.isHitByBomb = true, .bombType = ChipType::DiscoBall, .isHavingCarpet = params.isHavingCarpet,
                      .isBombAllowingNeighbourDestroy = !params.replaceWithBombs}, 0.5f);
}
void Effects::LaunchMissile(Match3Game& game, MissileParams params) {
    const SlotDestroyParams hit{.isHitByBomb = true, .bombType = ChipType::SeekingMissle, .isHavingCarpet = params.isHavingCarpet};
    if (params.doCrossExplosion) Hit(game, game.GetSeekingMissleArea(params.startSlot->position), hit, 0);
    const Slots& targets = game.goals.BestSlotsForSeekingMissle(game, *params.startSlot);
    if (targets.empty()) return;
    Slot* target = targets[size_t(game.RandomRange(0, int(targets.size())))];
    game.board->actionManager.Add<Later>(held | Flag::isAboutToBeDestroyed, Slots{target}, 0.8f, [&game, target, hit = SlotDestroyParams(hit), other = params.otherChipType]() mutable {
        if (other == ChipType::Bomb) Explode(game, {.position = target->position, .radius = 3, .isUsingBombAreaOfEffect = true});
        else if (IsRocket(other)) FlyLineRocket(game, {.position = target->position, .rocketType = other});
        else target->OnDestroySlot(hit);
    });
}

void Effects::DestroyIsland(Match3Game& game, IslandDestroyArguments arguments) {
    Lock all;
    all.SuspendAll();
    const Slots slots = arguments.allSlots;
    game.board->actionManager.Add<Later>(all.flags, slots, 0.1f, [&game, arguments]() mutable { game.FinishDestroySlots(arguments); });
}
void Effects::CreatePowerup(Match3Game& game, Slot& slot, ChipType powerup, std::vector<engine::Ref<Chip>> chips) {
    for (const auto& chip : chips) {
        game.OnPickupGoal({game.goals.GetActiveGoal(chip->GoalKind())});
        chip->RemoveFromGame();
    }
    if (slot.chip()) slot.chip()->RemoveFromGame();
    game.CreatePowerupInSlot(slot, powerup);
    game.board->actionManager.Add<Later>(Flag::isSlotGravitySuspended | Flag::isSlotMatchingSuspended | Flag::isDestroySuspended, Slots{&slot}, 0.2f, [] {});
}

namespace {
void Mix(Match3Game& game, Slot& slot1, Slot& slot2) {
    const PowerupCombines::PowerupCombine combine{&slot1, &slot2};
    const Slots slots = combine.AffectedSlots(game, game.goals);
    for (Slot* slot : {&slot1, &slot2}) slot->chip()->RemoveFromGame();
    Hit(game, slots, {.isHitByBomb = true, .bombType = ChipType::DiscoBall}, 0.3f);
}

void PlaySwap(Match3Game& game, Slot& slot1, Slot& slot2) {
    const Chip* chip1 = slot1.chip();
    const Chip* chip2 = slot2.chip();
    if (chip1 && chip2 && chip1->isPowerup() && chip2->isPowerup()) {
        Mix(game, slot1, slot2);
        return game.OnUserMadeMove();
    }
    Slot::SwitchChips(&slot1, &slot2, true);
    const auto isColor = [](const Chip* chip) { return chip && chip->canFormColorMatches(); };
    const auto isDisco = [](const Chip* chip) { return chip && chip->chipType == ChipType::DiscoBall; };
    const bool isMixingColor = (isDisco(chip1) && isColor(chip2)) || (isDisco(chip2) && isColor(chip1));
    const Chip* powerup = chip1 && chip1->isPowerup() ? chip1 : chip2 && chip2->isPowerup() ? chip2 : nullptr;

    const Matches& matches = game.board->findMatchesOutside.FindAllMatches();
    bool hasMatch = false;
    for (const Slot* slot : {&slot1, &slot2})
        if (Island* island = matches.GetIsland(slot->position)) hasMatch = island->isFromSwap = true;
    if (!hasMatch && !isMixingColor && !(powerup && powerup->canBeTappedToActivate())) return Slot::SwitchChips(&slot1, &slot2, true);

    game.OnUserMadeMove();
    const auto swap = std::make_shared<SwapParams>(slot1.position, slot2.position);
    if (hasMatch) game.ProcessMatches(matches, swap);
    if (isMixingColor) {
        const Chip* color = isDisco(chip1) ? chip2 : chip1;
        Effects::DestroyColor(game, {.originBomb = const_cast<Chip*>(powerup), .originSlot = powerup->slot, .itemColor = color->itemColor});
    } else if (powerup && powerup->canBeTappedToActivate()) {
        powerup->slot->OnDestroySlot({.isFromSwap = true, .swapParams = swap});
    }
}
}  // namespace

void Effects::Swap(Match3Game& game, Slot& slot1, Slot& slot2, bool instant) {
    if (instant) return PlaySwap(game, slot1, slot2);
    game.board->actionManager.Add<Later>(Flag::isSlotGravitySuspended | Flag::isChipGravitySuspended | Flag::isDestroySuspended | Flag::isSlotMatchingSuspended,
                                         Slots{&slot1, &slot2}, 0.2f, [&] { PlaySwap(game, slot1, slot2); });
}
void Effects::ShowSwapNotPossible(Match3Game& game, Slot& slot1, IntVector2 towards) {}

void Effects::PointsForChip(Chip& chip, SlotDestroyParams& params) {}
void Effects::PointsForSlot(Slot& slot, SlotDestroyParams& params) {}
void Effects::PointsForIsland(Match3Game& game, const IslandDestroyArguments& arguments) {}

}  // namespace QzMatch3
