#include "game/match3_classic/actions/DiscoBallActions.h"

#include "engine/core/Random.h"
#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<DiscoBallDestroyAction::Settings> disco{"discoBallDestroyActionSettings"};
constexpr float kInstantTime = 1;  // of a ball that something else has hit
}  // namespace

DiscoBallDestroyAction::DiscoBallDestroyAction(Match3Game& game, DiscoBallParams given)
    : game(game), params(std::move(given)) {
    affectedSlots = game.SlotsInDiscoBallDestroy(params.itemColor, params.replaceWithBombs);
    game.AddLockToAllSlots(lockContainer.NewLock(isChipGeneratorSuspended));
    Lock& lock =
        lockContainer.NewLock(isSlotGravitySuspended | isSlotMatchingSuspended | isAvailableForDiscoBombSuspended);
    lock.LockSlot(params.originSlot);
    lock.LockSlots(affectedSlots);
    if (params.originBomb) params.originBomb->RemoveFromSlot();
    if (params.otherBomb) {
        lock.LockSlot(params.otherBomb->lastConnectedSlot);
        params.otherBomb->RemoveFromGame();
    }
    chipLock.isDestroySuspended = true;
    for (const Slot* slot : affectedSlots) slot->chip()->AddLock(chipLock);
}

BoardAction::Routine DiscoBallDestroyAction::Play() {
    const Settings& settings = *disco;
    const float count = float(affectedSlots.size()),
                each = params.isInstant || params.isInstantAction ? 0 : settings.delayBetweenAffectedSlots;
    const float shaking = settings.initialShakeTime + (count > 0 ? each * count + settings.shakeTimeForSlot : 0);
    const float duration = params.isInstant         ? 0
                           : params.isInstantAction ? kInstantTime
                                                    : std::max(settings.minTotalDuration, shaking);
    bool isHavingCarpet = params.isHavingCarpet;

    std::vector<Routine> shakes;
    if (params.originBomb) shakes.push_back(Shake(params.originBomb, {0, 1}, duration));
    for (size_t i = 0; i < affectedSlots.size(); ++i) {
        isHavingCarpet |= affectedSlots[i]->canCarpetSpreadFromHere();
        shakes.push_back(ShakeSlot(*affectedSlots[i], each * float(i), duration - each * float(i)));
    }
    for (bool isShaking = true; isShaking;) {
        isShaking = false;
        for (Routine& shake : shakes) isShaking |= shake.Step();
        if (isShaking) co_await NextStep();
    }
    chipLock.UnlockAll();
    for (const auto& bolt : bolts) bolt->RemoveFromGame();
    DestroyAll(isHavingCarpet);
}

void DiscoBallDestroyAction::DestroyAll(bool isHavingCarpet) {
    if (disco->useCameraShake && !params.replaceWithBombs) game.show.shakes(disco->cameraShake);
    lockContainer.UnlockAll();
    Slots slots = affectedSlots;
    slots.push_back(params.originSlot);
    SlotDestroyParams hit{.isHitByBomb = true,
                          .bombType = ChipType::DiscoBall,
                          .isHavingCarpet = isHavingCarpet,
                          .isBombAllowingNeighbourDestroy = true};
    for (Slot* slot : slots) {
        slot->OnDestroySlot(hit);
        AffectOuterCircleWithExplosion(game, slot->position, 1, disco->shockWaveOffset);
        if (!params.replaceWithBombs)
            for (Slot* beside : slot->neigbourSlots()) beside->OnDestroyNeighbourSlot(*slot, hit);
    }
    Vibration::Vibrate(VibrationType::Medium);
    game.Play(SFXType::DiscoBallExplode);
    if (!params.originBomb) return;
    if (params.isInstantAction) Effects::PointsForChip(*params.originBomb, hit);
    game.board->actionManager.Add<DestroyChipActionGrow>(*params.originBomb, *params.originSlot);
}

BoardAction::Routine DiscoBallDestroyAction::ShakeSlot(Slot& slot, float delay, float duration) {
    co_await Wait(delay);
    if (!slot.chip()) co_return;
    bolts.push_back(game.show.Bolt(params.originSlot->localPositionOfCenter(), slot.localPositionOfCenter()));
    if (params.replaceWithBombs) Replace(slot);
    slot.light.AddLightWithDuration(disco->touchSlotLightIntensity, duration);
    const Vec2 way = slot.localPositionOfCenter() - params.originSlot->localPositionOfCenter();
    co_await Shake(slot.chip(), glm::length(way) > 1e-5f ? glm::normalize(way) : Vec2(0, 1), duration);
}

/// Rockets point either way, by chance.
void DiscoBallDestroyAction::Replace(Slot& slot) {
    slot.chip()->RemoveFromGameWithPickupGoal({.isHitByBomb = true, .bombType = ChipType::DiscoBall});
    const ChipType kind = !IsRocket(params.bombType)      ? params.bombType
                          : game.RandomRange(0, 100) < 50 ? ChipType::VerticalRocket
                                                          : ChipType::HorizontalRocket;
    game.CreatePowerupInSlot(slot, kind)->AddLock(chipLock);
}

BoardAction::Routine DiscoBallDestroyAction::Shake(engine::Ref<Chip> chip, Vec2 direction, float duration) {
    const float amplitude = engine::Random::Effects().Range(disco->amplitudeRange.min, disco->amplitudeRange.max);
    float time = 0;
    co_await Over(duration, [&](float) {
        time += deltaTime;
        if (chip)
            chip->transform.localOffsetPosition =
                direction * std::sin(disco->angleSpeed * glm::degrees(time)) * amplitude;
    });
    if (chip) chip->transform.localOffsetPosition = {0, 0};
}

}  // namespace QzMatch3
