/*
 * Plays a disco ball's blast in its two forms, swapped and hit. DiscoParams names the ball and the
 * slots it takes; the shared constructor locks these slots, stops the generators and lifts the
 * ball off its slot. Play then shows the chips shaking or the bolts, calls DestroyAll and after it
 * RemoveBall, so the ball outlasts the hit on the chips.
 */
#include "game/match3_classic/actions/DiscoBallActions.h"

#include "game/match3_classic/actions/CollectActions.h"
#include "game/match3_classic/game/SlotPieces.h"
#include "game/match3_classic/input/AffectorSettings.h"
#include "game/match3_classic/input/DiscoChipAffectors.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<DiscoBallDestroyAction::Settings> disco{&Match3Settings::discoBallDestroyActionSettings};
constexpr float kBoltsTime = 1;  // of a ball that was hit
constexpr float kLightFadeTime = 0.5f;

Flags Everything() {
    Lock all;
    all.SuspendAll();
    return all.flags;
}
}  // namespace

void DiscoParams::InitWithItemColor(Slot& origin, ItemColor color, bool replace) {
    originSlot = &origin;
    itemColor = color;
    replaceWithBombs = replace;
    affectedSlotsList = origin.game.SlotsInDiscoBallDestroy(color, replace);
}

// game is declared before discoParams, so it is read from params before they are moved away.
DiscoBlastAction::DiscoBlastAction(DiscoParams params, Flags held)
    : game(params.originSlot->game), discoParams(std::move(params)) {
    Lock& stopGeneratorsLock = lockContainer.NewLock(isChipGeneratorSuspended);
    game.AddLockToAllSlots(stopGeneratorsLock);
    Lock& slotLock = lockContainer.NewLock(held);
    slotLock.LockSlot(discoParams.originSlot);
    slotLock.LockSlots(affectedSlotsList);
    if (discoParams.originBomb) discoParams.originBomb->RemoveFromSlot();
    // The other powerup leaves the game at once, while the ball has only left its slot, because
    // RemoveBall still animates it.
    if (discoParams.otherBomb) {
        slotLock.LockSlot(discoParams.otherBomb->lastConnectedSlot);
        discoParams.otherBomb->RemoveFromGame();
    }
}

// The ball's own slot is added to a copy of the list and is hit last. Neighbours are told only
// when the chips were not turned into powerups.
SlotDestroyParams DiscoBlastAction::DestroyAll(bool isHavingCarpet) {
    Slots slots = affectedSlotsList;
    slots.push_back(discoParams.originSlot);
    SlotDestroyParams hit{.isHitByBomb = true,
                          .bombType = ChipType::DiscoBall,
                          .isHavingCarpet = isHavingCarpet,
                          .isBombAllowingNeighbourDestroy = true};
    for (Slot* slot : slots) {
        slot->OnDestroySlot(hit);
        AffectOuterCircleWithExplosion(game, slot->position, 1, disco->shockWaveOffset);
        if (!discoParams.replaceWithBombs)
            for (Slot* beside : slot->neigbourSlots()) beside->OnDestroyNeighbourSlot(*slot, hit);
    }
    return hit;
}

void DiscoBlastAction::RemoveBall() {
    if (discoParams.originBomb)
        game.board->actionManager.Add<DestroyChipActionGrow>(*discoParams.originBomb, *discoParams.originSlot);
}

// --- swapped ---

DiscoBallDestroyAction::DiscoBallDestroyAction(DiscoParams params)
    : DiscoBlastAction(std::move(params),
                       isSlotGravitySuspended | isSlotMatchingSuspended | isAvailableForDiscoBombSuspended) {
    // Every affected slot must hold a chip here. The lock sits on the chips themselves and keeps
    // them from being destroyed before the ball goes off.
    slotComponentLock.isDestroySuspended = true;
    for (const Slot* slot : affectedSlotsList) slot->chip()->AddLock(slotComponentLock);
}

/// A preview has shown the greater part of it.
float DiscoBallDestroyAction::Duration() const {
    // Ten slots at 0.2 apart, with 0.5 of initial shake and 0.5 for a slot, give 0.5 + 2 + 0.5 =
    // 3, which beats a minimum of 2. After a preview with bolts that took 1, 3 / 2 - 1 = 0.5 is
    // left; without bolts nothing is.
    const float count = float(affectedSlotsList.size());
    const float ofSlots = count > 0 ? disco->delayBetweenAffectedSlots * count + disco->shakeTimeForSlot : 0;
    const float total = std::max(disco->minTotalDuration, disco->initialShakeTime + ofSlots);
    if (!discoParams.isInstant) return total;
    return discoParams.hasBolts() ? std::max(total / 2 - discoParams.affectorDuration, 0.f) : 0;
}

BoardAction::Routine DiscoBallDestroyAction::Play() {
    const float duration = Duration(), each = discoParams.isInstant ? 0 : disco->delayBetweenAffectedSlots;
    bool isHavingCarpet = discoParams.isHavingCarpet;
    std::vector<Routine> shakes;
    if (discoParams.originBomb) shakes.push_back(ShakeChip(discoParams.originBomb, {0, 1}, duration));
    for (size_t i = 0; i < affectedSlotsList.size(); ++i) {
        isHavingCarpet |= affectedSlotsList[i]->canCarpetSpreadFromHere();
        // A later slot waits longer but shakes for less, so all end together: at 0.2 apart and 3
        // in all, the sixth waits 1 and shakes for 2.
        shakes.push_back(ShakeSlot(*affectedSlotsList[i], each * float(i), duration - each * float(i)));
    }
    co_await engine::All(std::move(shakes));

    // The chips' lock suspends destroying, so it has to go before DestroyAll hits them.
    slotComponentLock.UnlockAll();
    if (disco->useCameraShake && !discoParams.replaceWithBombs) game.ShakeCamera(disco->cameraShake);
    DestroyAll(isHavingCarpet);
    game.Vibrate();
    game.Play(SFXType::DiscoBallExplode);
    RemoveBall();
    DiscoBallAffector::RemoveFromGame(discoParams.bolts);
}

BoardAction::Routine DiscoBallDestroyAction::ShakeSlot(Slot& slot, float delay, float duration) {
    co_await Wait(delay);
    if (!slot.chip()) co_return;
    if (discoParams.replaceWithBombs) Replace(slot);
    const float light = disco->touchSlotLightIntensity;
    slot.light.AddIntensityChange(IntensityChange().IntensityRange(light, light).Duration(duration));
    slot.light.AddIntensityChange(
        IntensityChange().IntensityRange(light, 0).Duration(kLightFadeTime).Delay(delay).EaseCurve(0.33f, 1, 0.68f, 1));
    const Vec2 away = DirectionOf(slot.localPositionOfCenter() - discoParams.originSlot->localPositionOfCenter());
    co_await ShakeChip(slot.chip(), away == Vec2(0) ? Vec2(0, 1) : away, duration);
}

/// The chip counts for its goal, as it does after a preview. Rockets point either way, by chance.
void DiscoBallDestroyAction::Replace(Slot& slot) {
    slot.chip()->RemoveFromGameWithPickupGoal({.isHitByBomb = true, .bombType = ChipType::DiscoBall});
    const ChipType kind = !IsRocket(discoParams.bombType) ? discoParams.bombType
                          : game.RandomRange(0, 100) < 50 ? ChipType::VerticalRocket
                                                          : ChipType::HorizontalRocket;
    // The old chip's lock does not cover its successor, so the new powerup is locked too until the
    // ball goes off.
    SlotPieces::CreatePowerupInSlot(slot, kind)->AddLock(slotComponentLock);
}

BoardAction::Routine DiscoBallDestroyAction::ShakeChip(engine::Ref<Chip> chip, Vec2 direction, float duration) {
    const Vec2 widest = direction * disco->amplitudeRange.Lerp(AnimRandom::Range(0.f, 1.f));
    // part * duration is the time gone by, so the speed of the swing does not depend on how long
    // the shake lasts. The sine may stop anywhere, hence the reset to zero afterwards.
    co_await Over(duration, [&](float part) {
        chip->transform.localOffsetPosition = widest * std::sin(disco->angleSpeed * glm::degrees(part * duration));
    });
    chip->transform.localOffsetPosition = {0, 0};
}

// --- hit ---

DiscoBallDestroyInstantAction::DiscoBallDestroyInstantAction(DiscoParams params)
    : DiscoBlastAction(std::move(params), Everything()) {}

BoardAction::Routine DiscoBallDestroyInstantAction::Play() {
    DiscoChipAffector affector;
    affector.Init(*discoParams.originSlot, game, affectedSlotsList, discoParams.itemColor);
    // The affector moves after the wait and so uses the new step's time. With steps of 0.25 the
    // loop runs four times.
    for (float time = 0; time < kBoltsTime; affector.Update(deltaTime)) {
        time += deltaTime;
        co_await NextStep();
    }
    affector.Clear();
    // This form suspends everything on its slots, so they must open before DestroyAll.
    lockContainer.UnlockAll();
    SlotDestroyParams hit = DestroyAll(discoParams.isHavingCarpet);
    if (discoParams.originBomb) CollectPointsAction::OnChipDestroy(*discoParams.originBomb, hit);
    RemoveBall();
    co_await NextStep();
}

}  // namespace QzMatch3
