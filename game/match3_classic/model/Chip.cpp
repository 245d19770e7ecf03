/*
 * Decides what becomes of a piece when it is hit, when something beside it is hit, and on each
 * update. A direct hit enters at OnDestroySlotComponent, which parts three ways: pickups lose a
 * layer, plain chips go to one taker, and powerups are set off now or later through DestroyBomb.
 * Plain chips and powerups leave their slot before their effects start, so the code after that
 * relies on lastConnectedSlot or a slot kept beforehand. OnUpdate shows the piece, moves it, and
 * last lets a falling pickup out at an exit.
 */
#include "game/match3_classic/model/Chip.h"

#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

namespace {
using Jump = SettingsPart<ChipJumpBehaviour::Settings>;
// Answers null for kinds without an idle jump, and Show then skips the animation. The parts are
// static, so the pointers stay good after the call.
Jump* JumpOf(ChipType type) {
    static Jump pickup{&Match3Settings::chipJumpSettings}, bomb{&Match3Settings::bombJumpSettings},
        horizontalRocket{&Match3Settings::horizontalRocketJumpSettings},
        verticalRocket{&Match3Settings::verticalRocketJumpSettings}, discoBall{&Match3Settings::discoBallJumpSettings},
        seekingMissle{&Match3Settings::seekingMissleJumpSettings};
    switch (type) {
        case ChipType::BunnyChip:
        case ChipType::CookiePickup:
        case ChipType::FallingGingerbreadMan:
        case ChipType::MoreMovesChip: return &pickup;
        case ChipType::Bomb: return &bomb;
        case ChipType::HorizontalRocket: return &horizontalRocket;
        case ChipType::VerticalRocket: return &verticalRocket;
        case ChipType::DiscoBall: return &discoBall;
        case ChipType::SeekingMissle: return &seekingMissle;
        default: return nullptr;
    }
}

/// It sets out away from what has hit it.
CollectGoalParams FlightOfPickup(Chip& pickup, Slot& slotBeingDestroyed, const SlotDestroyParams& params) {
    // A match sends it away from the first slot of the island. An explosion, or a hit without an
    // island, uses explosionCentre instead.
    const bool isFromMatch = !params.isExplosion && !params.matchIsland.empty();
    return {.chip = &pickup,
            .chipSlot = &slotBeingDestroyed,
            .isExplosion = params.isExplosion,
            .explosionCentre = isFromMatch ? params.matchIsland.front()->position : params.explosionCentre,
            .destroyParams = &params};
}
}  // namespace

Chip::Chip(ChipType chipType, ItemColor itemColor) : chipType(chipType), itemColor(itemColor) {}

Flags Chip::flags() const {
    const bool isPlain = chipType == ChipType::Chip;
    // What depends on the kind is added with If. A bomb, for one, gets
    // isPreventingReplaceByOtherChips but not isPlaceBubbleSuspended, and a plain chip gets
    // isAttachGrowingElementSuspended once it carries an element.
    return canReactWithBomb | isMovingWithConveyor | isMovedByGravity | isPreventingOtherChipsToFallIntoSlot |
           motion_.flags() | If(!isPlain && chipType != ChipType::Bomb, isPlaceBubbleSuspended) |
           If(!isPlain, isPreventingReplaceByOtherChips) |
           If(!isPlain || hasGrowingElement, isAttachGrowingElementSuspended) |
           If(isPickupElement(), isDestroyedByMatchingNextTo);
}

// --- goals ---

GoalBase* Chip::FindGoal() const {
    // The goal for the chip's own kind comes first; the growing element's goal is asked for when
    // there is none. RemoveFromGameWithPickupGoal asks in the opposite order.
    Match3Goals& goals = game().goals;
    GoalBase* goal = goals.GetActiveGoal(GoalKind());
    return goal || !hasGrowingElement ? goal : goals.GetActiveGoal({ChipType::GrowingElementPiece, itemColor});
}
MonsterElements::MonsterElementPieces* Chip::pieceThatWillBeFedThisPiece() const {
    return lastConnectedSlot ? game().board->monsterElements.GetPieceThatNeedsFeeding(GoalKind()) : nullptr;
}
bool Chip::isPartOfActiveGoal() const {
    if (!lastConnectedSlot) return false;
    // A chip with a growing element is not offered to a monster, just as in DestroyPlainChip, so
    // the mark on the board agrees with what a hit will do.
    return game().goals.GetActiveGoal(GoalKind()) || (!hasGrowingElement && pieceThatWillBeFedThisPiece());
}
bool Chip::IsCompatibleWithPickupGoal(const ChipTypeDef& kind) const {
    return (hasGrowingElement && kind.IsEqual({ChipType::GrowingElementPiece, itemColor})) || kind.IsEqual(GoalKind());
}
void Chip::AddToGoalsAtStart(Match3Goals& goals) { ++goals.GetChipTypeCounter(GoalKind()).countAtStart; }

// --- hits ---

SlotDestroyResolution Chip::OnDestroySlotComponent(SlotDestroyParams& params) {
    // Stands before the check, so a piece that withstands the hit is handed over too.
    game().AddCollectChip(*this);
    if (!canBeDestroyed()) return {};
    // Pickups branch off before RemoveFromSlot, because one with layers left has to stay where it
    // is.
    if (isPickupElement()) return RemoveLevelOnDestroy(params);
    // The chip is still used after it has left its slot, so this reference keeps it alive until
    // the method returns.
    const engine::Ref<Chip> life(this);
    Slot& from = *lastConnectedSlot;
    RemoveFromSlot();
    if (params.isFromTap) game().OnUserMadeMove();
    // Powerups get their points in DestroyBomb, once they really go off.
    if (!isPowerup()) Effects::PointsForChip(*this, params);
    // Staggers the coins: three of them get 0, 0.15 and 0.3.
    for (int coin = 0; coin < carriesCoins; ++coin) Effects::CollectCoin(from, 0.15f * float(coin));
    if (!isPowerup()) {
        DestroyPlainChip(from, params);
        return {};
    }
    DestroyPowerup(params);
    if (params.isFromSwapOrTap()) game().board->AddMatch();
    return {};
}

// Gives the chip to the first taker that applies: a hungry monster, the powerup being made from
// this match, an active goal, and failing these the plain destroy effect. Each branch returns, so
// the chip is not handed out twice.
void Chip::DestroyPlainChip(Slot& from, SlotDestroyParams& params) {
    CollectGoalParams flight{.chip = this,
                             .chipSlot = &from,
                             .isExplosion = params.isExplosion,
                             .explosionCentre = params.explosionCentre,
                             .destroyParams = &params};
    if (!hasGrowingElement) flight.monsterToFeed = pieceThatWillBeFedThisPiece();
    if (flight.monsterToFeed) return Effects::CollectGoal(std::move(flight));
    if (params.isCreatingPowerupFromThisMatch) return params.AddChipForPowerupCreateAnimation(this);
    if ((flight.goal = FindGoal())) return Effects::CollectGoal(std::move(flight));
    Effects::DestroyChip(*this, from, params);
}

void Chip::DestroyPowerup(SlotDestroyParams& params) {
    // A rocket turns when one of its own direction hits it, for that line is swept already.
    if (params.isHitByBomb && params.bombType == chipType && isRocket())
        chipType = chipType == ChipType::HorizontalRocket ? ChipType::VerticalRocket : ChipType::HorizontalRocket;
    // A powerup hit by a bomb other than a disco ball takes the delayed way if the setting is on,
    // even with an activationDelay of 0. Otherwise a delay of 0 sets it off within this call.
    const bool isWaiting = params.isHitByBomb && params.bombType != ChipType::DiscoBall &&
                           game().settings().generalSettings.waitIfRocketHitsPowerup;
    if (params.activationDelay > 0 || isWaiting)
        Effects::DestroyAfter(*this, params, params.activationDelay);
    else
        DestroyBomb(params);
}

void Chip::DestroyBomb(const SlotDestroyParams& params) {
    // DestroyPowerup gets here after the chip has left its slot, so the place has to come from
    // lastConnectedSlot.
    Slot& from = *lastConnectedSlot;
    if (chipType != ChipType::DiscoBall) {
        // PointsForChip takes params that it may change, and these are const, so it works on a
        // copy.
        SlotDestroyParams counted = params;
        Effects::PointsForChip(*this, counted);
    }
    switch (chipType) {
        case ChipType::Bomb:
            return Effects::Explode(game(), {.bombChip = this,
                                             .position = from.position,
                                             .radius = 3,
                                             .isHavingCarpet = params.isHavingCarpet,
                                             .isUsingBombAreaOfEffect = true});
        case ChipType::HorizontalRocket:
        case ChipType::VerticalRocket:
            return Effects::FlyLineRocket(game(), {.bombChip = this,
                                                   .position = from.position,
                                                   .rocketType = chipType,
                                                   .prelock = true,
                                                   .canUseScale = params.isFromSwapOrTap(),
                                                   .isHavingCarpet = params.isHavingCarpet,
                                                   .swapParams = params.swapParams});
        case ChipType::DiscoBall: {
            DiscoParams disco{.originBomb = this};
            // The colour is chosen as the ball goes off, from the board as it is then.
            disco.InitWithItemColor(from, game().BestItemColorForDiscoBomb(false), false);
            game().board->actionManager.Add<DiscoBallDestroyInstantAction>(std::move(disco));
            return;
        }
        case ChipType::SeekingMissle:
            Effects::LaunchMissile(
                game(), {.startSlot = &from, .doCrossExplosion = true, .isHavingCarpet = params.isHavingCarpet});
            // The missile is launched from the slot and is not given this chip, so the chip is
            // removed here. The other kinds hand themselves on as bombChip or originBomb.
            return RemoveFromGame();
        default: return;
    }
}

// --- pickups ---

SlotDestroyResolution Chip::OnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed, SlotDestroyParams& params) {
    if (!canBeDestroyed() || !isPickupElement() || !params.isFeltBeside()) return {};
    return RemoveLevelOnDestroyNeighbourSlotComponent(slotBeingDestroyed, params);
}

SlotDestroyResolution Chip::RemoveLevelOnDestroyNeighbourSlotComponent(Slot& slotBeingDestroyed,
                                                                       SlotDestroyParams& params) {
    if (isInMotion()) return {};  // it only falls past the match
    DoDestroyLevel(slotBeingDestroyed, params);
    // Unlike a direct hit, this one does not ask to stop the propagation.
    return {.isDestroyed = true};
}

SlotDestroyResolution Chip::RemoveLevelOnDestroy(SlotDestroyParams& params) {
    // Set before the layer goes and whatever is left of it, so the last layer stops a rocket as
    // well.
    if (isStoppingRocket()) params.isRocketStopped = true;
    DoDestroyLevel(*lastConnectedSlot, params);
    return {.isDestroyed = true, .stopPropagation = true};
}

/// A pickup loses a layer; after its last one it goes.
void Chip::DoDestroyLevel(Slot& slotBeingDestroyed, SlotDestroyParams& params) {
    if (chipType == ChipType::MoreMovesChip) return PickupMoreMovesChip(slotBeingDestroyed, params);
    // The level is lowered before it is tested, so a piece takes itemLevel + 1 hits. With
    // itemLevel 1 the first hit leaves 0 and it stays; the second gives -1 and it goes.
    if (--itemLevel >= 0) return;
    CollectGoalParams flight = FlightOfPickup(*this, slotBeingDestroyed, params);
    flight.goal = game().goals.GetActiveGoal(GoalKind());
    RemoveFromSlot();
    // With no active goal for its kind there is nowhere to fly to, so it drops instead.
    if (!flight.goal) return Effects::LetFall(*this, slotBeingDestroyed);
    Effects::CollectGoal(std::move(flight));
}

/// At its first hit, whatever its layers.
void Chip::PickupMoreMovesChip(Slot& slotBeingDestroyed, SlotDestroyParams& params) {
    CollectGoalParams flight = FlightOfPickup(*this, slotBeingDestroyed, params);
    // This flight carries a number of moves and no goal: an itemLevel of 2 gives 3.
    flight.collectMoreMovesCount = moreMovesCount();
    RemoveFromSlot();
    Effects::CollectGoal(std::move(flight));
}

void Chip::DoDestroyFallingPickupElement() {
    if (!slot) return;
    const engine::Ref<Chip> life(this);
    Slot& from = *slot;
    RemoveFromSlot();
    // The chip itself has left the slot by now, so the loop does not meet it, although it is moved
    // by gravity too. The loop walks its own Stack while riders are taken out of the slot.
    for (const auto& rider : Slot::Stack(from.components()))  // its basket or ice would hold nothing
        if (rider->Is(isMovedByGravity)) rider->RemoveFromGame();
    game().extraFallingChips.OnFallingElementPickup(*this);
    Effects::CollectGoal({.goal = game().goals.GetActiveGoal(GoalKind()), .chip = this, .chipSlot = &from});
    game().Play(SFXType::GingerbreadManRescue);
}

void Chip::RemoveFromGameWithPickupGoal(const SlotDestroyParams& params) {
    // A piece that has not been in a slot has no goal to fly to from there, so it just goes.
    if (!lastConnectedSlot) return RemoveFromGame();
    const engine::Ref<Chip> life(this);
    game().AddCollectChip(*this);
    RemoveFromSlot();
    // Here the growing element's goal has first claim, and the chip's own kind is the fallback.
    GoalBase* goal =
        hasGrowingElement ? game().goals.GetActiveGoal({ChipType::GrowingElementPiece, itemColor}) : nullptr;
    if (!goal) goal = game().goals.GetActiveGoal(GoalKind());
    if (goal)
        Effects::CollectGoal({.goal = goal, .chip = this, .destroyParams = &params});
    else
        RemoveFromGame();
}

// --- motion ---

void Chip::OnUpdate(float deltaTime) {
    if (!slot) return;
    Show(deltaTime);
    // Travel answers false when the slot holds the piece back; nothing has to be announced then
    // and no exit is tried. It may also have sent the piece on, so slot is read again below.
    if (motion_.isActive() && !motion_.Travel(*this, deltaTime)) return;
    slot->OnSlotComponentMadeATransformChange(*this);
    if (isFallingPickupElement() && slot->isExitForFallingChip && !slot->isSlotGravitySuspended())
        DoDestroyFallingPickupElement();
}

// Changes the look of the piece and nothing that the rules read. It is skipped when the HUD is
// off, so no game state may be made to depend on it.
void Chip::Show(float deltaTime) {
    if (!game().isHudEnabled()) return;
    const auto& general = game().settings().generalSettings;
    // Asks about the other components, so that the chip's own flags do not make it look trapped.
    const bool isTrapped = slot->isSlotGravitySuspendedByComponentOtherThan(this) || slot->Is(Flag::isBlockingChip);
    transform.SetPartOfGoalActive(isPartOfActiveGoal());
    transform.slotOffsetPosition = slot->offsetPosition;
    // The factors multiply: a trapped powerup gets the slot's scale, bombScaleMult and
    // trapScaleMult together.
    transform.slotLocalScale = slot->offsetScale *
                               (isPowerup()         ? general.bombScaleMult
                                : isPickupElement() ? general.pickupScaleMult
                                                    : general.chipScaleMult) *
                               (isTrapped ? general.trapScaleMult : 1);
    wobble_.Update(deltaTime, transform);
    // The jump gets the board's clock and column count rather than a timer of its own, which keeps
    // chips with the same settings in step.
    if (Jump* jump = JumpOf(chipType))
        jumpBehaviour_.Update(**jump, {game().board->currentTime, game().board->size.x}, deltaTime, transform);
}

}  // namespace QzMatch3
