/*
 * Turns a group of chips into one powerup. AddChip must be called for each chip before Play
 * starts, as Play builds one flight per chip from the list; it then steps the flights and Appear
 * side by side until all are done. Two locks share the work: slotLock holds the slots the chips
 * left, for a set time, and powerupCreateLock holds the target slot until the powerup has settled.
 */
#include "game/match3_classic/actions/CreatePowerupAction.h"

#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/game/SlotPieces.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<CreatePowerupAction::Settings> create{&Match3Settings::createPowerupActionSettings};

SFXType SoundOf(ChipType powerup) {
    switch (powerup) {
        case ChipType::Bomb: return SFXType::CreateBomb;
        case ChipType::DiscoBall: return SFXType::CreateDiscoBall;
        case ChipType::SeekingMissle: return SFXType::CreateSeekingMissle;
        default: return SFXType::CreateRocket;
    }
}
}  // namespace

// The position must have a slot on the board, since the result of GetSlot is dereferenced at once.
// Two locks are made so that each can be released on its own time.
CreatePowerupAction::CreatePowerupAction(Match3Game& game, CreateParams params)
    : game(game),
      createParams(params),
      slot(*game.GetSlot(params.positionWherePowerupWillBeCreated)),
      slotLock(lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended)),
      powerupCreateLock(lockContainer.NewLock(isSlotGravitySuspended | isSlotMatchingSuspended | isSlotSwipeSuspended |
                                              isDestroySuspended | isAttachGrowingElementSuspended)) {
    powerupCreateLock.LockSlot(&slot);
    Announce(game, params.powerupToCreate);
}

void CreatePowerupAction::Announce(Match3Game& game, ChipType powerup) {
    game.Play(SoundOf(powerup));
    game.Vibrate();
}

void CreatePowerupAction::AddChip(engine::Ref<Chip> chip, engine::Ref<LightingBolt> bolt) {
    chip->RemoveFromSlot();
    // The chip has left its slot by now, so lastConnectedSlot tells where it came from.
    slotLock.LockSlot(chip->lastConnectedSlot);
    if (chip->lastConnectedSlot)
        chip->lastConnectedSlot->light.AddLightWithDuration(create->lightIntensity, create->lightDuration);
    if (create->useParticles) game.show.CreateParticles(PositionType::OnDestroyChip, *chip);
    chipsToMove.push_back({std::move(chip), std::move(bolt)});
}

BoardAction::Routine CreatePowerupAction::Play() {
    std::vector<Routine> parts;
    for (size_t i = 0; i < chipsToMove.size(); ++i) parts.push_back(FlyChip(chipsToMove[i], int(i)));
    parts.push_back(Appear());
    for (float held = 0;; co_await NextStep()) {
        bool isBusy = false;
        // The |= makes every part take its step; a short-circuiting || would stop at the first
        // busy one, and the parts would run one after another.
        for (Routine& part : parts) isBusy |= part.Step();
        if (!isBusy && held >= create->holdGravityDuration) break;
        held += game.board->currentDeltaTime;
        if (held > create->holdGravityDuration) slotLock.UnlockAll();
    }
}

/// A chip that a goal wants flies on to it; the others are used up.
BoardAction::Routine CreatePowerupAction::FlyChip(ChipToMoveDescriptor moved, int index) {
    const engine::Ref<Chip>& chip = moved.chip;
    const Settings& settings = *create;
    const Vec2 start = chip->transform.localPosition, end = slot.localPositionOfCenter();
    co_await Over(settings.durationForChip, [&](float part) {
        // Position takes the raw curve, which may overshoot; size and alpha take the clamped one.
        // At 1.2, on a way from 0 to 10, the chip stands at 12 while its size stays at
        // chipEndScale.
        const float eased = settings.positionCurve.At(part), inRange = glm::clamp(eased, 0.f, 1.f);
        chip->transform.localPosition = glm::mix(start, end, eased);
        chip->transform.localScale = Vec2(glm::mix(settings.chipStartScale, settings.chipEndScale, inRange));
        chip->transform.SetAlpha(glm::mix(settings.chipStartAlpha, settings.chipEndAlpha, inRange));
        if (moved.bolt) moved.bolt->SetEndPosition(chip->transform.localPosition);
    });
    if (moved.bolt) moved.bolt->RemoveFromGame();
    // A growing element's goal goes first; the chip's own kind is asked when there is none.
    GoalBase* goal =
        chip->hasGrowingElement ? game.goals.GetActiveGoal({ChipType::GrowingElementPiece, chip->itemColor}) : nullptr;
    if (!goal) goal = game.goals.GetActiveGoal(chip->GoalKind());
    // Chips leave for the goal one by one: with a goalDelay of 0.1 the third, index 2, waits 0.2.
    if (goal)
        Effects::CollectGoal({.goal = goal,
                              .chip = chip,
                              .chipSlot = chip->lastConnectedSlot,
                              .delay = settings.goalDelay * float(index),
                              .skipScale = settings.skipScale,
                              .smallScale = true});
    else
        chip->RemoveFromGame();
}

BoardAction::Routine CreatePowerupAction::Appear() {
    const Settings& settings = *create;
    game.show.CreateParticles(PositionType::BombCreate, slot.localPositionOfCenter());
    game.show.CreateParticles(PositionType::PlacePowerupParticles, slot.localPositionOfCenter());
    co_await Wait(settings.delayForPowerup);
    // Whatever chip sits here after the wait must go before the powerup takes the slot.
    if (slot.chip()) slot.chip()->RemoveFromGame();
    const engine::Ref<Chip> powerup = SlotPieces::CreatePowerupInSlot(slot, createParams.powerupToCreate);
    powerup->carriesCoins = createParams.addCoins;
    for (Slot* lit : game.GetArea(slot.position, settings.lightRadius))
        lit->light.AddLight(settings.powerupLigtIntensity);
    co_await Over(settings.durationForPowerup, [&](float part) {
        if (!powerup) return;
        const float eased = settings.powerupCurve.At(part);
        powerup->transform.localScale = Vec2(glm::mix(settings.startScale, 1.f, eased));
        powerup->transform.SetAlpha(glm::mix(settings.startAlpha, 1.f, glm::clamp(eased, 0.f, 1.f)));
    });
    // With no time to grow in, the plain look is set directly and does not hang on the curve.
    if (powerup && settings.durationForPowerup <= 0) powerup->transform.ShowPlain();
    co_await Wait(settings.additionalKeepLock);
    powerupCreateLock.UnlockAll();
}

}  // namespace QzMatch3
