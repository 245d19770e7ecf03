#include "game/match3_classic/actions/RocketActions.h"

#include <algorithm>

#include "game/shared/device/Vibration.h"

namespace QzMatch3 {

using engine::Make;
using engine::Vec2;

namespace {
SettingsPart<FlyRocketPieceAction::Settings> piece{&Match3Settings::flyRocketPieceSettings};
SettingsPart<FlyCrossRocketAction::Settings> cross{&Match3Settings::flyCrossRocketActionSettings};
}  // namespace

// --- half a rocket ---

FlyRocketPieceAction::FlyRocketPieceAction(Match3Game& game, const Params& params)
    : game(game),
      params(params),
      prelock(lockContainer.NewLock(isSlotGravitySuspended | isChipGravitySuspended | isChipGeneratorSuspended |
                                    isAboutToBeDestroyed | isAvailableForDiscoBombSuspended)),
      individualLock(lockContainer.NewLock(isSlotGravitySuspended)) {
    for (IntVector2 at = params.position; game.board->IsInBoard(at); at = at + params.direction)
        if (Slot* slot = game.GetSlot(at)) pathSlots.push_back(slot);
    prelock.LockSlots(pathSlots);
    if (const Slot* origin = game.GetSlot(params.position))
        this->params.isHavingCarpet |= origin->canCarpetSpreadFromHere();
    if (!params.ignoreOriginSlot)
        game.show.CreateParticles(PositionType::OnRocketStart, game.LocalPositionOfCenter(params.position),
                                  params.direction.x ? ChipType::HorizontalRocket : ChipType::VerticalRocket);
}

void FlyRocketPieceAction::OnUpdate(float deltaTime) {
    for (LockedSlot& locked : lockedSlots)
        if ((locked.timeLocked += deltaTime) >= piece->additionalTimeToKeepLock) individualLock.Unlock(locked.slot);
    std::erase_if(lockedSlots,
                  [](const LockedSlot& locked) { return locked.timeLocked >= piece->additionalTimeToKeepLock; });
    BoardAction::OnUpdate(deltaTime);
}

BoardAction::Routine FlyRocketPieceAction::Play() {
    const Settings& settings = *piece;
    const ChipType kind = params.direction.x ? ChipType::HorizontalRocket : ChipType::VerticalRocket;
    const Vec2 direction = params.direction.ToVector2(), origin = game.LocalPositionOfCenter(params.position);
    if (settings.useCameraShake) game.show.shakes(settings.cameraShake);
    engine::Ref<FlyingPiece> view;
    if (!params.usePowerUp) {
        view = game.show.Fly(kind, origin);
        view->direction = direction;
        co_await Wait(settings.initialDelay);
    }
    SlotDestroyParams hit{.isHitByBomb = true, .bombType = kind, .isHavingCarpet = params.isHavingCarpet};
    const float end = float(game.SlotsDistanceToEndOfBoard(params.position, params.direction) + settings.slotsOutside);
    Vec2 current = origin;
    for (float time = 0, way = 0; way < end;) {
        time += deltaTime;
        const float part = settings.velocityChangeCurve.At(std::min(time / settings.accelerationTime, 1.f));
        const float speed = glm::mix(settings.speedRange.min, settings.speedRange.max, part);
        way += speed * deltaTime;
        current = origin + direction * way;
        if (view) {
            view->transform.localPosition = current;
            if (params.canUseScale) view->transform.localScale = glm::mix(settings.scaleMin, settings.scaleMax, part);
        }
        if (!Sweep(current + direction * speed * settings.timeAheadDestroy, hit)) break;
        co_await NextStep();
    }
    if (view) view->RemoveFromGame();
    prelock.UnlockAll();
    while (!lockedSlots.empty()) co_await NextStep();
}

bool FlyRocketPieceAction::Sweep(Vec2 ahead, SlotDestroyParams& hit) {
    const Settings& settings = *piece;
    const Vec2 direction = params.direction.ToVector2();
    for (; next < pathSlots.size(); ++next) {
        Slot& slot = *pathSlots[next];
        if (glm::dot(direction, ahead - slot.localPositionOfCenter()) < 0) return true;
        hit.isHavingCarpet |= slot.canCarpetSpreadFromHere();
        const IntVector2 way = slot.position - params.position;
        const float distance = std::min(float(std::abs(way.x) + std::abs(way.y)) / settings.maxLightDistance, 1.f);
        slot.light.AddLightWithDuration(
            glm::mix(settings.lightIntensityRange.min, settings.lightIntensityRange.max, distance), 1);
        if (settings.additionalTimeToKeepLock > 0) {
            individualLock.LockSlot(&slot);
            lockedSlots.push_back({&slot, 0});
        }
        if (params.ignoreOriginSlot && way == IntVector2::zero) continue;
        slot.OnDestroySlot(hit);
        prelock.Unlock(&slot);
        ApplyDisplaceAfterDestroy(slot);
        if (hit.isRocketStopped) return false;
    }
    return true;
}

void FlyRocketPieceAction::ApplyDisplaceAfterDestroy(const Slot& slot) const {
    const IntVector2 across = params.direction.orthogonal();
    for (const IntVector2 side : {across, -across})
        if (Slot* beside = game.GetSlot(slot.position + side))
            beside->offsetPosition = beside->positionIntegrator.currentPosition =
                side.ToVector2() * piece->shockWaveOffset;
}

// --- a whole one ---

FlyLineRocketAction::FlyLineRocketAction(Match3Game& game, const LineRocketParams& params)
    : game(game), bombChip(params.bombChip) {
    if (bombChip) bombChip->RemoveFromSlot();
    const IntVector2 direction = params.rocketType == ChipType::HorizontalRocket ? IntVector2::right : IntVector2::up;
    for (const IntVector2 way : {direction, -direction})
        pieceActions.push_back(
            Make<FlyRocketPieceAction>(game, FlyRocketPieceAction::Params{.position = params.position,
                                                                          .direction = way,
                                                                          .ignoreOriginSlot = way != direction,
                                                                          .canUseScale = params.canUseScale,
                                                                          .isHavingCarpet = params.isHavingCarpet}));
    Vibration::Vibrate(VibrationType::Medium);
    game.Play(SFXType::FlyRocket);
}

BoardAction::Routine FlyLineRocketAction::Play() {
    if (bombChip) bombChip->RemoveFromGame();
    for (const auto& action : pieceActions) game.board->actionManager.AddAction(action);
    co_return;
}

// --- several at once ---

FlyCrossRocketAction::FlyCrossRocketAction(Match3Game& game, const FlyParams& params)
    : game(game),
      globalLock(
          lockContainer.NewLock(isChipGeneratorSuspended | isSlotGravitySuspended | isAvailableForDiscoBombSuspended)) {
    for (const auto& chip : params.bombChips) {
        globalLock.LockSlot(chip->lastConnectedSlot);
        chip->RemoveFromGame();
    }
    const IntVector2 origin = params.originPosition;
    for (int c = 0; c < params.columns; ++c) {
        const int away = c - params.columns / 2;
        AddFlyDescriptorPair(origin + IntVector2{away, 0}, IntVector2::up,
                             cross->delayForDistance * float(std::abs(away)), params);
    }
    const float rowDelay = params.useDelayBetweenRowsAndColumns ? cross->delayBetweenRowsAndColumns : 0;
    for (int r = 0; r < params.rows; ++r) {
        const int away = r - params.rows / 2;
        AddFlyDescriptorPair(origin + IntVector2{0, away}, IntVector2::left,
                             rowDelay + cross->delayForDistance * float(std::abs(away)), params);
    }
    std::stable_sort(flyDescriptors.begin(), flyDescriptors.end(),
                     [](const auto& a, const auto& b) { return a.delay < b.delay; });
}

/// Those that fly down and right hit the slot in which they start.
void FlyCrossRocketAction::AddFlyDescriptorPair(IntVector2 position, IntVector2 direction, float delay,
                                                const FlyParams& params) {
    if (game.board->IsOutOfBoard(position)) return;
    for (const IntVector2 way : {direction, -direction}) {
        const auto action =
            Make<FlyRocketPieceAction>(game, FlyRocketPieceAction::Params{.position = position,
                                                                          .direction = way,
                                                                          .ignoreOriginSlot = way == direction,
                                                                          .canUseScale = true,
                                                                          .isHavingCarpet = params.isHavingCarpet,
                                                                          .usePowerUp = params.usePowerUp});
        globalLock.LockSlots(action->GetPathSlots());
        flyDescriptors.push_back({delay, action});
    }
}

BoardAction::Routine FlyCrossRocketAction::Play() {
    game.Play(SFXType::FlyCrossRocketAction);
    float time = 0;
    for (const FlyDescriptor& descriptor : flyDescriptors) {
        co_await Wait(descriptor.delay - time);
        time = std::max(time, descriptor.delay);
        game.board->actionManager.AddAction(descriptor.action);
    }
}

}  // namespace QzMatch3
