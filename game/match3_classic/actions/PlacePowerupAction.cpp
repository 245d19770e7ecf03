/*
 * Finds a slot for a powerup and puts the powerup there. The constructor settles the slot, asking
 * the filters when none was given, and locks it straight away, so that the choice still holds
 * after the initial delay. Play then clears the slot and either grows the powerup in by itself or
 * leaves that to a CreatePowerupAction. The filters take their slots by value and return what is
 * left, so they can be chained without touching the caller's list.
 */
#include "game/match3_classic/actions/PlacePowerupAction.h"

#include <algorithm>

#include "game/match3_classic/actions/CreatePowerupAction.h"
#include "game/match3_classic/game/SlotPieces.h"

namespace QzMatch3 {

using engine::Vec2;

namespace {
SettingsPart<PlacePowerupAction::Settings> place{&Match3Settings::placePowerupActionSettings};
}  // namespace

using Filter = PlacePowerupAction::ConstraintsFilter;

Slots Filter::GetSlotsThatCanBeReplacedWithPowerup(Slots slots) {
    std::erase_if(slots, [](const Slot* slot) { return !slot->chip() || slot->chip()->chipType != ChipType::Chip; });
    return slots;
}

// A disco ball is used by a swap, so its slot must be free to swap and have at least one neighbour
// that is free too and holds a powerup or a chip that matches by colour.
Slots Filter::GetSwappableSlotsForDiscoBomb(Slots slots) {
    const auto isPartner = [](const Slot* other) {
        return other->chip() && (other->chip()->canFormColorMatches() || other->chip()->isPowerup()) &&
               !other->isSlotSwapSuspended();
    };
    std::erase_if(slots, [&](const Slot* slot) {
        return slot->isSlotSwapSuspended() || std::ranges::none_of(slot->neigbourSlots(), isPartner);
    });
    return GetNoPowerupPlacementSlots(std::move(slots));
}

Slots Filter::GetTappableSlots(Slots slots) {
    std::erase_if(slots, [](const Slot* slot) { return slot->isTapToActivateSuspended(); });
    return GetNoPowerupPlacementSlots(std::move(slots));
}

// An empty slot passes as long as nothing suspends it, so callers must be ready for a slot without
// a chip.
Slots Filter::GetNoPowerupPlacementSlots(Slots slots) {
    std::erase_if(slots, [](const Slot* slot) {
        const Chip* chip = slot->chip();
        const bool isPickup = chip && (chip->isPickupElement() || chip->isFallingPickupElement());
        const bool isOccupied = slot->isCreatePowerupWithThisSlotSuspended();  // by a hat, a pot, a monster or a hole
        const bool isChanging = slot->isDestroySuspended();                    // a swap may still bring a pickup here
        return isPickup || isOccupied || isChanging || slot->isPowerupReplacementSuspended();
    });
    return slots;
}

PlacePowerupAction::Settings& PlacePowerupAction::settings() { return *place; }

// The demands are lowered in three rounds: plain chips where the powerup can be used at once, then
// whatever slot allows that use, then whatever slot permits a placement. The winner is drawn at
// random from the first round that finds something.
Slot* PlacePowerupAction::GetSlotThatCanBeReplacedWithPowerup(Match3Game& game, ChipType powerup) {
    const Slots all = game.GetAllPlayingSlots();
    const auto usable =
        powerup == ChipType::DiscoBall ? Filter::GetSwappableSlotsForDiscoBomb : Filter::GetTappableSlots;
    Slots candidates = usable(Filter::GetSlotsThatCanBeReplacedWithPowerup(all));
    if (candidates.empty()) candidates = usable(all);
    if (candidates.empty()) candidates = Filter::GetNoPowerupPlacementSlots(all);
    return candidates.empty() ? nullptr : candidates[size_t(game.RandomRange(0, int(candidates.size())))];
}

PlacePowerupAction::PlacePowerupAction(Match3Game& game, Parameters given)
    : game(game), parameters(std::move(given)), slot(parameters.slotWhereToPlacePowerup) {
    if (!slot) slot = GetSlotThatCanBeReplacedWithPowerup(game, parameters.powerup);
    // Two of these flags are what GetNoPowerupPlacementSlots tests, so another placement that
    // searches during the delay passes over this slot.
    lockContainer
        .NewLock(isPowerupReplacementSuspended | isDestroySuspended | isSlotGravitySuspended | isSlotMatchingSuspended |
                 isAvailableForDiscoBombSuspended | isAvailableForSeekingMissileSuspended)
        .LockSlot(slot);
}

BoardAction::Routine PlacePowerupAction::Play() {
    if (slot) {
        co_await Wait(parameters.initialDelay);
        // The chip is looked up after the delay, and there may be none, since the later rounds of
        // the search accept empty slots.
        if (slot->chip()) slot->chip()->RemoveFromGame();
        if (parameters.internalAnimation)
            co_await GrowIn();
        else
            game.board->actionManager.Add<CreatePowerupAction>(
                game, CreatePowerupAction::CreateParams{slot->position, parameters.powerup, parameters.addCoins});
    }
    // The locks open before the callback runs, so that it finds the slot free again.
    lockContainer.UnlockAll();
    if (parameters.onComplete) parameters.onComplete();
}

BoardAction::Routine PlacePowerupAction::GrowIn() {
    const engine::Ref<Chip> powerup = SlotPieces::CreatePowerupInSlot(*slot, parameters.powerup);
    powerup->carriesCoins = parameters.addCoins;
    const auto sparkle = [&] { game.show.CreateParticles(PositionType::BombCreate, slot->localPositionOfCenter()); };
    sparkle();
    bool hasSparkledAgain = false;
    co_await Over(place->durationForPowerup, [&](float part) {
        // The exchange lets this burst play once, at the first step past the threshold.
        if (part > place->normalizedTimeForParticles && !std::exchange(hasSparkledAgain, true)) sparkle();
        const float eased = place->powerupCurve.At(part);
        // With a start scale of 2 and a start alpha of 0, an eased value of 0.5 gives scale 1.5
        // and alpha 0.5. The scale may overshoot with the curve (1.2 gives 0.8), but alpha is
        // clamped.
        powerup->transform.localScale = Vec2(glm::mix(place->startScale, 1.f, eased));
        powerup->transform.SetAlpha(glm::mix(place->startAlpha, 1.f, glm::clamp(eased, 0.f, 1.f)));
    });
    if (place->durationForPowerup <= 0) powerup->transform.ShowPlain();
    // A part that ends at 1 does not pass a threshold of 1 or more, so the second burst is made up
    // for here.
    if (place->normalizedTimeForParticles >= 1) sparkle();
}

}  // namespace QzMatch3
