#include "game/match3_classic/model/Blockers.h"

#include "game/match3_classic/actions/DestroyActions.h"
#include "game/match3_classic/actions/Effects.h"
#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

using enum Flag;

namespace {
SettingsPart<BasketBlocker::Settings> basket{&Match3Settings::basketBlockerSettings};
}

// --- what they share ---

void Obstacle::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }

void Blocker::CountForGoal(SlotDestroyParams& params) {
    GoalBase* goal = game().goals.GetActiveGoal({kind});
    if (!goal) return;
    ++params.goalsCollected;
    game().OnPickupGoal({goal, &params});
}
void Blocker::Feel(SFXType sound, int variation) {
    if (game().isHudEnabled()) Vibration::Vibrate(VibrationType::Medium);
    game().Play(sound, variation);
}
void Blocker::Burst() {
    if (slot)
        game().show.CreateParticles(PositionType::BoxDestroy, slot->localPositionOfCenter(), look().kind,
                                    ItemColor::Unknown, level);
}
bool Blocker::HoldsPickup() const { return slot && slot->chip() && slot->chip()->isPickupElement(); }

// --- one by one ---

void BasketBlocker::Follow(const SlotComponent& component) {
    transform.localPosition = component.transform.localPosition;
    transform.slotOffsetPosition = component.transform.slotOffsetPosition;
}
void BasketBlocker::OnSlotComponentMadeAStartMove(const SlotStartMoveParams& params) {
    params.fromSlot->backLight.AddLightWithDuration(LightSlotComponent::maxIntensity(), basket->lightDuration);
}
void BasketBlocker::OnUpdate(float deltaTime) {
    Blocker::OnUpdate(deltaTime);
    if (!slot) return;
    if (slot->chip())
        Follow(*slot->chip());
    else if (const MovingElement* carrier = slot->GetSlotComponent<MovingElement>())
        Follow(*carrier);
}
SlotDestroyResolution BasketBlocker::DestroyLayer(SlotDestroyParams& params) {
    Feel(SFXType::ChocolateBreak, level--);
    Burst();
    if (level > 0) return absorbed;
    const bool isPassedOn = HoldsPickup();
    RemoveFromGame();
    return isPassedOn ? passedOn : absorbed;
}

void IceBlocker::OnUpdate(float deltaTime) {
    Blocker::OnUpdate(deltaTime);
    if (!slot || !slot->chip()) return;
    transform.localPosition = slot->chip()->transform.localPosition;
    transform.slotOffsetPosition = slot->chip()->transform.slotOffsetPosition;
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
    goals.GetChipTypeCounter({kind}).countAtStart += blockerLevel();
}
SlotDestroyResolution RockBlocker::OnDestroySlotComponent(SlotDestroyParams& params) {
    if (level < 1 || params.isHitByBomb) return Blocker::OnDestroySlotComponent(params);
    if (cancelsSnow) game().board->bubblesBoardComponent->CancelSpread();
    return {.isDestroyed = true};
}
SlotDestroyResolution RockBlocker::DestroyLayer(SlotDestroyParams& params) {
    CountForGoal(params);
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
    if (slot) {
        game().show.CreateParticles(PositionType::BubblesDestroy, slot->localPositionOfCenter());
        slot->Wobble(ChipWobbleSettings());
    }
    RemoveFromGame();
    return absorbed;
}

using Lockable = NetMatchOrDestroyNextToLock;
const Lockable::InitProperties Lockable::Net{
    .chipType = ChipType::Box, .sortingOrder = 50, .canFallthroughPickup = true};
const Lockable::InitProperties Lockable::Box{.chipType = ChipType::Box,
                                             .sortingOrder = 100,
                                             .isSlotMatchingSuspended = true,
                                             .isBlockingBurriedElement = true,
                                             .isAvailableForDiscoBombSuspended = true,
                                             .wobbles = true,
                                             .soundType = SFXType::BreakBox};
const Lockable::InitProperties Lockable::Chain{.chipType = ChipType::Chain,
                                               .sortingOrder = 50,
                                               .isDestroyByMatchingNeighborSuspended = true,
                                               .wobbles = true,
                                               .soundType = SFXType::BreakChain};

Flags Lockable::flags() const {
    return If(properties_.isSlotMatchingSuspended, isSlotMatchingSuspended) |
           If(properties_.isBlockingBurriedElement, isBlockingBurriedElement) |
           If(!properties_.isDestroyByMatchingNeighborSuspended, isDestroyedByMatchingNextTo) | isSlotSwapSuspended |
           isSlotGravitySuspended | isPlaceBubbleSuspended | isMoveIntoSlotSuspended | isBlockingCarpetSpread |
           isBlockingChip | isAttachGrowingElementSuspended | isPowerupReplacementSuspended | isMovingWithConveyor |
           isPreventingGravity;
}
bool Lockable::IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const { return goal.chipType == kind; }
void Lockable::AddToGoalsAtStart(Match3Goals& goals) { goals.GetChipTypeCounter({kind}).countAtStart += level; }
SlotDestroyResolution Lockable::DestroyLayer(SlotDestroyParams& params) {
    Effects::PointsForBlocker(*lastConnectedSlot, params);
    CountForGoal(params);
    if (properties_.soundType != SFXType::None) game().Play(properties_.soundType, level);
    --level;
    if (properties_.wobbles) lastConnectedSlot->Wobble(ChipWobbleSettings());
    if (level > 0 || kind != ChipType::Box) Burst();  // the last of a box bursts in its action
    if (level > 0) return absorbed;
    const SlotDestroyResolution result = properties_.canFallthroughPickup && HoldsPickup() ? passedOn : absorbed;
    const engine::Ref<SlotComponent> life(this);
    RemoveFromSlot();
    if (kind == ChipType::Box)
        game().board->actionManager.Add<DestroyBoxAction>(*this, *lastConnectedSlot);
    else
        RemoveFromGame();
    return result;
}

bool SlotColorSlate::IsCompatibleWithPickupGoal(const ChipTypeDef& goal) const {
    return level > 0 && goal.chipType == kind;
}
void SlotColorSlate::AddToGoalsAtStart(Match3Goals& goals) { ++goals.GetChipTypeCounter({kind}).countAtStart; }
SlotDestroyResolution SlotColorSlate::DestroyLayer(SlotDestroyParams& params) {
    --level;
    Slot& on = *lastConnectedSlot;
    if (!game().board->burriedElements.ContainsPosition(on.position)) level = 0;
    Feel(SFXType::BreakColorSlate, level);
    if (level > 0) {
        Burst();
        return taken;
    }
    CountForGoal(params);
    RemoveFromGame();
    game().board->burriedElements.OnSlateDestroyed(on, params);
    return taken;
}

void MovingElement::OnAddedToSlot(Slot& slot) { transform.localPosition = slot.localPositionOfCenter(); }
void MovingElement::OnUpdate(float deltaTime) {
    if (!slot) return;
    transform.slotOffsetPosition = slot->offsetPosition;
    transform.slotLocalScale = slot->offsetScale;
    if (motion_.isActive()) {
        if (!motion_.Travel(*this, deltaTime)) return;
        slot->OnSlotComponentMadeATransformChange(*this);
    }
    if (!slot->isMovingElementRequired()) RemoveFromGame();
}

}  // namespace QzMatch3
