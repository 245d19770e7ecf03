/*
 * Runs the flights that follow a collected piece, a coin or scored points, and reports each result
 * to the game on the way. Goal pieces and coins lock their slots on construction and free them
 * after a set time in OnUpdate, so the board can go on while Play still moves the view to its
 * counter; both read the same settings. Points labels are started by static handlers for islands,
 * chips, slots and blockers, of which the last three share scoreAdded in the destroy parameters,
 * so that a later one does not score the same hit again.
 */
#include "game/match3_classic/actions/CollectActions.h"

#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/screen/GoalsPanel.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<CollectGoalAction::Settings> collect{&Match3Settings::collectGoalSettings};
SettingsPart<CollectPointsAction::Settings> points{&Match3Settings::collectPointsActionSettings};

/// A flight looks for its counter's place all the way: the panel makes room for dialogs.
engine::Ref<engine::Object> CounterOf(const Match3Game& game, const GoalBase* goal, bool isMoves) {
    // The panel may be missing, and then the result is empty. A goal's own row comes first;
    // without one the moves label or the whole panel stands in.
    const auto panel = game.goalsPanel();
    if (!panel) return {};
    if (const auto row = panel->GetGoal(goal)) return &row->GetObject();
    return isMoves ? &panel->movesCountLabel->GetObject() : &panel->GetObject();
}

engine::Ref<engine::Object> CounterOfCoins(const Match3Game& game) {
    const auto panel = game.goalsPanel();
    return panel && panel->coinsTransform ? panel->coinsTransform : CounterOf(game, nullptr, false);
}
}  // namespace

// --- a piece for a goal ---

CollectGoalAction::CollectGoalAction(Match3Game& game, CollectGoalParams given)
    : game(game), collectParams(std::move(given)) {
    if (const SlotDestroyParams* hit =
            std::exchange(collectParams.destroyParams, nullptr))  // it lives as long as the call
        cause = {.isFromSwap = hit->isFromSwap, .isHitByBomb = hit->isHitByBomb, .bombType = hit->bombType};
    if (collectParams.monsterToFeed) collectParams.monsterToFeed->OnStartCollectAnimation();
    // The chip leaves its slot at once but must live on as the view that flies, so its removal is
    // suspended until Play lifts this lock.
    if (collectParams.chip) {
        collectParams.chip->RemoveFromSlot();
        chipLock.isRemoveFromGameDestroySuspended = true;
        collectParams.chip->AddLock(chipLock);
    }
    Lock& lock = lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended);
    lock.LockSlot(collectParams.chipSlot);
    lock.LockSlots(collectParams.otherAffectedSlots);
}

void CollectGoalAction::OnUpdate(float deltaTime) {
    // The slots are freed in the one frame that crosses the limit: with 0.2 to hold, 0.15 passed
    // and a step of 0.1, the time goes to 0.25 and they unlock. Later frames find wasHeld false.
    const bool wasHeld = lockedTime <= collect->timeToLockSlot;
    lockedTime += deltaTime;
    BoardAction::OnUpdate(deltaTime);
    if (wasHeld && lockedTime > collect->timeToLockSlot) lockContainer.UnlockAll();
}

BoardAction::Routine CollectGoalAction::Play() {
    game.Play(collectParams.isCollectMoreMovesChip() ? SFXType::CollectMoreMovesStart : SFXType::CollectGoalStart);
    TransformBehaviour* const view = TransformToMove();
    if (view) view->SetSortingLayer(collect->sortingLayer);
    const bool isFromRocket = cause && cause->isHitByBomb && IsRocket(cause->bombType);
    const bool isPlain = collectParams.chip && collectParams.chip->canFormColorMatches();
    if (collect->useParticlesForChip && isPlain && !isFromRocket && !collectParams.skipScale)
        game.show.CreateParticles(
            collectParams.isExplosion ? PositionType::OnDestroyChipExplosion : PositionType::OnDestroyChip,
            *collectParams.chip);
    // Growth and push run together, and the flight waits for the longer of them. An explosion
    // decides the distance even if a magic hat is set too.
    co_await engine::All(ScaleUp(), PushAway(collectParams.isExplosion  ? collect->distanceWithBomb
                                             : collectParams.isMagicHat ? collect->distanceWithMagicHat
                                                                        : collect->distanceWithSwap));
    if (view) view->SetSortingLayer(collect->sortingLayerFly);
    co_await Travel();
    // This comes before RemoveFromGame, because the lock from the constructor suspends the chip's
    // removal.
    chipLock.UnlockAll();
    if (collectParams.chip) collectParams.chip->RemoveFromGame();
    if (collectParams.moveTransform) collectParams.moveTransform->RemoveFromGame();
    // Frees slots that the timer in OnUpdate has not reached, when the whole animation is shorter
    // than the hold.
    lockContainer.UnlockAll();
    game.OnCollectedMoreMoves(collectParams.collectMoreMovesCount);
    // The cause is this action's own copy, since the hit's parameters may be gone by now; null
    // stands for a piece collected without a hit.
    game.OnPickupGoal({collectParams.goal, cause ? &*cause : nullptr});
    if (collectParams.monsterToFeed) collectParams.monsterToFeed->OnCollected(game);
}

// A separate moving piece takes precedence over the chip. With neither the answer is null, and the
// steps below pass their time without moving anything, so the goal is still counted.
TransformBehaviour* CollectGoalAction::TransformToMove() const {
    return collectParams.moveTransform ? &collectParams.moveTransform->transform
           : collectParams.chip        ? &collectParams.chip->transform
                                       : nullptr;
}

/// The wait before it is a part of the time.
BoardAction::Routine CollectGoalAction::ScaleUp() {
    const Settings& settings = *collect;
    const float end =
        collectParams.smallScale && settings.useSmallEndScale ? settings.smallEndScale : settings.scaleUpScale;
    TransformBehaviour* transform = TransformToMove();
    const Vec2 start = collectParams.smallScale ? Vec2(settings.smallScale)
                       : transform              ? transform->localScale
                                                : Vec2(1);
    const auto scale = [&](Vec2 to) {
        if (transform) transform->localScale = to;
    };
    scale(start);
    float time = 0;
    // The time is not reset after the wait: with a delay of 0.1 and a duration of 0.3, growth sets
    // in about a third of the way along and takes the remaining 0.2.
    for (; time < collectParams.delay; co_await NextStep()) time += deltaTime;
    if (collectParams.skipScale) co_return scale(Vec2(end));
    for (; time < settings.scaleUpDuration; co_await NextStep()) {
        time += deltaTime;
        const float part = std::min(time / settings.scaleUpDuration, 1.f);
        scale(glm::mix(start, Vec2(end), settings.scaleUpCurve.At(part)));
    }
}

BoardAction::Routine CollectGoalAction::PushAway(float distance) {
    TransformBehaviour* transform = TransformToMove();
    const Vec2 start = transform ? transform->localPosition : Vec2(0);
    const Vec2 direction = DirectionOf(start - game.LocalPositionOfCenter(collectParams.explosionCentre));
    co_await Over(collect->bombDuration, [&](float part) {
        if (transform) transform->localPosition = start + direction * distance * collect->bombCurve.At(part);
    });
}

// With a speed, far counters take longer: a distance of 6 at speed 12 takes 0.5. At speed 0 or
// less each flight lasts travelDuration.
float CollectGoalAction::TravelDuration(Vec2 start, Vec2 end) const {
    return collect->travelSpeed > 0 ? glm::distance(start, end) / collect->travelSpeed : collect->travelDuration;
}

BoardAction::Routine CollectGoalAction::Travel() {
    const Settings& settings = *collect;
    TransformBehaviour* transform = TransformToMove();
    const Vec2 start = transform                ? transform->localPosition
                       : collectParams.chipSlot ? collectParams.chipSlot->localPositionOfCenter()
                                                : Vec2(0);
    const auto counter = CounterOf(game, collectParams.goal, collectParams.isCollectMoreMovesChip());
    // Asked anew in each step, since the counter or the monster may move. Only the duration is
    // fixed by where the end was at the start.
    const auto end = [&] {
        return collectParams.monsterToFeed ? collectParams.monsterToFeed->transform.localPosition
                                           : game.LocalPositionOf(counter);
    };
    const Vec2 scale = transform ? transform->localScale : Vec2(1);
    co_await Over(TravelDuration(start, end()), [&](float part) {
        if (!transform) return;
        // A vertical offset is added to the straight line and bends the path. Its curve has to end
        // at 0 for the piece to arrive exactly at the end.
        transform->localPosition = glm::mix(start, end(), settings.travelCurve.At(part)) +
                                   Vec2(0, settings.orthoDistance * settings.orthoCurve.At(part));
        if (settings.useScaleCurve) transform->localScale = scale;
    });
}

// --- a coin ---

CollectCoinAction::CollectCoinAction(Slot& slot, float delay) : slot(slot), delay(delay) {
    lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended).LockSlot(&slot);
}

// Play does not free the slot itself, so this timer does. The unlocking is repeated in each frame
// after the limit.
void CollectCoinAction::OnUpdate(float deltaTime) {
    BoardAction::OnUpdate(deltaTime);
    if ((lockedTime += deltaTime) > collect->timeToLockSlot) lockContainer.UnlockAll();
}

BoardAction::Routine CollectCoinAction::Play() {
    const CollectGoalAction::Settings& settings = *collect;
    Match3Game& game = slot.game;
    const Vec2 start = slot.localPositionOfCenter();
    const auto counter = CounterOfCoins(game);
    const auto coin = PieceFactories::CreateCoin(game, start);
    coin->transform.SetSortingLayer(settings.sortingLayer);
    game.Play(SFXType::CoinCollectStart);
    co_await Wait(delay);
    co_await Over(settings.scaleUpDuration, [&](float part) {
        coin->transform.localScale = Vec2(glm::mix(1.f, settings.scaleUpScale, settings.scaleUpCurve.At(part)));
    });
    coin->transform.SetSortingLayer(settings.sortingLayerFly);
    co_await Over(settings.travelDuration, [&](float part) {
        coin->transform.localPosition = glm::mix(start, game.LocalPositionOf(counter), settings.travelCurve.At(part));
    });
    game.Play(SFXType::CoinCollect);
    coin->RemoveFromGame();
    game.OnCollectCoin();
}

// --- points ---

namespace {
enum class Worth { Plain, GrowsWithCascade, Blocker };

void Show(Match3Game& game, int count, Vec2 place, ItemColor color, Worth worth = Worth::Plain) {
    CollectPointsAction::InitArguments label{
        .localPosition = place, .isBlocker = worth == Worth::Blocker, .itemColor = color};
    // Only GrowsWithCascade passes on the matches of the current move; the others count as a
    // single match.
    label.SetCount(count, worth == Worth::GrowsWithCascade ? game.board->currentMoveMatches() : 1);
    game.board->actionManager.Add<CollectPointsAction>(game, label);
}
}  // namespace

engine::Color CollectPointsAction::Settings::GetColor(ItemColor itemColor) const {
    const auto found = std::ranges::find(itemColors, itemColor, &ItemColorSettings::itemColor);
    return found == itemColors.end() ? engine::Color{1, 1, 1, 1} : found->color;
}

BoardAction::Routine CollectPointsAction::Play() {
    const Settings& look = *points;
    const engine::Ref<FlyingPiece> label = PieceFactories::CreatePointsDisplay(game, initArguments.localPosition);
    if (!label) co_return;
    TransformBehaviour& view = label->transform;
    view.SetText(std::to_string(initArguments.count));
    view.SetColor(look.GetColor(initArguments.itemColor));
    // With a maxMatches of 4, 2 matches give 0.5, so the size lies halfway between scaleTo and
    // scaleToEnd, and more than 4 stay at 1. A maxMatches of 0 gives 0 and avoids the division.
    const float cascade =
        look.maxMatches ? std::min(float(initArguments.matchesCount) / float(look.maxMatches), 1.f) : 0;
    const float size = initArguments.isBlocker ? look.scaleToBlocker : glm::mix(look.scaleTo, look.scaleToEnd, cascade);
    co_await Over(look.appearDuration, [&](float part) {
        view.localScale = Vec2(glm::mix(look.scaleFrom, size, look.scaleCurve.At(part)));
        view.SetAlpha(glm::mix(look.fadeFrom, look.fadeTo, part));
    });
    game.OnScoreAdded(initArguments.count);
    co_await Over(look.travelDuration, [&](float part) {
        view.localPosition = initArguments.localPosition + look.travelOffset * part;
        view.SetAlpha(glm::mix(look.fadeTo, look.finalAlpha, glm::clamp(look.travelFadeCurve.At(part), 0.f, 1.f)));
    });
    label->RemoveFromGame();
}

void CollectPointsAction::OnIslandDestroy(Match3Game& game,
                                          const DestroyMatchingIslandAction::InitArguments& arguments) {
    if (!points->enabled || arguments.allSlots.empty()) return;
    Slots slotsWithGoals;
    Vec2 middle(0);
    ItemColor color = ItemColor::Unknown;
    for (Slot* slot : arguments.allSlots) {
        // Each centre adds its share, so middle ends as the average: x of 1, 2 and 3 gives 2. The
        // colour is that of the last slot that holds a chip.
        middle += slot->localPositionOfCenter() / float(arguments.allSlots.size());
        if (game.goals.FreshActionScoreForDestroyingSlot(slot).goalsCount > 0) slotsWithGoals.push_back(slot);
        if (slot->chip()) color = slot->chip()->itemColor;
    }
    for (const Slot* slot : slotsWithGoals) Show(game, points->count, slot->localPositionOfCenter(), color);
    const Slot* powerup = arguments.slotWherePowerupIsCreated;
    // Slots with goals have had their own labels by now, so the island gets none on top.
    if (!slotsWithGoals.empty() || (powerup && !points->enableForPowerupCreate)) return;
    // A powerup is worth more the larger its island: 5 slots at a powerupCount of 10 make 50,
    // shown where it appears.
    Show(game, (powerup ? points->powerupCount * int(arguments.allSlots.size()) : points->count),
         powerup ? powerup->localPositionOfCenter() : middle, color, Worth::GrowsWithCascade);
}

void CollectPointsAction::OnChipDestroy(Chip& chip, SlotDestroyParams& params) {
    const Slot* slot = chip.lastConnectedSlot;
    if (!points->enabled || !slot || chip.isPickupElement()) return;
    if (!points->enableForGoals && chip.isPartOfActiveGoal()) return;
    if (params.isFromSwapOrTap() && !points->enableForPowerupBlow && chip.isPowerup()) return;
    if (chip.chipType == ChipType::Chip && !params.isHitByBomb) return;  // its match counts as a whole
    const ActionScore worth = slot->game.goals.FreshActionScoreForDestroyingSlot(slot);
    // The bool adds 1, so a chip that is itself a goal counts even where its slot holds none.
    const int goals = worth.goalsCount + chip.isPartOfActiveGoal();
    if (goals < 1 && params.chipBlockersDestroyed < 1 && !chip.isPowerup()) return;
    // A powerup with no goal and no obstacle in its slot earns powerupCount and grows with the
    // cascade; as soon as one is involved it scores like an ordinary chip.
    const bool isPlain = !chip.isPowerup() || worth.obstaclesDestroyed > 0 || goals >= 1;
    Show(slot->game, isPlain ? points->count : points->powerupCount, slot->localPositionOfCenter(), chip.itemColor,
         isPlain ? Worth::Plain : Worth::GrowsWithCascade);
    // Tells OnSlotDestroy and OnBlockerDestroy, when they get the same parameters later, that this
    // hit has been scored.
    ++params.scoreAdded;
}

void CollectPointsAction::OnSlotDestroy(Slot& slot, SlotDestroyParams& params) {
    // What passes is a hit that destroyed a chip blocker but no chip, and that nobody has scored
    // yet.
    if (!points->enabled || params.scoreAdded > 0 || params.chipsDestroyed > 0 || params.chipBlockersDestroyed == 0)
        return;
    Show(slot.game, points->count, slot.localPositionOfCenter(), ItemColor::Unknown);
    ++params.scoreAdded;
}

void CollectPointsAction::OnBlockerDestroy(Slot& slot, SlotDestroyParams& params) {
    if (!points->enabled || params.scoreAdded > 0) return;
    Show(slot.game, points->blockerCount, slot.localPositionOfCenter(), ItemColor::Uncolored, Worth::Blocker);
    ++params.scoreAdded;
}

}  // namespace QzMatch3
