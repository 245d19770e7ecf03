#include "game/match3_classic/actions/SwapActions.h"

#include "game/match3_classic/actions/DiscoBallActions.h"
#include "game/match3_classic/actions/RocketActions.h"
#include "game/match3_classic/actions/SeekingMissileAction.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<SwapChipsAction::Settings> move{"swapChipsActionSettings"};
SettingsPart<ShowSwapNotPossibleAction::Settings> refused{"showSwapNotPossibleActionSettings"};
SettingsPart<WobbleAnimation::Settings> chipWobble{"chipWobbleSettings"};
constexpr int kMissilesOfTwo = 3;
}  // namespace

// --- what is seen ---

SwapChipsAction::SwapChipsAction(Slot& slot1, Slot& slot2, IntVector2 target1, IntVector2 target2,
                                 std::function<void()> onComplete)
    : slot1(slot1), slot2(slot2), target1(target1), target2(target2), onComplete(std::move(onComplete)) {
    lockContainer.NewLock(isSlotGravitySuspended | isSlotMatchingSuspended).LockSlots({&slot1, &slot2});
}

BoardAction::Routine SwapChipsAction::Play() {
    struct Way {
        engine::Ref<Chip> chip;
        Vec2 from, to;
    };
    std::vector<Way> ways;
    for (const auto& [slot, target] : {std::pair(&slot1, target1), std::pair(&slot2, target2)})
        if (Chip* chip = slot->chip())
            ways.push_back({chip, chip->transform.localPosition, slot->game.LocalPositionOfCenter(target)});
    for (const Way& way : ways) way.chip->transform.brightness = move->brightness;
    co_await Over(ways.empty() ? 0 : move->duration, [&](float part) {
        for (const Way& way : ways)
            if (way.chip) way.chip->transform.localPosition = glm::mix(way.from, way.to, move->moveCurve.At(part));
    });
    for (const Way& way : ways)
        if (way.chip) way.chip->transform.brightness = 1;
    lockContainer.UnlockAll();
    onComplete();
}

// --- the move ---

SwapToMatchAction::SwapToMatchAction(Match3Game& game, Slot& slot1, Slot& slot2, bool isInstant)
    : game(game),
      slot1(slot1),
      slot2(slot2),
      isInstant(isInstant),
      slotLock(lockContainer.NewLock(isSlotGravitySuspended | isChipGravitySuspended | isDestroySuspended |
                                     isSlotMatchingSuspended)) {
    slotLock.LockSlots({&slot1, &slot2});
}

BoardAction::Routine SwapToMatchAction::Show(IntVector2 target1, IntVector2 target2) {
    if (isInstant) co_return;
    bool isThere = false;
    game.board->actionManager.Add<SwapChipsAction>(slot1, slot2, target1, target2, [&] { isThere = true; });
    while (!isThere) co_await NextStep();
}

BoardAction::Routine SwapToMatchAction::Play() {
    const engine::Ref<Chip> chip1(slot1.chip()), chip2(slot2.chip());
    slot1.light.AddLight(2);
    slot2.light.AddLight(1);
    if (chip1 && chip2 && chip1->isPowerup() && chip2->isPowerup()) {
        co_await Mix(*chip1, *chip2);
        co_return;
    }
    co_await Show(slot2.position, slot1.position);
    Slot::SwitchChips(&slot1, &slot2, true);
    slotLock.UnlockAll();

    const auto isColor = [](const engine::Ref<Chip>& chip) { return chip && chip->canFormColorMatches(); };
    const auto isDisco = [](const engine::Ref<Chip>& chip) { return chip && chip->chipType == ChipType::DiscoBall; };
    const bool isMixingColor = (isDisco(chip1) && isColor(chip2)) || (isDisco(chip2) && isColor(chip1));
    const engine::Ref<Chip> powerup = chip1 && chip1->isPowerup()   ? chip1
                                      : chip2 && chip2->isPowerup() ? chip2
                                                                    : nullptr;
    const bool isActivating = isMixingColor || (powerup && powerup->canBeTappedToActivate());

    const Matches& matches = game.board->findMatchesOutside.FindAllMatches();
    bool hasMatch = false;
    for (const Slot* slot : {&slot1, &slot2})
        if (Island* island = matches.GetIsland(slot->position)) hasMatch = island->isFromSwap = true;
    if (!hasMatch && !isActivating) {
        slotLock.LockSlots({&slot1, &slot2});
        Slot::SwitchChips(&slot1, &slot2, isInstant);
        co_await Show(slot1.position, slot2.position);
        co_return;
    }
    game.OnUserMadeMove();
    const auto swap = std::make_shared<SwapParams>(slot1.position, slot2.position);
    if (hasMatch) game.ProcessMatches(matches, swap);
    if (isMixingColor) {
        const engine::Ref<Chip>& color = isDisco(chip1) ? chip2 : chip1;
        Effects::DestroyColor(game,
                              {.originBomb = powerup, .originSlot = powerup->slot, .itemColor = color->itemColor});
    } else if (isActivating && powerup && powerup->slot) {
        powerup->slot->OnDestroySlot({.isFromSwap = true, .swapParams = swap});
    }
}

/// Two powerups meet in the second slot and make something bigger.
BoardAction::Routine SwapToMatchAction::Mix(Chip& chip1, Chip& chip2) {
    const bool isHavingCarpet = slot1.canCarpetSpreadFromHere() || slot2.canCarpetSpreadFromHere();
    const engine::Ref<Chip> first(&chip1), second(&chip2);
    co_await Show(slot2.position, slot2.position);
    game.show.CreateParticles(PositionType::BombCombine, slot2.localPositionOfCenter());
    for (const auto& chip : {first, second}) game.AddCollectChip(*chip);

    const auto is = [](ChipType kind) {
        return [kind](const engine::Ref<Chip>& chip) { return chip->chipType == kind; };
    };
    const auto isRocket = [](const engine::Ref<Chip>& chip) { return chip->isRocket(); };
    const auto both = [&](const auto& test) { return test(first) && test(second); };
    /// The other one, when one of the two passes the test.
    const auto beside = [&](const auto& test) { return test(first) ? second : test(second) ? first : nullptr; };
    const auto remove = [&] {
        first->RemoveFromGame();
        second->RemoveFromGame();
    };
    const IntVector2 centre = slot2.position, size = game.board->size;
    ActionManager& actions = game.board->actionManager;

    if (both(is(ChipType::SeekingMissle))) {
        remove();
        actions.Add<ComboSeekingMissileAction>(game, slot2, kMissilesOfTwo, isHavingCarpet);
    } else if (const auto disco = beside(is(ChipType::DiscoBall)); disco && !both(is(ChipType::DiscoBall))) {
        const auto ball = disco == first ? second : first;
        actions.Add<DiscoBallDestroyAction>(game, DiscoBallParams{.originBomb = ball,
                                                                  .otherBomb = disco,
                                                                  .originSlot = ball->lastConnectedSlot,
                                                                  .itemColor = game.BestItemColorForDiscoBomb(true),
                                                                  .replaceWithBombs = true,
                                                                  .bombType = disco->chipType,
                                                                  .isHavingCarpet = isHavingCarpet});
    } else if (const auto other = beside(is(ChipType::SeekingMissle))) {
        const ChipType carried = other->chipType;
        remove();
        Effects::LaunchMissile(game, {.startSlot = &slot2,
                                      .otherChipType = carried,
                                      .doCrossExplosion = true,
                                      .isHavingCarpet = isHavingCarpet});
    } else if (beside(isRocket)) {
        const int width = both(isRocket) ? 1 : 3;
        actions.Add<FlyCrossRocketAction>(game,
                                          FlyCrossRocketAction::FlyParams{.originPosition = centre,
                                                                          .rows = width,
                                                                          .columns = width,
                                                                          .useDelayBetweenRowsAndColumns = width > 1,
                                                                          .isHavingCarpet = isHavingCarpet,
                                                                          .bombChips = {first, second}});
    } else {
        const bool isAll = both(is(ChipType::DiscoBall));
        remove();
        Effects::Explode(game, {.position = centre,
                                .radius = isAll ? std::max(size.x, size.y) : 4,
                                .isHavingCarpet = isAll && isHavingCarpet});
    }
    slotLock.UnlockAll();
    game.OnUserMadeMove();
}

// --- one that is refused ---

ShowSwapNotPossibleAction::ShowSwapNotPossibleAction(Slot& slot1, IntVector2 towards)
    : slot1(slot1), direction(towards - slot1.position) {
    lockContainer.NewLock(isSlotGravitySuspended | isSlotMatchingSuspended).LockSlot(&slot1);
}

BoardAction::Routine ShowSwapNotPossibleAction::Play() {
    const engine::Ref<Chip> chip(slot1.chip());
    const Vec2 home = slot1.localPositionOfCenter(), out = home + direction.ToVector2() * refused->moveDistance;
    const auto go = [&](Vec2 from, Vec2 to, const engine::Curve& curve) {
        return Over(chip ? refused->duration : 0, [=, &curve](float part) {
            if (chip) chip->transform.localPosition = glm::mix(from, to, curve.At(part));
        });
    };
    co_await go(home, out, refused->moveCurve);
    if (Slot* other = slot1.game.GetSlot(slot1.position + direction);
        other && other->isSlotGravitySuspendedByComponent())
        other->Wobble(*chipWobble);
    co_await go(out, home, refused->moveOutCurve);
}

}  // namespace QzMatch3
