/*
 * Wears down the obstacles around, over and under the pieces. A hit that gets through ends in
 * DestroyLayer, which lowers `level` where there are layers, shows the loss and removes the
 * obstacle when it is used up. Basket, ice and slate are used up below level 1, a rock only below
 * 0, and snow at the first hit. The result tells the caller what became of the hit. Baskets and
 * ice also follow what they enclose in every update.
 */
#include "game/match3_classic/model/Blockers.h"

#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/model/MovingElement.h"

namespace QzMatch3 {

using enum Flag;

namespace {
SettingsPart<BasketBlocker::Settings> basket{&Match3Settings::basketBlockerSettings};
}

void BasketBlocker::OnSlotComponentMadeAStartMove(const SlotStartMoveParams& params) {
    params.fromSlot->backLight.AddLightWithDuration(LightSlotComponent::maxIntensity(), basket->lightDuration);
}
void BasketBlocker::OnUpdate(float deltaTime) {
    if (!slot) return;
    // A chip goes before a carrier; with neither, the basket stays where it is.
    if (slot->chip())
        Follow(*slot->chip());
    else if (const MovingElement* carrier = slot->GetSlotComponent<MovingElement>())
        Follow(*carrier);
}
SlotDestroyResolution BasketBlocker::DestroyLayer(SlotDestroyParams& params) {
    Feel(SFXType::ChocolateBreak, level--);
    if (level > 0) return absorbed;  // its view shows the layer going
    Burst();
    // Asked while the basket is still in the game, since the answer decides whether the hit goes
    // on to what is inside.
    const bool isPassedOn = HoldsPickup();
    RemoveFromGame();
    return isPassedOn ? passedOn : absorbed;
}

void IceBlocker::OnUpdate(float deltaTime) {
    WobblingBlocker::OnUpdate(deltaTime);
    if (slot && slot->chip()) Follow(*slot->chip());
}
SlotDestroyResolution IceBlocker::DestroyLayer(SlotDestroyParams& params) {
    --level;
    Feel(SFXType::BreakIce);
    Burst();
    if (slot) slot->Wobble(ChipWobbleSettings());
    if (level < 1) RemoveFromGame();
    return absorbed;
}

Flags RockBlocker::flags() const {
    return isSlotSwapSuspended | isSlotMatchingSuspended | isSlotGravitySuspended | isPlaceBubbleSuspended |
           isMoveIntoSlotSuspended | isBlockingBurriedElement | isBlockingCarpetSpread | isBlockingChip |
           isAttachGrowingElementSuspended | isPowerupReplacementSuspended | isMovingWithConveyor |
           isPreventingGravity | isPreventingOtherChipsToFallIntoSlot;
}
bool RockBlocker::IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const { return goal.chipType == kind; }
void RockBlocker::AddToGoalsAtStart(Match3Goals& goals) {
    // Each layer counts, as DestroyLayer reports every one: a rock of level 1 adds 2.
    goals.GetChipTypeCounter({kind}).countAtStart += blockerLevel();
}
SlotDestroyResolution RockBlocker::OnDestroySlotComponent(SlotDestroyParams& params) {
    // A plain hit on a rock with layers to spare takes none, but one of snow still stops the
    // bubbles for this move.
    if (level < 1 || params.isHitByBomb) return Blocker::OnDestroySlotComponent(params);
    if (cancelsSnow) game().board->bubblesBoardComponent->CancelSpread();
    return {.isDestroyed = true};
}
SlotDestroyResolution RockBlocker::DestroyLayer(SlotDestroyParams& params) {
    CountForGoal(params);
    // The sound gets the level from before the hit. From level 1 the first hit leaves 0 and the
    // rock stands; the second leaves -1 and removes it.
    game().Play(SFXType::RockBreak, level--);
    Burst();
    if (slot) slot->Wobble(ChipWobbleSettings());
    Effects::PointsForBlocker(*lastConnectedSlot, params);
    if (level >= 0) return absorbed;
    if (cancelsSnow) game().board->bubblesBoardComponent->CancelSpread();
    RemoveFromGame();
    return absorbed;
}

Flags SnowCover::flags() const {
    return isSlotSwapSuspended | isSlotMatchingSuspended | isSlotGravitySuspended | isPlaceBubbleSuspended |
           isMoveIntoSlotSuspended | isBlockingBurriedElement | isBlockingCarpetSpread | isBlockingChip |
           isAttachGrowingElementSuspended | isPowerupReplacementSuspended | isDestroyedByMatchingNextTo |
           isPreventingGravity;
}
SlotDestroyResolution SnowCover::DestroyLayer(SlotDestroyParams& params) {
    Feel(SFXType::SnowDestroy);
    // Particles and wobble need the slot, so they come before the removal.
    if (slot) {
        game().show.CreateParticles(PositionType::BubblesDestroy, slot->localPositionOfCenter());
        slot->Wobble(ChipWobbleSettings());
    }
    RemoveFromGame();
    return absorbed;
}

bool SlotColorSlate::IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const {
    return level > 0 && goal.chipType == kind;
}
void SlotColorSlate::AddToGoalsAtStart(Match3Goals& goals) { ++goals.GetChipTypeCounter({kind}).countAtStart; }
SlotDestroyResolution SlotColorSlate::DestroyLayer(SlotDestroyParams& params) {
    --level;
    Slot& on = *lastConnectedSlot;
    // Away from buried elements one hit clears the slate whatever its level: 3 drops to 2 and then
    // to 0.
    if (!game().board->burriedElements.ContainsPosition(on.position)) level = 0;
    Feel(SFXType::BreakColorSlate, level);
    if (level > 0) {
        Burst();
        return taken;
    }
    // Counted once, with the last layer, to match the single count that AddToGoalsAtStart gives a
    // slate.
    CountForGoal(params);
    RemoveFromGame();
    // Comes after the removal, so that the pieces below no longer find this slate when they test
    // whether they are covered.
    game().board->burriedElements.OnSlateDestroyed(on, params);
    return taken;
}

}  // namespace QzMatch3
