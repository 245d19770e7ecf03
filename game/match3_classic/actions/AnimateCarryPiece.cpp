/*
 * Flies a powerup from an origin on the board to a slot: it grows and rises at the same time, then
 * travels, and at the end PlacePowerupAction takes over and puts the real one down. The
 * destination is locked in the constructor, so it is held before Play begins and until the flight
 * is over.
 */
#include "game/match3_classic/actions/AnimateCarryPiece.h"

#include "game/match3_classic/actions/CreatePowerupAction.h"
#include "game/match3_classic/actions/PlacePowerupAction.h"
#include "game/match3_classic/game/PieceFactories.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<AnimateCarryPiece::Settings> carry{&Match3Settings::animateCarryPieceSettings};
}

AnimateCarryPiece::AnimateCarryPiece(Match3Game& game, ChipType chipType, IntVector2 originPosition,
                                     Slot& destinationSlot)
    : game(game), chipType(chipType), originPosition(originPosition), destinationSlot(destinationSlot) {
    Lock& lock = lockContainer.NewLock();
    lock.SuspendAll();
    lock.LockSlot(&destinationSlot);
}

BoardAction::Routine AnimateCarryPiece::Play() {
    const Settings& settings = *carry;
    const Vec2 start = game.LocalPositionOfCenter(originPosition), target = destinationSlot.localPositionOfCenter();
    const auto view = PieceFactories::CreatePieceTypeBehaviour(game, chipType, start);
    view->transform.SetSortingLayer(settings.sortingLayer);
    // The routine reads its captures through this lambda object, so it has a name and outlives the
    // co_await below. With a startScale of 0.5, a scaleUpScale of 1 and a curve value of 0.5 the
    // scale is 0.75.
    const auto grow = [&]() -> Routine {
        co_await Over(settings.scaleUpDuration, [&](float part) {
            view->transform.localScale =
                Vec2(glm::mix(settings.startScale, settings.scaleUpScale, settings.scaleUpCurve.At(part)));
        });
    };
    const auto rise = [&]() -> Routine {
        co_await Over(settings.bombDuration, [&](float part) {
            view->transform.localPosition =
                start + Vec2(0, settings.distanceWithMagicHat * settings.bombCurve.At(part));
        });
    };
    co_await engine::All(grow(), rise());
    view->transform.SetSortingLayer(settings.sortingLayerFly);
    // Taken anew because the rise has moved the view; a flight from start would make it jump back.
    const Vec2 from = view->transform.localPosition;
    co_await Over(settings.travelDuration, [&](float part) {
        view->transform.localPosition = glm::mix(from, target, settings.travelCurve.At(part));
    });
    // This action's own lock goes first, so that the placing action does not meet it on the slot.
    lockContainer.UnlockAll();
    game.board->actionManager.Add<PlacePowerupAction>(
        game, PlacePowerupAction::Parameters{
                  .powerup = chipType, .slotWhereToPlacePowerup = &destinationSlot, .internalAnimation = true});
    CreatePowerupAction::Announce(game, chipType);
    view->RemoveFromGame();
}

}  // namespace QzMatch3
