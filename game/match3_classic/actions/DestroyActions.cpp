/*
 * Plays the ways in which pieces leave the board. The single-piece actions share one course: the
 * constructor locks the slot if asked and sets up light, particles or layer, then
 * DestroyPieceAction::Play calls the subclass's Pose with the part of the time gone, frees the
 * slot when the hold is over and removes the piece at the end. Beside them are the blinking of a
 * matched island, a powerup that blinks and then goes off, and the push an explosion gives to the
 * slots around it.
 */
#include "game/match3_classic/actions/DestroyActions.h"

#include "game/match3_classic/views/pieces/ChipBehaviour.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<DestroyChipAction::Settings> plain{&Match3Settings::destroyActionSettings};
SettingsPart<DestroyChipAction::Settings> byRocket{&Match3Settings::destroyActionSettingsRocket};
SettingsPart<DestroyChipActionExplosion::Settings> thrown{&Match3Settings::destroyChipActionExplosionSettings};
SettingsPart<DestroyChipActionGrow::Settings> grow{&Match3Settings::destroyActionGrowSettings};
SettingsPart<DestroyFromGravityAction::Settings> fall{&Match3Settings::destroyFromGravityAction};
SettingsPart<DestroyBoxAction::Settings> box{&Match3Settings::destroyBoxActionSettings};
SettingsPart<DestroyMatchingIslandBlinkAction::Settings> blink{&Match3Settings::destroyIslandBlinkSettings};
SettingsPart<DestroyMatchingIslandBlinkAction::Settings> after{&Match3Settings::destroyAfterSettings};

bool IsFromRocket(const SlotDestroyParams& params) { return params.isHitByBomb && IsRocket(params.bombType); }
}  // namespace

// --- single pieces ---

DestroyPieceAction::DestroyPieceAction(SlotComponent& piece, Slot& slot, const Timing& timing)
    : BoardTimeAction(slot.game),
      piece(&piece),
      slot(slot),
      duration_(timing.duration),
      hold_(timing.holdGravityDuration) {
    if (timing.holdGravityOnChip) lockContainer.NewLock(isSlotGravitySuspended).LockSlot(&slot);
}

BoardAction::Routine DestroyPieceAction::Play() {
    const auto pose = [&](float part) {
        // part * duration_ is the time gone: with a duration of 0.5 and a hold of 0.2 the slot is
        // free from part 0.4 on. Unlocking is repeated on each later step.
        if (part * duration_ >= hold_) lockContainer.UnlockAll();
        Pose(part);
    };
    if (duration_ > 0) co_await Over(duration_, pose);
    // Needed for a piece with no duration, and for a hold longer than the show, which ends here.
    lockContainer.UnlockAll();
    if (piece) piece->RemoveFromGame();
}

void DestroyPieceAction::ScaleAndFadeTo(const ScaleAndFade& look, float part) const {
    const float eased = look.animationCurve.At(part);
    piece->transform.localScale = Vec2(glm::mix(look.fromScale, look.toScale, eased));
    // Alpha is clamped, size is not, so a curve that overshoots makes the piece bounce in size
    // without leaving the alpha range.
    piece->transform.SetAlpha(glm::mix(look.fromAlpha, look.toAlpha, glm::clamp(eased, 0.f, 1.f)));
}

const DestroyChipAction::Settings& DestroyChipAction::settings(bool isFromRocket) {
    // The switch sits in the plain set; while it is off, a rocket's hit uses the plain timing and
    // look too.
    return isFromRocket && plain->useRocketDestroySettings ? *byRocket : *plain;
}

DestroyChipAction::DestroyChipAction(Chip& chip, Slot& slot, const SlotDestroyParams& params)
    : DestroyPieceAction(chip, slot, settings(IsFromRocket(params))), isFromRocket(IsFromRocket(params)) {
    const Settings& look = settings(isFromRocket);
    slot.light.AddLight(look.lightIntensity);
    // The particles follow the hit itself, so a rocket gets its own even when its settings are
    // switched off.
    const auto particles = slot.game.show.CreateParticles(
        isFromRocket ? PositionType::OnDestroyChipRocket : PositionType::OnDestroyChip, chip);
    chip.transform.SetBrightness(look.brightness);
    if (const auto view = chip.GetComponentBehaviour<ChipBehaviour>(); view && look.useChipAnimation)
        view->StartChipDestroyAnimation(particles);
}

DestroyChipActionExplosion::DestroyChipActionExplosion(Chip& chip, Slot& slot, const SlotDestroyParams& params)
    : DestroyPieceAction(chip, slot, *thrown), startPosition(chip.transform.localPosition) {
    slot.light.AddLight(thrown->lightIntensity);
    chip.transform.SetSortingLayer(thrown->sorting);
    const Vec2 centre = slot.game.LocalPositionOfCenter(params.explosionCentre);
    endPosition = startPosition + DirectionOf(startPosition - centre) * thrown->distance;
    if (!thrown->useParticles) return;
    if (params.bombType == ChipType::DiscoBall)
        slot.game.show.CreateParticles(PositionType::OnDestroyChipDiscoBomb, slot.localPositionOfCenter());
    else
        slot.game.show.CreateParticles(PositionType::OnDestroyChipExplosion, chip);
}

void DestroyChipActionExplosion::Pose(float part) {
    // Without a scale curve the size follows the way: a quarter of the way out, the piece has lost
    // a quarter of fromScale.
    const float way = thrown->animationCurve.At(part),
                shrunk = thrown->useScaleCurve ? thrown->scaleCurve.At(part) : way;
    piece->transform.localScale = Vec2(thrown->fromScale * (1 - shrunk));
    piece->transform.localPosition = glm::mix(startPosition, endPosition, way);
}

DestroyChipActionGrow::DestroyChipActionGrow(Chip& chip, Slot& slot) : DestroyPieceAction(chip, slot, *grow) {
    slot.light.AddLight(grow->lightIntensity);
    chip.transform.SetSortingLayer(grow->sortingLayer);
}
void DestroyChipActionGrow::Pose(float part) { ScaleAndFadeTo(*grow, part); }

DestroyFromGravityAction::DestroyFromGravityAction(Chip& chip, Slot& slot) : DestroyPieceAction(chip, slot, *fall) {
    slot.light.AddLight(fall->lightIntensity);
    if (fall->activateParticles) slot.game.show.CreateParticles(PositionType::OnDestroyChip, chip);
}
void DestroyFromGravityAction::Pose(float part) { ScaleAndFadeTo(*fall, part); }

DestroyBoxAction::DestroyBoxAction(SlotComponent& component, Slot& slot) : DestroyPieceAction(component, slot, *box) {
    slot.game.show.CreateParticles(PositionType::BoxDestroy, slot.localPositionOfCenter(), ChipType::Box);
}
void DestroyBoxAction::Pose(float part) { ScaleAndFadeTo(*box, part); }

// --- islands ---

const DestroyMatchingIslandBlinkAction::Settings& DestroyMatchingIslandBlinkAction::settings() { return *blink; }

void DestroyMatchingIslandBlinkAction::Settings::Blink(Chip* chip, std::optional<float> part) const {
    // An empty part means the blink is over and brings brightness back to 1. With brightness 2 and
    // the curve at 0.5 a chip gets 1.5.
    if (chip && useBlink)
        chip->transform.SetBrightness(part ? glm::mix(1.f, brightness, brightnessCurve.At(*part)) : 1);
}

BoardAction::Routine DestroyMatchingIslandBlinkAction::Show() {
    const auto shine = [&](std::optional<float> part) {
        for (const Slot* slot : initArguments.allSlots) blink->Blink(slot->chip(), part);
    };
    if (blink->dulationToHold > 0) co_await Over(blink->dulationToHold, shine);
    shine({});
}

// --- a powerup that waits ---

DestroyAfterAction::DestroyAfterAction(Chip& powerup, const SlotDestroyParams& params, float delay)
    : BoardTimeAction(powerup.lastConnectedSlot->game), chip(&powerup), destroyParams(params), delay(delay) {
    Lock& globalLock = lockContainer.NewLock();
    globalLock.SuspendAll();
    globalLock.LockSlot(powerup.lastConnectedSlot);
}

BoardAction::Routine DestroyAfterAction::Play() {
    const float chance = game.RandomRange(0.f, 1.f);  // the board's own: time decides what falls where
    const float drawn = glm::mix(after->dulationToHold, after->durationToHoldMax, chance);
    // A given delay wins over the drawn time, yet the draw is made either way, so the board's
    // random sequence does not depend on it. Between 0.2 and 0.6, a chance of 0.25 gives 0.3.
    const float duration = delay > 0 ? delay : drawn;
    if (duration > 0) co_await Over(duration, [&](float part) { after->Blink(chip.Get(), part); });
    // The lock suspends everything on the slot, so it must go before the powerup is set off there.
    lockContainer.UnlockAll();
    if (!chip) co_return;
    after->Blink(chip.Get(), {});
    chip->DestroyBomb(destroyParams);
}

void AffectOuterCircleWithExplosion(Match3Game& game, IntVector2 centre, int distance, float offset) {
    for (Slot* slot : game.GetArea(centre, distance)) {
        const IntVector2 way = slot->position - centre;
        // Keeps the square ring alone: at distance 2, (2, 1) stays and (1, 1) is skipped.
        if (std::max(std::abs(way.x), std::abs(way.y)) != distance) continue;
        // The integrator gets the same place, so that it goes on from the push and not from where
        // it was before.
        slot->offsetPosition = slot->positionIntegrator.currentPosition = DirectionOf(way.ToVector2()) * offset;
    }
}

}  // namespace QzMatch3
