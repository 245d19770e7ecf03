/*
 * Lists the moves that use powerups on the board and scores what they would destroy. One half
 * deals with a single powerup, tapped or swapped with a neighbour that is no powerup, the other
 * with two pieces swapped into each other. Fill walks the slots of the board and stores pointers
 * to them; GetActionScore then finds the slots that a move hits and adds up what the goals give
 * for them. Combines read the chips anew from their slots, so the lists have to be filled again
 * once the board has changed.
 */
#include "game/match3_classic/model/PowerupMoves.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

namespace {
// Enough to rule out a combine; a powerup used by itself also needs matching to be allowed in its
// slot.
constexpr Flags keepsFromMoving = Flag::isSlotGravitySuspended | Flag::isSlotSwapSuspended;

bool IsFree(const Slot& slot, Flags flags) { return !(slot.ComponentFlags() | slot.LockFlags()).HasAny(flags); }
/// A powerup that can be set off by itself.
bool IsValidPowerupInSlot(const Slot& slot) {
    return slot.chip() && slot.chip()->canBeTappedToActivate() &&
           IsFree(slot, keepsFromMoving | Flag::isSlotMatchingSuspended);
}
bool IsValidSpaceToSwapPowerup(const Slot& slot) {
    // A neighbour with a powerup is left to the combines. A slot without a chip passes, so a
    // powerup may also be swapped into an empty place.
    return !(slot.chip() && slot.chip()->isPowerup()) && IsFree(slot, keepsFromMoving | Flag::isSlotMatchingSuspended);
}
bool HasCarpet(const Slots& area) {
    // One such slot is enough for the whole area, as the answer is passed on when each slot of it
    // is scored. An empty area has no carpet.
    return std::any_of(area.begin(), area.end(), [](const Slot* slot) { return slot->canCarpetSpreadFromHere(); });
}
}  // namespace

// --- one powerup ---

void PowerupActivations::Fill(const Match3Game& game) {
    powerups.clear();
    for (const auto& slot : game.board->slots) {
        if (!slot || !IsValidPowerupInSlot(*slot)) continue;
        const ChipType type = slot->chip()->chipType;
        // This entry, with no slot to swap to, is the tap. A powerup with four suitable neighbours
        // gives five entries in all.
        powerups.push_back({slot.get(), type});
        for (Slot* neighbour : slot->neigbourSlots())
            if (IsValidSpaceToSwapPowerup(*neighbour) && !slot->isSwipeSuspendedTo(*neighbour))
                powerups.push_back({slot.get(), type, neighbour});
    }
}

std::vector<PowerupActivations::PowerupActivation> PowerupActivations::CreatePotentialActivations(ChipType chipType,
                                                                                                  Slot& slot) {
    // The type comes from the caller, so the chip that lies in the slot now is not looked at.
    std::vector<PowerupActivation> activations{{&slot, chipType}};
    for (Slot* neighbour : slot.neigbourSlots())
        if (IsValidSpaceToSwapPowerup(*neighbour)) activations.push_back({&slot, chipType, neighbour});
    return activations;
}

ActionScore PowerupActivations::PowerupActivation::GetActionScore(Match3Game& game, const Match3Goals& goals) const {
    // A tap goes off where the powerup lies, a swap where the powerup ends up.
    const Slots area = game.GetAreaOfEffect(powerupType, (isTap() ? powerupSlot : exchangeSlot)->position);
    const bool hasCarpet = HasCarpet(area);
    // A missile has one goal to its credit before its area is counted.
    ActionScore score{.goalsCount = powerupType == ChipType::SeekingMissle};
    // After a swap the other piece lies where the powerup was, so the slot swapped to is scored
    // together with the powerup's slot. For a tap exchangeSlot is null and equals no slot of the
    // area.
    for (const Slot* slot : area)
        score += slot == exchangeSlot
                     ? goals.ActionScoreForDestroyingSwitchingSlots(exchangeSlot, powerupSlot, hasCarpet)
                     : goals.ActionScoreForDestroyingSlot(slot, hasCarpet);
    return score;
}

// --- two of them ---

void PowerupCombines::Fill(const Match3Game& game) {
    combines.clear();
    for (const auto& slot : game.board->slots) {
        // Suspended matching does not matter here, unlike for a powerup used by itself.
        if (!slot || !slot->chip() || !slot->chip()->isPowerup() || !IsFree(*slot, keepsFromMoving)) continue;
        const bool isDisco = slot->chip()->chipType == ChipType::DiscoBall;
        for (Slot* neighbour : slot->neigbourSlots()) {
            const Chip* other = neighbour->chip();
            if (!other || !IsFree(*neighbour, keepsFromMoving) || slot->isSwipeSuspendedTo(*neighbour)) continue;
            // A piece that is no powerup counts only beside a disco ball, and only if it can match
            // by colour. Such a pair is found from the side of the ball alone, since the outer
            // loop passes over ordinary chips.
            if (!other->isPowerup() && !(isDisco && other->canFormColorMatches())) continue;
            if (isDisco && neighbour->isLockedForDiscoBomb()) continue;
            combines.push_back({slot.get(), neighbour});
            if (!isDisco) combines.push_back({neighbour, slot.get()});
        }
    }
}

std::vector<const PowerupCombines::PowerupCombine*> PowerupCombines::FilterCombines(CombineType combineType) const {
    // The pointers lead into combines, so they hold only until that list is changed or filled
    // again.
    std::vector<const PowerupCombine*> found;
    for (const PowerupCombine& combine : combines)
        if (combine.combineType() == combineType) found.push_back(&combine);
    return found;
}

PowerupCombines::CombineType PowerupCombines::PowerupCombine::combineType() const {
    // Both slots must still have their chips: the type is not stored but read from them at each
    // call.
    return CombineTypeOf(powerupSlot->chip()->chipType, exchangeSlot->chip()->chipType);
}

PowerupCombines::CombineType PowerupCombines::CombineTypeOf(ChipType one, ChipType other) {
    // Counting makes the order of the two pieces irrelevant: a bomb and a rocket give bombs = 1
    // and rockets = 1 either way round.
    const auto count = [&](ChipType type) { return (one == type) + (other == type); };
    const int missles = count(ChipType::SeekingMissle), bombs = count(ChipType::Bomb),
              discos = count(ChipType::DiscoBall);
    // Both directions count as one kind, so a horizontal and a vertical rocket give 2 and make a
    // DoubleRocket.
    const int rockets = count(ChipType::HorizontalRocket) + count(ChipType::VerticalRocket);
    if (missles == 2) return CombineType::DoubleSeekingMissle;
    if (rockets == 2) return CombineType::DoubleRocket;
    if (bombs == 2) return CombineType::DoubleBomb;
    if (discos == 2) return CombineType::DoubleDiscoBall;
    // With the doubles gone, two different kinds are left and at most one test below can hold. A
    // rocket and an ordinary chip fail them all and end as Unknown.
    if (discos && count(ChipType::Chip)) return CombineType::DiscoBallColor;
    if (discos && missles) return CombineType::DiscoBallSeekingMissle;
    if (discos && rockets) return CombineType::DiscoBallRocket;
    if (discos && bombs) return CombineType::DiscoBallBomb;
    if (missles && rockets) return CombineType::RocketSeekingMissle;
    if (rockets && bombs) return CombineType::RocketBomb;
    if (missles && bombs) return CombineType::BombSeekingMissle;
    return CombineType::Unknown;
}

Slots PowerupCombines::PowerupCombine::AffectedSlots(Match3Game& game, Match3Goals& goals) const {
    const IntVector2 center = exchangeSlot->position;
    const Chip* chips[] = {powerupSlot->chip(), exchangeSlot->chip()};
    const auto has = [&](ChipType type) { return chips[0]->chipType == type || chips[1]->chipType == type; };
    Slots area;
    const auto add = [&](const Slots& slots) { area.insert(area.end(), slots.begin(), slots.end()); };
    switch (combineType()) {
        case CombineType::Unknown: break;
        case CombineType::DoubleSeekingMissle: return game.GetSeekingMissleArea(center);
        case CombineType::DoubleRocket: return game.GetCross(center, 0);
        case CombineType::RocketBomb: return game.GetCross(center, 1);
        case CombineType::DoubleBomb: return game.GetArea(center, 3);
        case CombineType::DoubleDiscoBall: return game.GetAllPlayingSlots();
        case CombineType::DiscoBallColor:
            // The comparison serves as the index of the piece that is not the ball: 1 if the ball
            // is dragged, 0 if the chip is.
            return game.SlotsInDiscoBallDestroy(chips[chips[0]->chipType == ChipType::DiscoBall]->itemColor, false);
        case CombineType::DiscoBallSeekingMissle:
        case CombineType::DiscoBallRocket:
        case CombineType::DiscoBallBomb: {
            // For a rocket this says Bomb but is not used, as the loop then adds lines instead.
            const ChipType type = has(ChipType::SeekingMissle) ? ChipType::SeekingMissle : ChipType::Bomb;
            // Rockets alternate whichever way the swapped one points: the first and third slots
            // clear their rows, the second and fourth their columns.
            bool isRow = true;
            for (const Slot* slot : game.SlotsInDiscoBallDestroy(game.BestItemColorForDiscoBomb(true), true)) {
                if (combineType() != CombineType::DiscoBallRocket)
                    add(game.GetAreaOfEffect(type, slot->position));
                else
                    add(isRow ? game.GetHorizontalLine(slot->position) : game.GetVerticalLine(slot->position));
                isRow = !isRow;
            }
            break;
        }
        case CombineType::RocketSeekingMissle:
        case CombineType::BombSeekingMissle: {
            add(game.GetSeekingMissleArea(center));
            const Slots& targets = goals.BestSlotsForSeekingMissle(game, *exchangeSlot);
            const ChipType carried = has(ChipType::HorizontalRocket) ? ChipType::HorizontalRocket
                                     : has(ChipType::VerticalRocket) ? ChipType::VerticalRocket
                                                                     : ChipType::Bomb;
            // Without a target only the area around the swap counts. Otherwise the carried powerup
            // goes off at the first target.
            if (!targets.empty()) add(game.GetAreaOfEffect(carried, targets[0]->position));
        }
    }
    return area;
}

ActionScore PowerupCombines::PowerupCombine::GetActionScore(Match3Game& game, Match3Goals& goals) const {
    const CombineType type = combineType();
    const Slots area = AffectedSlots(game, goals);
    ActionScore score;
    if (type == CombineType::DoubleSeekingMissle) score.goalsCount = 3;
    // One goal for each slot that the ball picks, found by the same call as in AffectedSlots so
    // that both agree: nine slots start the score at 9.
    if (type == CombineType::DiscoBallSeekingMissle)
        score.goalsCount = int(game.SlotsInDiscoBallDestroy(game.BestItemColorForDiscoBomb(true), true).size());
    const bool hasCarpet = HasCarpet(area);
    // AffectedSlots does not remove repeats, so a slot that two areas share is scored twice.
    for (const Slot* slot : area)
        score += goals.ActionScoreForDestroyingSlot(slot, hasCarpet, type == CombineType::DiscoBallColor);
    return score;
}

}  // namespace QzMatch3
