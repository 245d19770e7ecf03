/*
 * Flies rockets over the board and destroys the slots they pass. The work is done by the half
 * rocket: its constructor collects the path, the bolts and the locks, and its Play moves it while
 * Sweep hits each slot it reaches. A line rocket is two such halves, and a cross is a pair for
 * each row and column, started by delay. Halves are built in the constructors of these actions, so
 * their locks hold before they take off; afterwards the action manager runs them on their own.
 */
#include "game/match3_classic/actions/RocketActions.h"

#include <algorithm>

#include "game/match3_classic/actions/FlyingViews.h"
#include "game/match3_classic/game/PieceFactories.h"
#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

using engine::Make;
using engine::Vec2;

namespace {
SettingsPart<FlyRocketPieceAction::Settings> piece{&Match3Settings::flyRocketPieceSettings};
SettingsPart<FlyCrossRocketAction::Settings> cross{&Match3Settings::flyCrossRocketActionSettings};

constexpr float kLeastSpeed = 1;  // so that it leaves the board whatever the settings say
}  // namespace

// --- half a rocket ---

FlyRocketPieceAction::FlyRocketPieceAction(Match3Game& game, const Params& params)
    : game(game),
      initParams(params),
      prelock(lockContainer.NewLock(isSlotGravitySuspended | isChipGravitySuspended | isChipGeneratorSuspended |
                                    isAboutToBeDestroyed | isAvailableForDiscoBombSuspended)),
      individualLock(lockContainer.NewLock(isSlotGravitySuspended)) {
    const Slots pathSlots = game.GetRocketPath(params.position, params.direction);
    if (params.prelock) prelock.LockSlots(pathSlots);
    Slot* const origin = game.GetSlot(params.position);
    initParams.isHavingCarpet |= origin && origin->canCarpetSpreadFromHere();
    // The pointer is good only during the constructor, so the stored copy is cleared; the bolts
    // themselves are kept in affectedSlots.
    initParams.affectorExport = nullptr;
    for (Slot* slot : pathSlots) {
        // Each slot of the path gets an entry, with or without a bolt, because Sweep walks this
        // list to find what to hit.
        engine::Ref<LightingBolt>& bolt = affectedSlots.emplace_back(slot).bolt;
        if (params.ignoreOriginSlot && slot == origin) continue;
        if (params.affectorExport)
            bolt = params.affectorExport->GetLigtingBoltForSlots(params.position, slot->position);
        // A bolt of its own is made only for the last slot, and only if the export had none for
        // it.
        if (bolt || slot != pathSlots.back() || !origin || !piece->putBoltOnLastSlot) continue;
        bolt = PieceFactories::CreateLightingBoltPowerup(game);
        bolt->Init(*origin, *slot);
        createdBolt = true;
    }
    // Only the half that hits the origin shows the start, so a pair shows it once.
    if (!params.ignoreOriginSlot)
        game.show.CreateParticles(PositionType::OnRocketStart, game.LocalPositionOfCenter(params.position),
                                  RocketAlong(params.direction));
}

void FlyRocketPieceAction::OnUpdate(float deltaTime) { BoardAction::OnUpdate(deltaTime * piece->timeScale); }

// Tells whether something was held before this call, so it is still true in the call that opens
// the last lock. With 0.1 to keep and steps of 0.04, a slot reaches 0.12 and opens at the third
// call; the first comes in the very step of the hit.
bool FlyRocketPieceAction::UpdateLockedSlots() {
    const bool isHolding = !lockedSlotsList.empty();
    std::erase_if(lockedSlotsList, [&](LockedSlot& locked) {
        if ((locked.timeLocked += deltaTime) < piece->additionalTimeToKeepLock) return false;
        individualLock.Unlock(locked.slot);
        return true;
    });
    return isHolding;
}

BoardAction::Routine FlyRocketPieceAction::Play() {
    const Settings settings = *piece;
    const Vec2 direction = initParams.direction.ToVector2(), origin = game.LocalPositionOfCenter(initParams.position);
    if (createdBolt) co_await Wait(settings.boltDelay);
    if (settings.useCameraShake) game.ShakeCamera(settings.cameraShake);
    std::optional<RocketPieceBehaviour> rocketPiece;
    // The view is optional: without it the flight and its hits go on just the same.
    if (!initParams.usePowerUp && game.isHudEnabled())
        rocketPiece.emplace(PieceFactories::CreateRocketPiece(game, origin, initParams.direction));
    // This delay counts the board's time rather than the action's own deltaTime, and it is skipped
    // when there is nothing to see or the flight is instant.
    if (rocketPiece && !initParams.isInstant)
        for (float seen = 0; seen < settings.initialDelay; seen += game.board->currentDeltaTime) co_await NextStep();

    // One record serves the whole flight, so carpet picked up on the way stays with the slots that
    // follow.
    SlotDestroyParams hit{.isHitByBomb = true,
                          .bombType = RocketAlong(initParams.direction),
                          .isHavingCarpet = initParams.isHavingCarpet};
    // The first test matters when slotsOutside is 0 or less: the piece must still have left the
    // board.
    const auto isGone = [&](Vec2 place) {
        const IntVector2 position = game.BoardPositionFromLocalPositionRound(place);
        return game.board->IsOutOfBoard(position) &&
               game.board->DistanceOutsideBoard(position) >= settings.slotsOutside;
    };
    // What an instant flight covers in its single step. At least one slot is added so that it ends
    // outside: a distance of 4 with slotsOutside 5 makes 9.
    const int wholeWay =
        game.SlotsDistanceToEndOfBoard(initParams.position, initParams.direction) + std::max(settings.slotsOutside, 1);
    float time = 0;
    for (float way = settings.initialDisplace;; co_await NextStep()) {
        time += deltaTime;
        // With accelerationTime 0 to 0.5, a time of 0.25 gives 0.5. If the curve leaves that as it
        // is, a speedRange of 4 to 12 gives 8 slots a second, or 0.4 of a slot in a step of 0.05.
        const float part = settings.velocityChangeCurve.At(settings.accelerationTime.InverseLerp(time));
        const float speed = std::max(settings.speedRange.Lerp(part), kLeastSpeed);
        way = initParams.isInstant ? float(wholeWay) : way + speed * deltaTime;
        const Vec2 current = origin + direction * way;
        const Vec2 scale = glm::mix(settings.scaleMin, settings.scaleMax, glm::clamp(part, 0.f, 1.f));
        if (rocketPiece && initParams.canUseScale) rocketPiece->SetScale(direction.x != 0 ? scale : Vec2(scale.y));
        // Hits run ahead of the visible piece by the way it covers in timeAheadDestroy: at speed 8
        // and 0.05 seconds, 0.4 of a slot.
        const bool isFlying = Sweep(current + direction * speed * settings.timeAheadDestroy, hit);
        if (rocketPiece) rocketPiece->SetPosition(current);
        // The near end of the bolts moves along half a slot in front of the piece, which makes
        // them shorter as it comes closer.
        for (const AffectedSlot& ahead : affectedSlots)
            if (ahead.bolt && !settings.keepBaltsDistance)
                ahead.bolt->SetStartPosition(current + direction * game.slotPhysicalSize.x * 0.5f);
        UpdateLockedSlots();
        if (!isFlying || isGone(current)) break;
    }
    if (rocketPiece) rocketPiece->RemoveFromGameAfter(settings.keepParticlesFor);
    // The time goes on from the flight: after 0.3 seconds with a minimum of 0.5, the bolts stay
    // for 0.2 more. Locks must keep running meanwhile, or slots would stay shut longer than set.
    for (; time < settings.minBoltDuration; co_await NextStep()) {
        time += deltaTime;
        UpdateLockedSlots();
    }
    // Takes away the bolts that were kept at full length and those beyond a stop. The action then
    // lives on until its last held slot is open.
    ClearAffectedSlots();
    while (UpdateLockedSlots()) co_await NextStep();
}

// next survives between calls, so a slot is handled once, and one long step may hit several. This
// relies on the path being ordered outwards from the origin.
bool FlyRocketPieceAction::Sweep(Vec2 ahead, SlotDestroyParams& hit) {
    const Settings& settings = *piece;
    for (; next < affectedSlots.size(); ++next) {
        Slot& slot = *affectedSlots[next].slot;
        // Negative means that the centre is not reached yet. Flying right with ahead at 3.4, a
        // centre at 3 gives 0.4 and is hit, while one at 4 gives -0.6 and waits for a later step.
        if (glm::dot(initParams.direction.ToVector2(), ahead - slot.localPositionOfCenter()) < 0) return true;
        // Set before the hit, so the slot that brings the carpet is itself hit with it.
        hit.isHavingCarpet |= slot.canCarpetSpreadFromHere();
        const IntVector2 way = slot.position - initParams.position;
        // Light changes with the distance in slots: 3 slots away with a maxLightDistance of 6 is
        // 0.5, which between 1.5 and 0.75 gives 1.125.
        const float distance = float(std::abs(way.x) + std::abs(way.y)) / settings.maxLightDistance;
        slot.light.AddLightWithDuration(settings.lightIntensityRange.Lerp(distance), settings.lightDuration);
        if (settings.additionalTimeToKeepLock > 0) {
            // Taken before the prelock is opened below, so that gravity has no gap in which to
            // drop something into the slot.
            individualLock.LockSlot(&slot);
            lockedSlotsList.push_back({&slot, 0});
        }
        // This half lights the origin but leaves the hit to the other one; otherwise whatever is
        // there would be struck twice by one rocket.
        if (initParams.ignoreOriginSlot && way == IntVector2::zero) continue;
        if (const auto& bolt = affectedSlots[next].bolt; bolt && !settings.keepBaltsDistance) bolt->RemoveFromGame();
        slot.OnDestroySlot(hit);
        prelock.Unlock(&slot);
        ApplyDisplaceAfterDestroy(slot);
        if (hit.isRocketStopped) return false;
    }
    // Also true when the whole path has been hit, so that the piece flies on over the edge.
    return true;
}

void FlyRocketPieceAction::ClearAffectedSlots() {
    for (const AffectedSlot& left : std::exchange(affectedSlots, {}))
        if (left.bolt) left.bolt->RemoveFromGame();
}

// Pushes the slots on both sides away from the line. The integrator is given the same position, so
// its motion goes on from the pushed place. At the edge of the board a side may have no slot.
void FlyRocketPieceAction::ApplyDisplaceAfterDestroy(const Slot& slot) const {
    const IntVector2 across = initParams.direction.orthogonal();
    for (const IntVector2 side : {across, -across})
        if (Slot* beside = game.GetSlot(slot.position + side))
            beside->offsetPosition = beside->positionIntegrator.currentPosition =
                side.ToVector2() * piece->shockWaveOffset;
}

// --- a whole one ---

FlyLineRocketAction::FlyLineRocketAction(Match3Game& game, const Params& params)
    : game(game), bombChip(params.bombChip) {
    // The rocket's chip leaves its slot before the halves are built, so it is not among what they
    // hit; it goes from the game itself when Play starts.
    if (bombChip) bombChip->RemoveFromSlot();
    const IntVector2 direction = params.rocketType == ChipType::HorizontalRocket ? IntVector2::right : IntVector2::up;
    // Here the half that flies right or up hits the origin, the reverse of the pairs in a cross.
    // Either way exactly one of the two must do it.
    for (const IntVector2 way : {direction, -direction}) {
        const FlyRocketPieceAction::Params half{
            .position = params.position,
            .direction = way,
            .prelock = params.prelock,
            .isInstant = params.isInstant,
            .ignoreOriginSlot = way != direction,
            .canUseScale = params.canUseScale,
            .isHavingCarpet = params.isHavingCarpet,
            .affectorExport = params.swapParams ? params.swapParams->affectorExport_.get() : nullptr};
        pieceActions.push_back(Make<FlyRocketPieceAction>(game, half));
    }
    game.Vibrate();
    game.Play(SFXType::FlyRocket);
}

BoardAction::Routine FlyLineRocketAction::Play() {
    if (bombChip) bombChip->RemoveFromGame();
    // The halves do not depend on this action any further, so it can end after one step while they
    // are still flying.
    for (const auto& action : pieceActions) game.board->actionManager.AddAction(action);
    co_await NextStep();
}

// --- several at once ---

FlyCrossRocketAction::FlyCrossRocketAction(Match3Game& game, const FlyParams& params)
    : game(game),
      globalLock(
          lockContainer.NewLock(isChipGeneratorSuspended | isSlotGravitySuspended | isAvailableForDiscoBombSuspended)) {
    for (const auto& chip : params.bombChips) {
        // The chip's last slot is locked before the chip goes, so that nothing falls into the gap.
        globalLock.LockSlot(chip->lastConnectedSlot);
        chip->RemoveFromGame();
    }
    // The bolts are moved out of the caller's export, which is left empty. This must come before
    // the pairs are added, since the halves look for their bolts here as they are built.
    if (params.affectorExport)
        affectorExport.affectorExports = std::exchange(params.affectorExport->affectorExports, {});
    const IntVector2 origin = params.originPosition;
    for (int c = 0; c < params.columns; ++c) {
        // Centres the lines on the origin: 3 columns give -1, 0 and 1, while an even count leans
        // to the lower side, so 2 give -1 and 0.
        const int away = c - params.columns / 2;
        AddFlyDescriptorPair(origin + IntVector2{away, 0}, IntVector2::up,
                             cross->delayForDistance * float(std::abs(away)), params);
    }
    // With the default settings and this delay in use, a row one away from the origin starts at
    // 0.3 + 0.05 = 0.35 seconds, and a column one away at 0.05.
    const float rowDelay = params.useDelayBetweenRowsAndColumns ? cross->delayBetweenRowsAndColumns : 0;
    for (int r = 0; r < params.rows; ++r) {
        const int away = r - params.rows / 2;
        AddFlyDescriptorPair(origin + IntVector2{0, away}, IntVector2::left,
                             rowDelay + cross->delayForDistance * float(std::abs(away)), params);
    }
    // Play runs through the list with a single clock and so needs it in order of delay. Being
    // stable, the sort keeps lines with equal delays in the order in which they were added.
    std::ranges::stable_sort(flyDescriptors, {}, &FlyDescriptor::delay);
}

/// Those that fly down and right hit the slot in which they start.
void FlyCrossRocketAction::AddFlyDescriptorPair(IntVector2 position, IntVector2 direction, float delay,
                                                const FlyParams& params) {
    // Near an edge some lines of a wide cross would start outside the board; they are left out.
    if (game.board->IsOutOfBoard(position)) return;
    for (FlyDescriptor descriptor :
         {FlyDescriptor{position, direction, delay, true}, {position, -direction, delay, false}}) {
        // Built now though it may start later, so its path is locked and its bolts are taken at
        // once.
        descriptor.action = CreateFlyPieceAction(descriptor, params);
        if (params.prelockAll) globalLock.LockSlots(game.GetRocketPath(position, descriptor.direction));
        flyDescriptors.push_back(descriptor);
    }
}

engine::Ref<FlyRocketPieceAction> FlyCrossRocketAction::CreateFlyPieceAction(const FlyDescriptor& descriptor,
                                                                             const FlyParams& params) {
    return Make<FlyRocketPieceAction>(game,
                                      FlyRocketPieceAction::Params{.position = descriptor.position,
                                                                   .direction = descriptor.direction,
                                                                   .prelock = params.prelockAll,
                                                                   .ignoreOriginSlot = descriptor.ignoreOriginSlot,
                                                                   .canUseScale = true,
                                                                   .isHavingCarpet = params.isHavingCarpet,
                                                                   .affectorExport = &affectorExport,
                                                                   .usePowerUp = params.usePowerUp});
}

BoardAction::Routine FlyCrossRocketAction::Play() {
    if (!flyDescriptors.empty()) game.Play(SFXType::FlyCrossRocketAction);
    float elapsed = 0;
    for (const FlyDescriptor& descriptor : flyDescriptors) {
        // The clock is not reset between descriptors. With delays 0, 0, 0.05, 0.05 and steps of
        // 0.02, the first two start at once and the others together after three steps, at 0.06.
        for (; elapsed < descriptor.delay; elapsed += deltaTime) co_await NextStep();
        game.board->actionManager.AddAction(descriptor.action);
    }
    affectorExport.Clear();
}

}  // namespace QzMatch3
