/*
 * Shows a dug-out element swelling and leaving, while its goal is credited before any of that is
 * seen. The constructor locks the slot and reports to the goal; Play then makes a piece just for
 * the show, animates it and removes it. OnUpdate runs beside Play and counts the time, so the slot
 * is freed by whichever comes first, timeToLockSlot or the end of the swelling.
 */
#include "game/match3_classic/actions/CollectBurriedElementAction.h"

#include "game/match3_classic/game/PieceFactories.h"
namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<CollectBurriedElementAction::Settings> collect{&Match3Settings::collectBurriedEelementSettings};

float Between(float a, float b) { return glm::mix(a, b, AnimRandom::Range(0.f, 1.f)); }
}  // namespace

CollectBurriedElementAction::CollectBurriedElementAction(Match3Game& game, CollectGoalParams params)
    : game(game), collectParams(std::move(params)) {
    lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended).LockSlot(collectParams.slotToLock);
    // The pointer is good during this call alone, so it is handed on and cleared in one step; the
    // action lives on without it.
    game.OnPickupGoal(
        {game.goals.GetActiveGoal({ChipType::BurriedElement}), std::exchange(collectParams.destroyParams, nullptr)});
}

void CollectBurriedElementAction::OnUpdate(float deltaTime) {
    BoardAction::OnUpdate(deltaTime);
    if ((lockedTime += deltaTime) > collect->timeToLockSlot) lockContainer.UnlockAll();
}

BoardAction::Routine CollectBurriedElementAction::Play() {
    game.Play(SFXType::CollectGoalStart);
    game.show.CreateParticles(PositionType::BurriedElementBreak, collectParams.place);
    const auto piece = PieceFactories::CreateBurriedElement(game, collectParams.place);
    piece->transform.SetColor(BurriedElementPiece::settings().colorWhenDugOut);
    piece->transform.SetSortingLayer(collect->sortingLayer);
    // A negative duration skips the swelling, and the piece is removed in the same step it was
    // made.
    if (collect->scaleUpDuration >= 0) co_await ScalePart(piece->transform);
    piece->RemoveFromGame();
    lockContainer.UnlockAll();
    co_await Wait(collect->additionalParticlesDuration);
}

BoardAction::Routine CollectBurriedElementAction::ScalePart(TransformBehaviour& view) {
    if (collect->useColor) {
        view.SetColor(collect->color);
        view.SetBrightness(collect->brightness);
    }
    const float scale = Between(collect->scaleUpScale, collect->scaleUpScalEndRange);
    const float angle = Between(collect->scaleUpAngle, collect->scaleUpAngleRangeEnd);
    const Vec2 place = collectParams.place;
    const Vec2 away =
        DirectionOf(place - game.LocalPositionOfCenter(collectParams.explosionCentre)) * collect->distance;
    co_await Over(collect->scaleUpDuration, [&](float part) {
        const float swell = collect->scaleUpCurve.At(part);
        view.localScale = Vec2(glm::mix(1.f, scale, swell));
        // One that lies across starts at -90 and turns upright as rotationCurve nears 1. With an
        // angle of 20, a swell of 0.5 and rotationCurve giving 0.5 there, the offset is 10 - 45 =
        // -35.
        view.localRotationOffset = angle * glm::clamp(swell, 0.f, 1.f) +
                                   collectParams.localRotation() * (1 - collect->rotationCurve.At(swell));
        view.localPosition = place + away * collect->bombCurve.At(swell);
    });
}

}  // namespace QzMatch3
