/*
 * Carries a swap from the movement of the chips to its consequences. SwapToMatchAction first asks
 * whether actions were prepared for the swap; if not, two powerups go to Mix and anything else to
 * Exchange, which looks for matches and may send the chips back. SwapChipsAction only moves
 * pictures, and Show runs it as a separate action and waits for its callback. The locks on both
 * slots are held while chips travel and are given up before matches, blasts or prepared actions
 * begin. ShowSwapNotPossibleAction stands apart and never changes what a slot holds.
 */
#include "game/match3_classic/actions/SwapActions.h"

#include "game/match3_classic/actions/DiscoBallActions.h"
#include "game/match3_classic/actions/Effects.h"
#include "game/match3_classic/actions/RocketActions.h"
#include "game/match3_classic/actions/SeekingMissileAction.h"
#include "game/match3_classic/input/AffectorSettings.h"

namespace QzMatch3 {

using engine::Ref;
using engine::Vec2;

namespace {
SettingsPart<SwapChipsAction::Settings> move{&Match3Settings::swapChipsActionSettings};
SettingsPart<SwapToMatchAction::Settings> swap{&Match3Settings::swapToMatchActionSettings};
SettingsPart<ShowSwapNotPossibleAction::Settings> refused{&Match3Settings::showSwapNotPossibleActionSettings};
// Two missiles mixed launch three, and two bombs mixed make one explosion of radius 4.
constexpr int missilesOfTwo = 3, radiusOfTwoBombs = 4;

// The displacement is kept in three places: the slot, its integrator and the chip. They are zeroed
// together, and the previous offset too, so that no old value brings the chip out of place again.
void ClearDisplacement(Slot& slot) {
    slot.offsetPosition = slot.prevOffsetPosition = {0, 0};
    slot.positionIntegrator.SetPosition({0, 0});
    if (slot.chip()) slot.chip()->transform.slotOffsetPosition = {0, 0};
}
}  // namespace

// --- what is seen ---

SwapChipsAction::SwapChipsAction(SwapChipsParams params) : chipParams_(std::move(params)) {
    // Taken in the constructor, so the chips can neither fall nor match between the creation of
    // the action and the end of the movement in Play.
    lockContainer.NewLock(isSlotGravitySuspended | isSlotMatchingSuspended)
        .LockSlots({chipParams_.slot1, chipParams_.slot2});
}

void SwapChipsAction::SetBrightness(const Slot& slot, float brightness) {
    if (slot.chip()) slot.chip()->transform.SetBrightness(brightness);
}

// The chips and both ends of their ways are gathered before the first wait. The movement then
// follows these chips, held by Ref, and doesn't look into the slots again until it ends.
BoardAction::Routine SwapChipsAction::Play() {
    const SwapChipsParams& params = chipParams_;
    struct Way {
        Ref<Chip> chip;
        Vec2 from, to;
    };
    std::vector<Way> ways;
    const auto add = [&](const Slot& slot, const Slot& other, IntVector2 specific) {
        // A specific position wins over switchSlots, and with neither the chip goes to the centre
        // of its own slot. With slots at (2,3) and (3,3), switchSlots sends the first chip to
        // (3,3); without flags it returns to (2,3).
        const IntVector2 to = params.moveToSpecificPos ? specific : params.switchSlots ? other.position : slot.position;
        if (Chip* chip = slot.chip())
            ways.push_back({chip, chip->transform.localPosition, slot.game.LocalPositionOfCenter(to)});
        SetBrightness(slot, move->brightness);
    };
    add(*params.slot1, *params.slot2, params.positionToMoveSlot1);
    add(*params.slot2, *params.slot1, params.positionToMoveSlot2);
    // With two empty slots there is nothing to show, so the duration is 0, but the unlocking and
    // the callback below still happen.
    co_await Over(ways.empty() ? 0 : move->duration, [&](float part) {
        for (const Way& way : ways)
            way.chip->transform.localPosition = glm::mix(way.from, way.to, move->moveCurve.At(part));
    });
    // The locks go before the callback, so whoever waits for the end no longer finds them on the
    // slots.
    lockContainer.UnlockAll();
    SetBrightness(*params.slot1, 1);
    SetBrightness(*params.slot2, 1);
    params.CallOnComplete();
}

// --- the chips of a move ---

using PowerupList = SwapToMatchAction::PowerupList;

// Null is ignored, so an empty slot adds nothing. The two tests are independent: a chip may enter
// one list, both or neither.
void PowerupList::Add(Chip* chip) {
    if (chip && chip->isPowerup()) powerupList.push_back(chip);
    if (chip && chip->canFormColorMatches()) coloredChips.push_back(chip);
}
int PowerupList::CountChipType(ChipType type) const {
    return int(std::ranges::count(powerupList, type, [](const auto& chip) { return chip->chipType; }));
}
Ref<Chip> PowerupList::PowerupOfType(ChipType type) const {
    const auto found = std::ranges::find_if(powerupList, [&](const auto& chip) { return chip->chipType == type; });
    return found == powerupList.end() ? nullptr : *found;
}
// Null when there is no powerup of a different type. For a disco ball and a bomb, asking with
// DiscoBall gives the bomb, whichever was added first.
Ref<Chip> PowerupList::OtherPowerup(ChipType type) const {
    const auto found = std::ranges::find_if(powerupList, [&](const auto& chip) { return chip->chipType != type; });
    return found == powerupList.end() ? nullptr : *found;
}
bool PowerupList::isMixingDiscoBallWithColorElement() const {
    return CountChipType(ChipType::DiscoBall) == 1 && coloredChips.size() == 1;
}
bool PowerupList::isContainingSingleActivateablePowerup() const {
    return powerupList.size() == 1 && FirstPowerup()->canBeTappedToActivate();
}
// Each of the three cases needs at least one powerup, so after a true answer FirstPowerup may be
// called; on an empty list it may not.
bool PowerupList::isActivatingPowerup() const {
    return isMixingPowerups() || isMixingDiscoBallWithColorElement() || isContainingSingleActivateablePowerup();
}

// --- the move ---

SwapToMatchAction::SwapToMatchAction(SwapActionProperties properties)
    : swapProperties_(std::move(properties)),
      slot1(*swapProperties_.slot1),
      slot2(*swapProperties_.slot2),
      game(slot1.game),
      swapParams_(std::make_shared<SwapParams>(slot1.position, slot2.position,
                                               swapProperties_.switchSlotsArgument.affectorExport())),
      slotLock_(lockContainer.NewLock(isSlotGravitySuspended | isChipGravitySuspended | isDestroySuspended |
                                      isSlotMatchingSuspended)) {
    // Locked from construction, so nothing can fall, match or be destroyed here before Play runs.
    // The lock is kept as a member because Exchange releases it and may take it again for the way
    // back.
    slotLock_.LockSlots({&slot1, &slot2});
}

// The callback writes to a local flag in this coroutine, so Show must not end before it has been
// called. It also replaces any onComplete that the caller has set.
BoardAction::Routine SwapToMatchAction::Show(SwapChipsAction::SwapChipsParams params) {
    bool isThere = false;
    params.onComplete = [&] { isThere = true; };
    game.board->actionManager.Add<SwapChipsAction>(std::move(params));
    while (!isThere) co_await NextStep();
}

BoardAction::Routine SwapToMatchAction::Play() {
    // Prepared actions take the place of the whole swap: no chips are exchanged and no matches are
    // sought here.
    if (InputAffectorExport& prepared = *swapParams_->affectorExport(); prepared.hasActions()) {
        // The lock suspends destruction, so it must be gone before the prepared actions reach
        // these slots.
        slotLock_.UnlockAll();
        game.OnUserMadeMove();
        prepared.ExecuteActions();
        co_return;
    }
    slot1.light.AddLight(swap->slot1LightIntensity);
    slot2.light.AddLight(swap->slot2LightIntensity);
    // Sorted before anything moves. The list holds the chips and not the slots, so it stays right
    // after they change places, and it lives here until the awaited routine is done with it.
    PowerupList powerups;
    powerups.Add(slot1.chip());
    powerups.Add(slot2.chip());
    if (powerups.isMixingPowerups())
        co_await Mix(powerups);
    else
        co_await Exchange(powerups);
    // Reached after a refused swap too. If SetOff has passed the bolts on to a disco ball, they
    // were already moved out of the properties.
    DiscoBallAffector::RemoveFromGame(swapProperties_.bolts);
}

// Changes the contents of the slots first and judges afterwards: a match or a powerup makes it a
// move, otherwise the change is undone.
BoardAction::Routine SwapToMatchAction::Exchange(const PowerupList& powerups) {
    const bool isInstant = swapProperties_.isInstant,
               isAlreadySwitched = swapProperties_.switchSlotsArgument.isAlreadySwitched;
    // When the chips were switched beforehand, showing and switching again would put them back.
    if (!isAlreadySwitched) {
        if (!isInstant) co_await Show({.slot1 = &slot1, .slot2 = &slot2, .switchSlots = true});
        Slot::SwitchChips(&slot1, &slot2, true);
    }
    // The lock suspends matching, so it is released before the search.
    slotLock_.UnlockAll();

    const Matches& matches = game.board->findMatchesOutside.FindAllMatches();
    // Begins with both slots, so they are cleared below even if only one of them is in a match. A
    // slot may be listed twice, which does no harm, as clearing it again changes nothing.
    Slots allSlotsInMatch{&slot1, &slot2};
    bool hasMatch = false;
    for (const Slot* slot : {&slot1, &slot2})
        if (Island* island = matches.GetIsland(slot->position)) {
            // Sets both: the island is marked as made by a swap before ProcessMatches gets it, and
            // one such island is enough for a match.
            hasMatch = island->isFromSwap = true;
            allSlotsInMatch.insert(allSlotsInMatch.end(), island->allSlots().begin(), island->allSlots().end());
        }
    // A refused swap leaves before OnUserMadeMove. Chips that came already switched stay where
    // they are.
    if (!hasMatch && !powerups.isActivatingPowerup()) {
        if (isAlreadySwitched) co_return;
        slotLock_.LockSlots({&slot1, &slot2});
        // The contents go back first. Show then has no target flags, so it brings each chip to the
        // centre of the slot that holds it again.
        Slot::SwitchChips(&slot1, &slot2, isInstant);
        if (!isInstant) co_await Show({.slot1 = &slot1, .slot2 = &slot2});
        co_return;
    }
    if (isInstant)
        for (Slot* slot : allSlotsInMatch) ClearDisplacement(*slot);
    game.OnUserMadeMove();

    // The match lets pieces fall at once, but a powerup goes off where it was put.
    Lock& stay = lockContainer.NewLock(isSlotGravitySuspended);
    // The powerup's slot is read after the switch, so this is its new place. Without a powerup the
    // lock holds no slot and releasing it does nothing.
    if (powerups.isActivatingPowerup()) stay.LockSlot(powerups.FirstPowerup()->slot);
    if (hasMatch) game.ProcessMatches(matches, swapParams_);
    stay.UnlockAll();
    SetOff(powerups);
}

void SwapToMatchAction::SetOff(const PowerupList& powerups) {
    if (!powerups.isActivatingPowerup()) return;
    const Ref<Chip>& powerup = powerups.FirstPowerup();
    // The match processed just before may have taken the powerup off the board.
    if (!powerup || !powerup->slot) return;
    // Tested first, so the part below gets only a disco ball that can't be activated by a tap,
    // together with one coloured chip. That is why mixingColor has a chip to ask.
    if (powerups.isContainingSingleActivateablePowerup())
        return powerup->slot->OnDestroySlot({.isFromSwap = true, .swapParams = swapParams_});
    DiscoParams disco{.originBomb = powerup,
                      .isInstant = swapProperties_.isInstant,
                      .bolts = std::move(swapProperties_.bolts),
                      .affectorDuration = swapProperties_.switchSlotsArgument.affectorDuration};
    disco.InitWithItemColor(*powerup->slot, powerups.mixingColor(), false);
    game.board->actionManager.Add<DiscoBallDestroyAction>(std::move(disco));
}

/// Two powerups meet in the second slot and make something bigger.
BoardAction::Routine SwapToMatchAction::Mix(const PowerupList& powerups) {
    // Asked before the chips move or leave the game; one of the two slots is enough.
    const bool isHavingCarpet = slot1.canCarpetSpreadFromHere() || slot2.canCarpetSpreadFromHere();
    if (swapProperties_.isInstant) {
        // The list keeps the order of adding: chip 0 came from slot1 and chip 1 from slot2.
        powerups.powerupList[0]->transform.localPosition = slot2.localPositionOfCenter();
        powerups.powerupList[1]->transform.localPosition = slot1.localPositionOfCenter();
        ClearDisplacement(slot1);
        ClearDisplacement(slot2);
    } else {
        // Only the pictures meet in the second slot. The contents are not switched, so each chip
        // still belongs to its own slot.
        co_await Show({.slot1 = &slot1,
                       .slot2 = &slot2,
                       .moveToSpecificPos = true,
                       .positionToMoveSlot1 = slot2.position,
                       .positionToMoveSlot2 = slot2.position});
    }
    game.show.CreateParticles(PositionType::BombCombine, slot2.localPositionOfCenter());
    // Has to come before StartMix, which in several cases takes both chips out of the game.
    for (const auto& chip : powerups.powerupList) game.AddCollectChip(*chip);
    slotLock_.UnlockAll();  // first, or the blast would spare the slots where it begins
    StartMix(powerups, isHavingCarpet);
    game.OnUserMadeMove();
}

// Missiles, double bombs and double disco balls remove both chips at once and leave only the
// effect. The rocket cases and the last one hand the chips to the new action instead, so they must
// not be removed here.
void SwapToMatchAction::StartMix(const PowerupList& powerups, bool isHavingCarpet) {
    const std::vector<Ref<Chip>>& both = powerups.powerupList;
    const auto removeBoth = [&] {
        for (const auto& chip : both) chip->RemoveFromGame();
    };
    ActionManager& actions = game.board->actionManager;
    switch (PowerupCombines::CombineTypeOf(both[0]->chipType, both[1]->chipType)) {
        using enum PowerupCombines::CombineType;
        case DoubleSeekingMissle:
            removeBoth();
            actions.Add<ComboSeekingMissileAction>(game, slot2, missilesOfTwo, isHavingCarpet);
            return;
        case RocketSeekingMissle:
        case BombSeekingMissle: {
            // Finds the rocket or bomb whichever slot it came from, and reads its type before the
            // chips are removed.
            const ChipType carried = powerups.OtherPowerup(ChipType::SeekingMissle)->chipType;
            removeBoth();
            return Effects::LaunchMissile(game, {.startSlot = &slot2,
                                                 .otherChipType = carried,
                                                 .doCrossExplosion = true,
                                                 .isHavingCarpet = isHavingCarpet});
        }
        case DoubleRocket:
        case RocketBomb: {
            // Two rockets count 2 and clear one row and one column; a rocket with a bomb counts 1
            // and clears three of each.
            const bool isWide = powerups.CountChipTypes(ChipType::HorizontalRocket, ChipType::VerticalRocket) == 1;
            actions.Add<FlyCrossRocketAction>(
                game,
                FlyCrossRocketAction::FlyParams{.originPosition = slot2.position,
                                                .rows = isWide ? 3 : 1,
                                                .columns = isWide ? 3 : 1,
                                                .useDelayBetweenRowsAndColumns = isWide,
                                                .isHavingCarpet = isHavingCarpet,
                                                .bombChips = both,
                                                .affectorExport = isWide ? swapParams_->affectorExport() : nullptr});
            return;
        }
        case DoubleBomb:
            removeBoth();
            return Effects::Explode(game, {.position = slot2.position, .radius = radiusOfTwoBombs});
        case DoubleDiscoBall:
            removeBoth();
            // The longer side reaches across the board from any slot: at 9 by 7 the radius is 9,
            // while the farthest slot is at most 8 away along an axis.
            return Effects::Explode(game, {.position = slot2.position,
                                           .radius = std::max(game.board->size.x, game.board->size.y),
                                           .isHavingCarpet = isHavingCarpet});
        default: {
            // Needs exactly one disco ball in the pair, as both results are used without a check.
            // A new kind of combination therefore needs its own case above.
            const Ref<Chip> ball = powerups.PowerupOfType(ChipType::DiscoBall),
                            other = powerups.OtherPowerup(ChipType::DiscoBall);
            DiscoParams disco{
                .originBomb = ball, .otherBomb = other, .bombType = other->chipType, .isHavingCarpet = isHavingCarpet};
            // No coloured chip takes part, so the game chooses the colour.
            disco.InitWithItemColor(*ball->lastConnectedSlot, game.BestItemColorForDiscoBomb(true), true);
            game.board->actionManager.Add<DiscoBallDestroyAction>(std::move(disco));
        }
    }
}

// --- one that is refused ---

ShowSwapNotPossibleAction::ShowSwapNotPossibleAction(const SwapChipsParams& params) : chipParams_(params) {
    // Only the leaning chip's slot is locked; the other slot at most wobbles.
    lockContainer.NewLock(isSlotGravitySuspended | isSlotMatchingSuspended).LockSlot(params.slot1);
}

BoardAction::Routine ShowSwapNotPossibleAction::Play() {
    const Slot& slot = *chipParams_.slot1;
    const Ref<Chip> chip(slot.chip());
    const Vec2 way = (chipParams_.positionToMoveSlot1 - slot.position).ToVector2(), home = slot.localPositionOfCenter();
    // Normalized, so the chip leans equally far whatever the distance: a way of (0,-2) becomes
    // (0,-1) times moveDistance. A zero way can't be normalized and leaves the chip at home.
    const Vec2 out = way == Vec2(0) ? home : home + glm::normalize(way) * refused->moveDistance;
    // An empty slot takes no time, yet the other one can still wobble.
    const float duration = chip ? refused->duration : 0;
    const auto place = [&](Vec2 from, Vec2 to, float part) {
        if (chip && chip->slot)
            chip->transform.localPosition = glm::mix(from, to, part);  // a blast may take it meanwhile
    };
    if (chip) chip->transform.SetBrightness(refused->brightness);
    co_await Over(duration, [&](float part) { place(home, out, refused->moveCurve.At(part)); });
    // Wobbles when the chip is farthest out, as if pushed. There may be no slot at that position.
    if (Slot* other = slot.game.GetSlot(chipParams_.positionToMoveSlot1); other && chipParams_.wobble)
        other->Wobble(ChipWobbleSettings());
    co_await Over(duration, [&](float part) { place(out, home, refused->moveOutCurve.At(part)); });
    // The Ref keeps the chip, so its brightness is restored even if it has left the slot.
    if (chip) chip->transform.SetBrightness(1);
}

}  // namespace QzMatch3
