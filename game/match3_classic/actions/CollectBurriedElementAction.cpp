#include "game/match3_classic/actions/CollectBurriedElementAction.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<CollectBurriedElementAction::Settings> collect{&Match3Settings::collectBurriedEelementSettings};
}

CollectBurriedElementAction::CollectBurriedElementAction(Match3Game& game, Vec2 place, Slot* slotToLock,
                                                         IntVector2 explosionCentre)
    : game(game), place(place), explosionCentre(explosionCentre) {
    lockContainer.NewLock(isSlotGravitySuspended | isChipGeneratorSuspended).LockSlot(slotToLock);
}

BoardAction::Routine CollectBurriedElementAction::Play() {
    game.OnPickupGoal({game.goals.GetActiveGoal({ChipType::BurriedElement})});
    game.Play(SFXType::CollectGoalStart);
    game.show.CreateParticles(PositionType::BurriedElementBreak, place);
    const auto piece = game.show.Fly(ChipType::BurriedElement, place);
    const Vec2 away = place - game.LocalPositionOfCenter(explosionCentre),
               direction = glm::length(away) > 1e-5f ? glm::normalize(away) : Vec2(0);
    co_await Over(collect->scaleUpDuration, [&](float part) {
        piece->transform.localScale = Vec2(glm::mix(1.f, collect->scaleUpScale, collect->scaleUpCurve.At(part)));
        piece->transform.localRotationOffset = collect->scaleUpAngle * part;
        piece->transform.localPosition = place + direction * collect->distance * collect->bombCurve.At(part);
    });
    piece->RemoveFromGame();
}

}  // namespace QzMatch3
