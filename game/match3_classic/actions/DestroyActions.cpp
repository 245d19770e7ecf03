#include "game/match3_classic/actions/DestroyActions.h"

#include "engine/core/Random.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<DestroySettings> plain{&Match3Settings::destroyActionSettings}, byRocket{&Match3Settings::destroyActionSettingsRocket},
    grow{&Match3Settings::destroyActionGrowSettings}, fall{&Match3Settings::destroyFromGravityAction}, box{&Match3Settings::destroyBoxActionSettings};
SettingsPart<DestroyChipActionExplosion::Settings> thrown{&Match3Settings::destroyChipActionExplosionSettings};
SettingsPart<BlinkSettings> after{&Match3Settings::destroyAfterSettings}, island{&Match3Settings::destroyIslandBlinkSettings};

bool IsFromRocket(const SlotDestroyParams& params) { return params.isHitByBomb && IsRocket(params.bombType); }
Vec2 Away(Vec2 from) { return glm::length(from) > 1e-5f ? glm::normalize(from) : Vec2(0); }
}  // namespace

DestroyPieceAction::DestroyPieceAction(engine::Ref<SlotComponent> piece, Slot& slot, const DestroySettings& settings)
    : piece(std::move(piece)), slot(slot), settings(settings) {
    if (settings.holdGravityOnChip) lockContainer.NewLock(isSlotGravitySuspended).LockSlot(&slot);
    slot.light.AddLight(settings.lightIntensity);
    this->piece->transform.brightness = settings.brightness;
}

BoardAction::Routine DestroyPieceAction::Play() {
    const float hold = std::min(settings.holdGravityDuration, settings.duration);
    bool isHeld = settings.holdGravityOnChip;
    co_await Over(settings.duration, [&](float part) {
        if (isHeld && part * settings.duration >= hold) {
            isHeld = false;
            lockContainer.UnlockAll();
        }
        Pose(settings.animationCurve.At(part));
    });
    lockContainer.UnlockAll();
    if (piece) piece->RemoveFromGame();
}

void DestroyPieceAction::Pose(float part) {
    piece->transform.localScale = Vec2(glm::mix(settings.fromScale, settings.toScale, part));
    piece->transform.alpha = glm::mix(settings.fromAlpha, settings.toAlpha, glm::clamp(part, 0.f, 1.f));
}

DestroyChipAction::DestroyChipAction(Chip& chip, Slot& slot, const SlotDestroyParams& params)
    : DestroyPieceAction(&chip, slot, IsFromRocket(params) ? *byRocket : *plain) {
    slot.game.show.CreateParticles(
        IsFromRocket(params) ? PositionType::OnDestroyChipRocket : PositionType::OnDestroyChip, chip);
}

DestroyChipActionExplosion::DestroyChipActionExplosion(Chip& chip, Slot& slot, const SlotDestroyParams& params)
    : DestroyPieceAction(&chip, slot, *thrown) {
    start = chip.transform.localPosition;
    end = start + Away(start - slot.game.LocalPositionOfCenter(params.explosionCentre)) * thrown->distance;
    slot.game.show.CreateParticles(PositionType::OnDestroyChipExplosion, chip);
}

void DestroyChipActionExplosion::Pose(float part) {
    DestroyPieceAction::Pose(part);
    piece->transform.localPosition = glm::mix(start, end, part);
}

DestroyChipActionGrow::DestroyChipActionGrow(Chip& chip, Slot& slot) : DestroyPieceAction(&chip, slot, *grow) {}
DestroyFromGravityAction::DestroyFromGravityAction(Chip& chip, Slot& slot) : DestroyPieceAction(&chip, slot, *fall) {
    slot.game.show.CreateParticles(PositionType::OnDestroyChip, chip);
}
DestroyBoxAction::DestroyBoxAction(SlotComponent& component, Slot& slot) : DestroyPieceAction(&component, slot, *box) {
    slot.game.show.CreateParticles(PositionType::BoxDestroy, slot.localPositionOfCenter(), ChipType::Box);
}

// --- waiting ---

DestroyAfterAction::DestroyAfterAction(Chip& powerup, const SlotDestroyParams& params, float delay)
    : chip(&powerup), params(params), delay(delay) {
    Lock& lock = lockContainer.NewLock();
    lock.SuspendAll();
    lock.LockSlot(powerup.lastConnectedSlot);
}

BoardAction::Routine DestroyAfterAction::Play() {
    const BlinkSettings& settings = *after;
    const float hold =
        delay > 0 ? delay : engine::Random::Effects().Range(settings.dulationToHold, settings.durationToHoldMax);
    co_await Over(hold, [&](float part) {
        if (chip && settings.useBlink)
            chip->transform.brightness = glm::mix(1.f, settings.brightness, settings.brightnessCurve.At(part));
    });
    lockContainer.UnlockAll();
    if (!chip) co_return;
    chip->transform.brightness = 1;
    chip->DestroyBomb(params);
}

DestroyMatchingIslandAction::DestroyMatchingIslandAction(Match3Game& game, IslandDestroyArguments arguments)
    : game(game), arguments(std::move(arguments)) {
    Lock& lock = lockContainer.NewLock();
    lock.SuspendAll();
    lock.LockSlots(this->arguments.allSlots);
}

BoardAction::Routine DestroyMatchingIslandAction::Play() {
    const BlinkSettings& settings = *island;
    const auto shine = [&](float brightness) {
        for (const Slot* slot : arguments.allSlots)
            if (Chip* chip = slot->chip()) chip->transform.brightness = brightness;
    };
    co_await Over(settings.dulationToHold, [&](float part) {
        if (settings.useBlink) shine(glm::mix(1.f, settings.brightness, settings.brightnessCurve.At(part)));
    });
    shine(1);
    lockContainer.UnlockAll();
    game.FinishDestroySlots(arguments);
}

void AffectOuterCircleWithExplosion(Match3Game& game, IntVector2 centre, int distance, float offset) {
    for (Slot* slot : game.GetArea(centre, distance)) {
        const IntVector2 way = slot->position - centre;
        if (std::max(std::abs(way.x), std::abs(way.y)) != distance) continue;
        slot->offsetPosition = slot->positionIntegrator.currentPosition = Away(way.ToVector2()) * offset;
    }
}

}  // namespace QzMatch3
