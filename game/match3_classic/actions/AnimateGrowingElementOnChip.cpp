/*
 * Grows a flower at its start, flies it to a slot and there attaches a growing element, either to
 * the chip the caller named or to a new one of the given colour. The flying view is only for show
 * and is removed before the chip changes; the lock on the slot is held until arrival and dropped
 * just before that.
 */
#include "game/match3_classic/actions/AnimateGrowingElementOnChip.h"

#include "game/match3_classic/game/PieceFactories.h"
#include "game/match3_classic/game/SlotPieces.h"
#include "game/match3_classic/model/GrowingElementChip.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<AnimateGrowingElementOnChip::Settings> settings{&Match3Settings::animateGrowingElementOnChipSettings};
}

AnimateGrowingElementOnChip::AnimateGrowingElementOnChip(Match3Game& game, ItemColor itemColor, Vec2 start,
                                                         Destination given)
    : game(game), itemColor(itemColor), start(start), destination(std::move(given)) {
    slotLock.SuspendAll();
    // Reads the member, as the parameter has been moved from. A slot named by the caller is held
    // from here on, a random one only once Play has picked it.
    slotLock.LockSlot(destination.destinationSlot);
}

engine::Ref<FlyingPiece> AnimateGrowingElementOnChip::CreateGrowingElementPieceBehaviour(Match3Game& game, Vec2 place) {
    const auto flower = PieceFactories::CreateGrowingElementPieceBehaviour(game, place);
    flower->transform.SetSortingLayer(settings->sortingLayer);
    return flower;
}

BoardAction::Routine AnimateGrowingElementOnChip::Play() {
    const auto flower = CreateGrowingElementPieceBehaviour(game, start);
    co_await ScalePart(flower->transform);
    flower->transform.SetSortingLayer(settings->sortingLayerFly);
    Slot* slot =
        destination.destinationSlot ? destination.destinationSlot : GrowingElementChip::RandomDesiredSlot(game);
    // Without a slot the flower still has to be removed, or it would stay on the board.
    if (!slot) co_return flower->RemoveFromGame();

    slotLock.LockSlot(slot);
    co_await TravelPart(flower->transform, slot->localPositionOfCenter());
    slotLock.UnlockAll();
    flower->RemoveFromGame();
    const engine::Ref<Chip>& wanted = destination.chipToConnectTo;
    // Checked only on arrival, because the flight takes time and a random slot is picked without
    // regard to the named chip. If it does not lie here, or conversion is forced, the chip in the
    // slot makes room for a new one.
    if (wanted && wanted->slot == slot && !destination.forceConvertChip) co_return wanted->AttachGrowingElement();
    if (slot->chip()) slot->chip()->RemoveFromGame();
    SlotPieces::CreateChipInSlot(*slot, ChipType::Chip, itemColor)->AttachGrowingElement();
}

BoardAction::Routine AnimateGrowingElementOnChip::ScalePart(TransformBehaviour& view) {
    co_await Over(settings->scaleUpDuration, [&](float part) {
        view.localScale = Vec2(glm::mix(settings->startScale, settings->scaleUpScale, settings->scaleUpCurve.At(part)));
    });
}

BoardAction::Routine AnimateGrowingElementOnChip::TravelPart(TransformBehaviour& view, Vec2 end) {
    co_await Over(settings->travelDuration,
                  [&](float part) { view.localPosition = glm::mix(start, end, settings->travelCurve.At(part)); });
}

}  // namespace QzMatch3
