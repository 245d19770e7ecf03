#include "game/match3_classic/actions/ExplosionActions.h"

namespace QzMatch3 {

namespace {
SettingsPart<ExplosionAction::Settings> blast{&Match3Settings::explosionSettings};
SettingsPart<CrossExplosionAction::Settings> cross{&Match3Settings::crossExplosionSettings};
}  // namespace

void BlastAction::AddCircle(const Slots& slots) {
    for (Slot* slot : slots) {
        allAffectedSlots.push_back(slot);
        isHavingCarpet |= slot->canCarpetSpreadFromHere();
    }
    circles.push_back(slots);
}

void BlastAction::LockAll() {
    lockContainer
        .NewLock(isAvailableForDiscoBombSuspended | isSlotGravitySuspended | isChipGeneratorSuspended |
                 isAboutToBeDestroyed)
        .LockSlots(allAffectedSlots);
}

BoardAction::Routine BlastAction::Destroy(SlotDestroyParams params, float delay, QzMath::FloatRange light,
                                          float maxLightDistance, bool isFirstEmpty) {
    params.isHavingCarpet = isHavingCarpet;
    if (isFirstEmpty) co_await Wait(delay);
    for (size_t i = 0; i < circles.size(); ++i) {
        for (Slot* slot : circles[i]) {
            slot->OnDestroySlot(params);
            slot->light.AddLightWithDuration(glm::mix(light.min, light.max, std::min(float(i) / maxLightDistance, 1.f)),
                                             1);
        }
        if (i + 1 < circles.size()) co_await Wait(delay);
    }
}

ExplosionAction::ExplosionAction(Match3Game& game, ExplosionSettings settings)
    : BlastAction(game), explosion(std::move(settings)) {
    isHavingCarpet = explosion.isHavingCarpet;
    if (explosion.bombChip) explosion.bombChip->RemoveFromSlot();
    const Slots area = explosion.isUsingBombAreaOfEffect ? game.GetBombArea(explosion.position, explosion.radius - 1)
                                                         : game.GetArea(explosion.position, explosion.radius - 1);
    for (int ring = 0; ring < explosion.radius; ++ring) {
        Slots slots;
        for (Slot* slot : area) {
            const IntVector2 way = slot->position - explosion.position;
            if (std::max(std::abs(way.x), std::abs(way.y)) == ring) slots.push_back(slot);
        }
        AddCircle(slots);
    }
    LockAll();
    game.show.CreateParticles(PositionType::OnExplosion, game.LocalPositionOfCenter(explosion.position),
                              ChipType::Bomb);
    game.Play(SFXType::BombExplode);
}

BoardAction::Routine ExplosionAction::Play() {
    const Settings& settings = *blast;
    if (explosion.bombChip)
        game.board->actionManager.Add<DestroyChipActionGrow>(*explosion.bombChip,
                                                             *explosion.bombChip->lastConnectedSlot);
    if (settings.useCameraShake) game.show.shakes(game.settings().generalSettings.shakeSettings);
    co_await Destroy(
        {.isHitByBomb = true, .bombType = ChipType::Bomb, .isExplosion = true, .explosionCentre = explosion.position},
        settings.delay, settings.lightIntensityRange, settings.maxLightDistance, false);
    lockContainer.UnlockAll();
    AffectOuterCircleWithExplosion(game, explosion.position, explosion.radius, settings.shockWaveOffset);
    AffectOuterCircleWithExplosion(game, explosion.position, explosion.radius + 1, settings.shockWaveOffsetR1);
}

CrossExplosionAction::CrossExplosionAction(Match3Game& game, IntVector2 centre, int radius, bool carpet)
    : BlastAction(game), centre(centre), radius(radius) {
    isHavingCarpet = carpet;
    for (int i = 0; i <= radius; ++i) {
        Slots slots;
        for (const IntVector2 direction : IntVector2::upDownLeftRight)
            if (Slot* slot = game.GetSlot({centre.x + direction.x * i, centre.y + direction.y * i});
                slot && (i > 0 || slots.empty()))
                slots.push_back(slot);
        AddCircle(slots);
    }
    LockAll();
    game.show.CreateParticles(PositionType::OnSeekingMissleExplosion, game.LocalPositionOfCenter(centre),
                              ChipType::SeekingMissle);
}

BoardAction::Routine CrossExplosionAction::Play() {
    const Settings& settings = *cross;
    co_await Destroy({.isHitByBomb = true, .bombType = ChipType::Chip, .explosionCentre = centre}, settings.delay,
                     settings.lightIntensityRange, settings.maxLightDistance, true);
    AffectOuterCircleWithExplosion(game, centre, radius, settings.shockWaveOffset);
    co_await Wait(settings.lockReleaseDelay);
}

}  // namespace QzMatch3
