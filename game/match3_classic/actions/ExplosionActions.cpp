/*
 * Destroys slots ring by ring around a centre, as a square, a diamond or a plus. The constructors
 * sort the slots into rings and pass them from the centre outwards to AddCircle, which locks them
 * and gathers the carpet flag. Play then walks the rings with waits in between and hits their
 * slots. As the rings are settled up front, the slots are closed before the first hit, and that
 * hit already knows of carpet in the outermost ring.
 */
#include "game/match3_classic/actions/ExplosionActions.h"

namespace QzMatch3 {

namespace {
SettingsPart<ExplosionAction::Settings> blast{&Match3Settings::explosionSettings};
SettingsPart<CrossExplosionAction::Settings> cross{&Match3Settings::crossExplosionSettings};
}  // namespace

// A ring's number is the count of rings so far, so even an empty one has to be added to keep the
// later numbers right.
void BlastAction::AddCircle(const Slots& slots) {
    for (Slot* slot : slots) {
        allAffectedSlots.push_back(slot);
        isHavingCarpet |= slot->canCarpetSpreadFromHere();
    }
    globalSlotLock.LockSlots(slots);
    circles.push_back({int(circles.size()), slots});
}

ExplosionAction::ExplosionAction(Match3Game& game, ExplosionSettings settings)
    : BlastAction(game, settings.isHavingCarpet), explosion(std::move(settings)) {
    if (explosion.bombChip) explosion.bombChip->RemoveFromSlot();
    const Slots area = explosion.isUsingBombAreaOfEffect ? game.GetBombArea(explosion.position, explosion.radius - 1)
                                                         : game.GetArea(explosion.position, explosion.radius - 1);
    for (int ring = 0; ring < explosion.radius; ++ring) {
        Slots slots;
        for (Slot* slot : area) {
            const IntVector2 way = slot->position - explosion.position;
            // The larger of the two offsets picks the ring: (2, 1) falls in ring 2. Radius 3 gives
            // rings 0 to 2, which is why the area is asked for with 2.
            if (std::max(std::abs(way.x), std::abs(way.y)) == ring) slots.push_back(slot);
        }
        AddCircle(slots);
    }
    game.show.CreateParticles(PositionType::OnExplosion, game.LocalPositionOfCenter(explosion.position),
                              ChipType::Bomb);
    game.Play(SFXType::BombExplode);
}

void ExplosionAction::OnUpdate(float deltaTime) {
    if (!std::exchange(hasBegun, true)) BlastAction::OnUpdate(deltaTime);
    // The extra step may end the action, and one that has ended must not be advanced again.
    if (isAlive) BlastAction::OnUpdate(deltaTime);
}

BoardAction::Routine ExplosionAction::Play() {
    const Settings settings = *blast;
    if (const auto& bomb = explosion.bombChip)
        game.board->actionManager.Add<DestroyChipActionGrow>(*bomb, *bomb->lastConnectedSlot);
    if (settings.useCameraShake) game.ShakeCamera();
    SlotDestroyParams hit{.isHitByBomb = true,
                          .bombType = ChipType::Bomb,
                          .isExplosion = true,
                          .explosionCentre = explosion.position,
                          .isHavingCarpet = isHavingCarpet};
    for (const auto& [ring, slots] : circles) {
        // The centre goes at once. With a delay of 0.1 and a secondary delay of 0.05 in use, ring
        // 1 waits 0.1 and ring 2 a further 0.05.
        if (ring > 0) co_await Wait(ring > 1 && settings.useSecondaryDelay ? settings.secondaryDelay : settings.delay);
        for (Slot* slot : slots) {
            slot->OnDestroySlot(hit);
            slot->light.AddLightWithDuration(settings.LightOf(ring), settings.lightDuration);
        }
    }
    lockContainer.UnlockAll();
    AffectOuterCircleWithExplosion(game, explosion.position, explosion.radius, settings.shockWaveOffset);
    AffectOuterCircleWithExplosion(game, explosion.position, explosion.radius + 1, settings.shockWaveOffsetR1);
}

CrossExplosionAction::CrossExplosionAction(Match3Game& game, Parameters given)
    : BlastAction(game, given.isHavingCarpet), parameters(std::move(given)) {
    const IntVector2 centre = parameters.startPosition;
    // Here the radius leaves the centre out, so 1 means rings 0 and 1. In ring 0 all four
    // directions lead to the centre, and the test for an empty list keeps it from being added four
    // times.
    for (int i = 0; i <= parameters.radius; ++i) {
        Slots slots;
        for (const IntVector2 direction : IntVector2::upDownLeftRight)
            if (Slot* slot = game.GetSlot({centre.x + direction.x * i, centre.y + direction.y * i});
                slot && (i > 0 || slots.empty()))
                slots.push_back(slot);
        AddCircle(slots);
    }
    game.show.CreateParticles(PositionType::OnSeekingMissleExplosion, game.LocalPositionOfCenter(centre),
                              ChipType::SeekingMissle);
}

BoardAction::Routine CrossExplosionAction::Play() {
    const Settings settings = *cross;
    const IntVector2 centre = parameters.startPosition;
    // Without a slot at the centre the bomb's own end is skipped, but the rings still play.
    if (const auto& bomb = parameters.bombChip; bomb && game.GetSlot(centre)) {
        bomb->RemoveFromSlot();
        game.board->actionManager.Add<DestroyChipAction>(*bomb, *game.GetSlot(centre), SlotDestroyParams());
    }
    SlotDestroyParams hit{.isHitByBomb = true,
                          .bombType = ChipType::Chip,
                          .isExplosion = parameters.explode,
                          .explosionCentre = centre,
                          .isHavingCarpet = isHavingCarpet};
    for (const auto& [ring, slots] : circles) {
        co_await Wait(settings.delay);
        for (Slot* slot : slots) {
            slot->OnDestroySlot(hit);
            slot->light.AddLight(settings.LightOf(ring));
        }
    }
    AffectOuterCircleWithExplosion(game, centre, parameters.radius, settings.shockWaveOffset);
    // The slots stay locked through this wait, since nothing above opens them.
    co_await Wait(settings.lockReleaseDelay);
}

}  // namespace QzMatch3
