#include "game/match3_classic/actions/AnimateGrowingElementOnChip.h"

#include "game/match3_classic/model/GrowingElementChip.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<AnimateGrowingElementOnChip::Settings> settings{&Match3Settings::animateGrowingElementOnChipSettings};
}

BoardAction::Routine AnimateGrowingElementOnChip::Play() {
    const auto flower = game.show.Fly(ChipType::GrowingElementPiece, start);
    co_await Over(settings->scaleUpDuration, [&](float part) {
        flower->transform.localScale =
            Vec2(glm::mix(settings->startScale, settings->scaleUpScale, settings->scaleUpCurve.At(part)));
    });
    Slot* slot = GrowingElementChip::RandomDesiredSlot(game);
    if (slot) {
        Lock& lock = lockContainer.NewLock();
        lock.SuspendAll();
        lock.LockSlot(slot);
        co_await Over(settings->travelDuration, [&](float part) {
            flower->transform.localPosition =
                glm::mix(start, slot->localPositionOfCenter(), settings->travelCurve.At(part));
        });
        lock.UnlockAll();
        if (slot->chip()) slot->chip()->RemoveFromGame();
        game.CreateChipInSlot(*slot, ChipType::Chip, itemColor)->AttachGrowingElement();
    }
    flower->RemoveFromGame();
}

}  // namespace QzMatch3
