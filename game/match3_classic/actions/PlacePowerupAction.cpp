#include "game/match3_classic/actions/PlacePowerupAction.h"

#include <algorithm>

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<PlacePowerupAction::Settings> place{"placePowerupActionSettings"};
SettingsPart<AnimateCarryPiece::Settings> carry{"animateCarryPieceSettings"};

bool IsPlain(const Slot& slot) { return slot.chip() && slot.chip()->chipType == ChipType::Chip; }

/// Whether the player can use the powerup right there.
bool IsUsable(const Slot& slot, ChipType powerup) {
    if (slot.isPowerupReplacementSuspended()) return false;
    if (powerup != ChipType::DiscoBall) return !slot.isTapToActivateSuspended();
    const Slots& beside = slot.neigbourSlots();
    return !slot.isSlotSwapSuspended() && std::any_of(beside.begin(), beside.end(), [](const Slot* other) {
        return other->chip() && (other->chip()->canFormColorMatches() || other->chip()->isPowerup()) &&
               !other->isSlotSwapSuspended();
    });
}
}  // namespace

PlacePowerupAction::Settings& PlacePowerupAction::settings() { return *place; }

Slot* PlacePowerupAction::GetSlotThatCanBeReplacedWithPowerup(Match3Game& game, ChipType powerup) {
    const auto pick = [&](const auto& isGood) -> Slot* {
        Slots good;
        for (const auto& slot : game.board->slots)
            if (slot && isGood(*slot)) good.push_back(slot.get());
        return good.empty() ? nullptr : good[size_t(game.RandomRange(0, int(good.size())))];
    };
    if (Slot* slot = pick([&](const Slot& slot) { return IsPlain(slot) && IsUsable(slot, powerup); })) return slot;
    if (Slot* slot = pick([&](const Slot& slot) { return IsUsable(slot, powerup); })) return slot;
    return pick([](const Slot& slot) { return !slot.isPowerupReplacementSuspended(); });
}

PlacePowerupAction::PlacePowerupAction(Match3Game& game, Parameters given)
    : game(game), parameters(std::move(given)), slot(parameters.slotWhereToPlacePowerup) {
    if (!slot) slot = GetSlotThatCanBeReplacedWithPowerup(game, parameters.powerup);
    lockContainer
        .NewLock(isPowerupReplacementSuspended | isDestroySuspended | isSlotGravitySuspended | isSlotMatchingSuspended |
                 isAvailableForDiscoBombSuspended | isAvailableForSeekingMissileSuspended)
        .LockSlot(slot);
}

BoardAction::Routine PlacePowerupAction::Play() {
    if (!slot) co_return;
    co_await Wait(parameters.initialDelay);
    if (slot->chip()) slot->chip()->RemoveFromGame();
    if (parameters.internalAnimation) {
        const engine::Ref<Chip> powerup = game.CreatePowerupInSlot(*slot, parameters.powerup);
        powerup->carriesCoins = parameters.addCoins;
        game.show.CreateParticles(PositionType::BombCreate, slot->localPositionOfCenter());
        co_await Over(place->durationForPowerup, [&](float part) {
            if (!powerup) return;
            const float eased = place->powerupCurve.At(part);
            powerup->transform.localScale = Vec2(glm::mix(place->startScale, 1.f, eased));
            powerup->transform.alpha = glm::mix(place->startAlpha, 1.f, glm::clamp(eased, 0.f, 1.f));
        });
    } else {
        Effects::CreatePowerup(game, *slot, parameters.powerup, {}, parameters.addCoins);
    }
    lockContainer.UnlockAll();
    if (parameters.onComplete) parameters.onComplete();
}

// --- out of a hat ---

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
    const auto view = game.show.Fly(chipType, start);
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
    const Vec2 from = view->transform.localPosition;
    co_await Over(settings.travelDuration, [&](float part) {
        view->transform.localPosition = glm::mix(from, target, settings.travelCurve.At(part));
    });
    view->RemoveFromGame();
    lockContainer.UnlockAll();
    game.board->actionManager.Add<PlacePowerupAction>(
        game, PlacePowerupAction::Parameters{
                  .powerup = chipType, .slotWhereToPlacePowerup = &destinationSlot, .internalAnimation = true});
}

}  // namespace QzMatch3
