/*
 * Finds the swaps that would complete a line or a square, and rates them. FindPotentialMatches
 * takes a snapshot of the game's board, and the Check methods turn it into sets: places of one
 * colour, one place missing, and the neighbours that could be swapped into it. AddMove then
 * gathers the sets that one swap completes into a move, and the mix of sets decides which powerup
 * it creates. The scores read the live game, while the search reads only the snapshot.
 */
#include "game/match3_classic/model/PotentialMatches.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

// --- a line or a square ---

bool PotentialMatches::SlotsSet::MatchingSlotsContains(IntVector2 position) const {
    return std::ranges::count(sameColorSlots(), position) > 0;
}
bool PotentialMatches::SlotsSet::SwipeSlotsContains(IntVector2 position) const {
    return std::ranges::count(slotsThatCanSwipeToMatch(), position) > 0;
}
// One place in the match that can spread carpet is enough, be it the missing one or one of the
// same colour. The place the chip is swapped from is not asked.
bool PotentialMatches::SlotsSet::HasCarpet(const Match3Game& game) const {
    const auto isOnCarpet = [&](IntVector2 position) {
        const Slot* slot = game.GetSlot(position);
        return FindMatches::CanParticipateInMatch(slot) && slot->canCarpetSpreadFromHere();
    };
    return isOnCarpet(positionOfSlotMissingForMatch) || std::ranges::any_of(sameColorSlots(), isOnCarpet);
}

// --- a move ---

int PotentialMatches::CompoundSlotsSet::CountOfType(ConnectionType type) const {
    return int(std::count_if(slotsSets.begin(), slotsSets.end(),
                             [&](const SlotsSet& set) { return set.connectionType == type; }));
}
// The tests run in this order, so a move that passes several of them counts as the first.
PotentialMatches::MatchType PotentialMatches::CompoundSlotsSet::matchType() const {
    if (isDiscoBall()) return MatchType::DiscoBall;
    if (isBomb()) return MatchType::Bomb;
    if (isRocket()) return MatchType::Rocket;
    return isSeekingMissle() ? MatchType::SeekingMissle : MatchType::Match;
}
ChipType PotentialMatches::CompoundSlotsSet::createdPowerup() const {
    switch (matchType()) {
        case MatchType::DiscoBall: return ChipType::DiscoBall;
        case MatchType::Bomb: return ChipType::Bomb;
        case MatchType::Rocket:
            // Four in a row show up as two overlapping lines of three. With places 0, 1 and 3
            // alike and 2 missing, the sets 0-2 and 1-3 are both horizontal, which gives the
            // horizontal rocket.
            return CountOfType(ConnectionType::Horizontal) > 1 ? ChipType::HorizontalRocket : ChipType::VerticalRocket;
        case MatchType::SeekingMissle: return ChipType::SeekingMissle;
        default: return ChipType::RandomChip;
    }
}

bool PotentialMatches::CompoundSlotsSet::HasCarpet(const Match3Game& game) const {
    return std::ranges::any_of(slotsSets, [&](const SlotsSet& set) { return set.HasCarpet(game); });
}
// The carpet is judged once for the whole move: if any of its sets touches carpet, the places of
// all its sets are scored as spreading it.
ActionScore PotentialMatches::CompoundSlotsSet::GetActionScore(const Match3Game& game, const Match3Goals& goals) const {
    ActionScore score{.powerupsCreated = matchType() != MatchType::Match};
    const bool hasCarpet = HasCarpet(game);
    for (const SlotsSet& set : slotsSets) {
        score += goals.ActionScoreForDestroyingSwitchingSlots(game.GetSlot(set.positionOfSlotMissingForMatch),
                                                              game.GetSlot(swipeSlot), hasCarpet, true);
        for (const IntVector2 position : set.sameColorSlots())
            score += goals.ActionScoreForDestroyingSlot(game.GetSlot(position), hasCarpet, true);
    }
    return score;
}

ActionScore PotentialMatches::CompoundSlotsSet::GetPowerupScore(Match3Game& game) const {
    if (matchType() == MatchType::Match) return {};
    // A disco ball gets a fixed score instead of having its activations tried.
    if (isDiscoBall()) return {.goalsCount = 20, .obstaclesDestroyed = 20};
    ActionScore best;
    for (const auto& activation : PowerupActivations::CreatePotentialActivations(
             createdPowerup(), *game.GetSlot(positionOfSlotMissingForMatch()))) {
        const ActionScore score = activation.GetActionScore(game, game.goals);
        // The two maxima are taken apart and may come from different activations: scores of 3
        // goals with 1 obstacle and 1 goal with 4 obstacles give 3 and 4.
        best.goalsCount = std::max(best.goalsCount, score.goalsCount);
        best.obstaclesDestroyed = std::max(best.obstaclesDestroyed, score.obstaclesDestroyed);
    }
    return best;
}

// --- the search ---

void PotentialMatches::Clear() {
    // All four belong together: places in matches left over from an earlier board would make the
    // checks skip lines on the new one.
    board_.slots.clear();
    placesInMatch_.clear();
    setsThatCanFormMatches_.clear();
    matchesList.clear();
}

void PotentialMatches::FindPotentialMatches(const Match3Game& game) {
    boardNow_.Init(game);
    if (boardNow_ == board_) return;  // and so are the moves
    // Clear must run before the swap, or it would empty the snapshot just taken.
    Clear();
    std::swap(board_, boardNow_);
    const IntVector2 size = board_.size;
    // Lines are checked before squares, so a square that touches a finished line is left out, and
    // AddMove finds the line sets ahead of the square ones.
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x + 2 < size.x; ++x) CheckLine({x, y}, IntVector2::right);
    for (int x = 0; x < size.x; ++x)
        for (int y = 0; y + 2 < size.y; ++y) CheckLine({x, y}, IntVector2::up);
    for (int x = 0; x + 1 < size.x; ++x)
        for (int y = 0; y + 1 < size.y; ++y) CheckSquare({x, y});

    // Starts only when all sets are known, since AddMove looks ahead in the list and keeps a
    // reference into it.
    for (size_t i = 0; i < setsThatCanFormMatches_.size(); ++i)
        for (const IntVector2 swipe : setsThatCanFormMatches_[i].slotsThatCanSwipeToMatch()) AddMove(i, swipe);
}

bool PotentialMatches::IsOfOneColor(Places places) const {
    const ItemColor color = board_.GetSlot(places.front()).itemColor;
    return std::ranges::all_of(places, [&](IntVector2 at) {
        const auto slot = board_.GetSlot(at);
        return slot.canFormColorMatches && slot.itemColor == color;
    });
}
bool PotentialMatches::IsInMatch(IntVector2 position) const { return std::ranges::count(placesInMatch_, position) > 0; }
bool PotentialMatches::IsAnyInMatch(Places places) const {
    return std::ranges::find_first_of(placesInMatch_, places) != placesInMatch_.end();
}

// A line that is already complete is no move; its places are noted so that later checks pass over
// them.
void PotentialMatches::CheckLine(IntVector2 from, IntVector2 step) {
    const std::array places{from, from + step, from + step * 2};
    if (IsAnyInMatch(places)) return;
    if (!IsOfOneColor(places))
        return AddIfPossible(step.x ? ConnectionType::Horizontal : ConnectionType::Vertical, places);
    // Follows the colour beyond the three: with four alike from 0, places 0 to 3 are noted and the
    // start at 1 is skipped. The walk may step past the edge, so it relies on GetSlot giving a
    // place there that cannot match.
    for (IntVector2 at = from; IsOfOneColor(std::array{from, at}); at = at + step) placesInMatch_.push_back(at);
}

void PotentialMatches::CheckSquare(IntVector2 corner) {
    const std::array places{corner, corner + IntVector2::up, corner + IntVector2::right, corner + IntVector2{1, 1}};
    if (IsAnyInMatch(places)) return;
    if (!IsOfOneColor(places)) return AddIfPossible(ConnectionType::Square, places);
    placesInMatch_.insert(placesInMatch_.end(), places.begin(), places.end());
}

/// All but one are of one colour, and neighbours of that one could take its place.
void PotentialMatches::AddIfPossible(ConnectionType type, Places places) {
    // The places are not all alike here, so at most one can be the odd one out: red, blue, red
    // leaves only the middle. That is why the loop ends at the first fit, even if no neighbour can
    // be swapped in.
    for (const IntVector2 missing : places) {
        // The chip at the missing place has to move away in the swap.
        if (!board_.GetSlot(missing).canMove) continue;
        SlotsSet set{.connectionType = type, .positionOfSlotMissingForMatch = missing};
        for (const IntVector2 place : places)
            if (place != missing) set.sameColor[set.sameColorCount++] = place;
        if (!IsOfOneColor(set.sameColorSlots())) continue;
        set.itemColor = board_.GetSlot(set.sameColor.front()).itemColor;
        FindSwipes(set);
        if (set.swipesCount) setsThatCanFormMatches_.push_back(set);
        return;
    }
}

void PotentialMatches::FindSwipes(SlotsSet& set) const {
    const auto missing = board_.GetSlot(set.positionOfSlotMissingForMatch);
    for (const IntVector2 side : {IntVector2::right, IntVector2::left, IntVector2::up, IntVector2::down}) {
        const auto slot = board_.GetSlot(missing.position + side);
        const bool fits = slot.canFormColorMatches && slot.itemColor == set.itemColor;
        // A chip of the set itself would leave a new gap, and one in a finished match is already
        // spoken for. For a gap in the middle of a row, this leaves only the places above and
        // below.
        const bool isFree = slot.canMove && !set.MatchingSlotsContains(slot.position) && !IsInMatch(slot.position);
        if (fits && isFree && !slot.IsBlockedTo(missing)) set.swipes[set.swipesCount++] = slot.position;
    }
}

/// With all later lines that the same swap completes.
void PotentialMatches::AddMove(size_t firstSet, IntVector2 swipe) {
    const SlotsSet& first = setsThatCanFormMatches_[firstSet];
    const IntVector2 missing = first.positionOfSlotMissingForMatch;
    const auto isThisMove = [&](const CompoundSlotsSet& move) {
        return move.swipeSlot == swipe && move.positionOfSlotMissingForMatch() == missing;
    };
    // An earlier set may already have taken this one into its move, so the same swap is not listed
    // twice.
    if (std::ranges::any_of(matchesList, isThisMove)) return;
    CompoundSlotsSet& move = matchesList.emplace_back();
    move.swipeSlot = swipe;
    move.slotsSets.push_back(first);
    // Later squares are not added, so a square appears in a move only as its first and single set.
    // Earlier sets need no look, as they would have made the move themselves.
    for (const SlotsSet& set : std::span(setsThatCanFormMatches_).subspan(firstSet + 1))
        if (set.connectionType != ConnectionType::Square && set.positionOfSlotMissingForMatch == missing &&
            set.SwipeSlotsContains(swipe))
            move.slotsSets.push_back(set);
}

// The pointers lead into matchesList and hold only until the next search or Clear changes it.
std::vector<const PotentialMatches::CompoundSlotsSet*> PotentialMatches::FilterForType(MatchType matchType) const {
    std::vector<const CompoundSlotsSet*> found;
    for (const CompoundSlotsSet& move : matchesList)
        if (move.matchType() == matchType) found.push_back(&move);
    return found;
}
std::vector<const PotentialMatches::CompoundSlotsSet*> PotentialMatches::FilterForTypeCompleatingGoals(
    const Match3Game& game) const {
    std::vector<const CompoundSlotsSet*> found;
    for (const CompoundSlotsSet& move : matchesList)
        if (move.GetActionScore(game, game.goals).goalsCount > 0) found.push_back(&move);
    return found;
}

}  // namespace QzMatch3
