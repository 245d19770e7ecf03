#include "game/match3_classic/actions/CollectActions.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<CollectGoalAction::Settings> collect{"collectGoalSettings"};
SettingsPart<CollectPointsAction::Settings> points{"collectPointsActionSettings"};

Vec2 PlaceOfCounter(const Match3Game& game, const GoalBase* goal, bool isMoves) {
    if (game.show.placeOfCounter) return game.show.placeOfCounter(goal, isMoves);
    return {0, float(game.board->size.y)};
}
}  // namespace

CollectGoalAction::Settings& CollectGoalAction::settings() { return *collect; }

// --- a piece for a goal ---

CollectGoalAction::CollectGoalAction(Match3Game& game, CollectGoalParams given) : game(game), params(std::move(given)) {
    params.destroyParams = nullptr;  // it lives no longer than the call
    if (params.chip) {
        params.chip->RemoveFromSlot();
        chipLock.isRemoveFromGameDestroySuspended = true;
        params.chip->AddLock(chipLock);
    }
    if (params.monsterToFeed) params.monsterToFeed->OnStartCollectAnimation();
    Lock& lock = lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended);
    lock.LockSlot(params.chipSlot);
    lock.LockSlots(params.otherAffectedSlots);
}

void CollectGoalAction::OnUpdate(float deltaTime) {
    const bool wasHeld = lockedTime <= collect->timeToLockSlot;
    lockedTime += deltaTime;
    BoardAction::OnUpdate(deltaTime);
    if (wasHeld && lockedTime > collect->timeToLockSlot) lockContainer.UnlockAll();
}

BoardAction::Routine CollectGoalAction::Play() {
    game.Play(params.collectMoreMovesCount > 0 ? SFXType::CollectMoreMovesStart : SFXType::CollectGoalStart);
    if (collect->useParticlesForChip && params.chip && params.chip->canFormColorMatches() && !params.skipScale)
        game.show.CreateParticles(
            params.isExplosion ? PositionType::OnDestroyChipExplosion : PositionType::OnDestroyChip, *params.chip);
    co_await engine::All(ScaleUp(), PushAway(params.isExplosion  ? collect->distanceWithBomb
                                             : params.isMagicHat ? collect->distanceWithMagicHat
                                                                 : collect->distanceWithSwap));
    co_await Travel();
    chipLock.UnlockAll();
    if (params.chip) params.chip->RemoveFromGame();
    if (params.moveTransform) params.moveTransform->RemoveFromGame();
    lockContainer.UnlockAll();
    if (params.monsterToFeed) params.monsterToFeed->OnCollected(game);
    if (params.collectMoreMovesCount) game.OnCollectedMoreMoves(params.collectMoreMovesCount);
    game.OnPickupGoal({params.goal});
}

TransformBehaviour* CollectGoalAction::TransformToMove() const {
    return params.chip ? &params.chip->transform : params.moveTransform ? &params.moveTransform->transform : nullptr;
}

/// The wait before it is a part of the time.
BoardAction::Routine CollectGoalAction::ScaleUp() {
    const Settings& settings = *collect;
    const float end = params.smallScale && settings.useSmallEndScale ? settings.smallEndScale : settings.scaleUpScale;
    TransformBehaviour* transform = TransformToMove();
    const Vec2 start = params.smallScale || !transform ? Vec2(settings.smallScale) : transform->localScale;
    const auto scale = [&](Vec2 to) {
        if (transform) transform->localScale = to;
    };
    scale(start);
    co_await Wait(params.delay);
    if (params.skipScale) {
        scale(Vec2(end));
        co_return;
    }
    co_await Over(settings.scaleUpDuration - params.delay,
                  [&](float part) { scale(glm::mix(start, Vec2(end), settings.scaleUpCurve.At(part))); });
}

BoardAction::Routine CollectGoalAction::PushAway(float distance) {
    TransformBehaviour* transform = TransformToMove();
    if (!transform) co_return;
    const Vec2 start = transform->localPosition, away = start - game.LocalPositionOfCenter(params.explosionCentre);
    const Vec2 direction = glm::length(away) > 1e-5f ? glm::normalize(away) : Vec2(0);
    co_await Over(collect->bombDuration, [&](float part) {
        transform->localPosition = start + direction * distance * collect->bombCurve.At(part);
    });
}

float CollectGoalAction::TravelDuration(Vec2 start, Vec2 end) const {
    return collect->travelSpeed > 0 ? glm::distance(start, end) / collect->travelSpeed : collect->travelDuration;
}

BoardAction::Routine CollectGoalAction::Travel() {
    const Settings& settings = *collect;
    TransformBehaviour* transform = TransformToMove();
    const Vec2 start = transform         ? transform->localPosition
                       : params.chipSlot ? params.chipSlot->localPositionOfCenter()
                                         : Vec2(0);
    const Vec2 end = params.monsterToFeed ? params.monsterToFeed->transform.localPosition
                                          : PlaceOfCounter(game, params.goal, params.collectMoreMovesCount > 0);
    co_await Over(TravelDuration(start, end), [&](float part) {
        if (transform)
            transform->localPosition = glm::mix(start, end, settings.travelCurve.At(part)) +
                                       Vec2(0, settings.orthoDistance * settings.orthoCurve.At(part));
    });
}

// --- a coin ---

CollectCoinAction::CollectCoinAction(Slot& slot, float delay)
    : slot(slot), delay(delay), slotLock(lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended)) {
    slotLock.LockSlot(&slot);
}

BoardAction::Routine CollectCoinAction::Play() {
    const CollectGoalAction::Settings& settings = *collect;
    Match3Game& game = slot.game;
    const Vec2 start = slot.localPositionOfCenter(), end = PlaceOfCounter(game, nullptr, false);
    const auto coin = game.show.Fly(ChipType::Unknown, start);
    game.Play(SFXType::CoinCollectStart);
    co_await Wait(delay);
    co_await Over(settings.scaleUpDuration, [&](float part) {
        coin->transform.localScale = Vec2(glm::mix(1.f, settings.scaleUpScale, settings.scaleUpCurve.At(part)));
    });
    slotLock.UnlockAll();
    co_await Over(settings.travelDuration, [&](float part) {
        coin->transform.localPosition = glm::mix(start, end, settings.travelCurve.At(part));
    });
    game.Play(SFXType::CoinCollect);
    coin->RemoveFromGame();
    game.OnCollectCoin();
}

// --- points ---

namespace {
/// Later matches of a move count more, up to six times.
int Factor(const Match3Game& game) { return std::clamp(game.board->currentMoveMatches() - 1, 0, 5) + 1; }

void Show(Match3Game& game, int count, Vec2 place, ItemColor color) {
    game.board->actionManager.Add<CollectPointsAction>(game, count, place, color);
}
}  // namespace

BoardAction::Routine CollectPointsAction::Play() {
    game.show.points(place, count, color);
    co_await Wait(points->appearDuration);
    game.OnScoreAdded(count);
}

void CollectPointsAction::OnIslandDestroy(Match3Game& game, const IslandDestroyArguments& arguments) {
    if (!points->enabled || arguments.allSlots.empty()) return;
    Slots forGoals;
    Vec2 middle(0);
    ItemColor color = ItemColor::Unknown;
    for (Slot* slot : arguments.allSlots) {
        middle += slot->localPositionOfCenter() / float(arguments.allSlots.size());
        if (game.goals.FreshActionScoreForDestroyingSlot(slot).goalsCount > 0) forGoals.push_back(slot);
        if (slot->chip()) color = slot->chip()->itemColor;
    }
    for (const Slot* slot : forGoals) Show(game, points->count, slot->localPositionOfCenter(), color);
    const Slot* powerup = arguments.slotWherePowerupIsCreated;
    if (!forGoals.empty() || (powerup && !points->enableForPowerupCreate)) return;
    Show(game, (powerup ? points->powerupCount * int(arguments.allSlots.size()) : points->count) * Factor(game),
         powerup ? powerup->localPositionOfCenter() : middle, color);
}

void CollectPointsAction::OnChipDestroy(Chip& chip, SlotDestroyParams& params) {
    const Slot* slot = chip.lastConnectedSlot;
    if (!points->enabled || !slot || chip.isPickupElement()) return;
    if (!points->enableForGoals && chip.isPartOfActiveGoal()) return;
    if (params.isFromSwapOrTap() && !points->enableForPowerupBlow && chip.isPowerup()) return;
    if (chip.chipType == ChipType::Chip && !params.isHitByBomb) return;  // its match counts as a whole
    const ActionScore worth = chip.slot ? ActionScore() : slot->game.goals.FreshActionScoreForDestroyingSlot(slot);
    const int goals = worth.goalsCount + chip.isPartOfActiveGoal();
    if (goals < 1 && params.chipBlockersDestroyed < 1 && !chip.isPowerup()) return;
    const bool isPlain = !chip.isPowerup() || worth.obstaclesDestroyed > 0 || goals >= 1;
    Show(slot->game, isPlain ? points->count : points->powerupCount * Factor(slot->game), slot->localPositionOfCenter(),
         chip.itemColor);
    ++params.scoreAdded;
}

void CollectPointsAction::OnSlotDestroy(Slot& slot, SlotDestroyParams& params) {
    if (!points->enabled || params.scoreAdded > 0 || params.chipsDestroyed > 0 || params.chipBlockersDestroyed == 0)
        return;
    Show(slot.game, points->count, slot.localPositionOfCenter(), ItemColor::Unknown);
    ++params.scoreAdded;
}

void CollectPointsAction::OnBlockerDestroy(Slot& slot, SlotDestroyParams& params) {
    if (!points->enabled || params.scoreAdded > 0) return;
    Show(slot.game, points->blockerCount, slot.localPositionOfCenter(), ItemColor::Uncolored);
    ++params.scoreAdded;
}

}  // namespace QzMatch3
