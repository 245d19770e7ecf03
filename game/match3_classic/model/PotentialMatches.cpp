#include "game/match3_classic/model/PotentialMatches.h"

#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

// --- a move ---

int PotentialMatches::CompoundSlotsSet::CountOfType(ConnectionType type) const {
    return int(std::count_if(slotsSets.begin(), slotsSets.end(),
                             [&](const SlotsSet& set) { return set.connectionType == type; }));
}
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
            return CountOfType(ConnectionType::Horizontal) > 1 ? ChipType::HorizontalRocket : ChipType::VerticalRocket;
        case MatchType::SeekingMissle: return ChipType::SeekingMissle;
        default: return ChipType::RandomChip;
    }
}

bool PotentialMatches::CompoundSlotsSet::HasCarpet(const Match3Game& game) const {
    for (const SlotsSet& set : slotsSets)
        for (const IntVector2 position : set.sameColorSlots())
            if (game.GetSlot(position)->canCarpetSpreadFromHere()) return true;
    return false;
}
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
    if (isDiscoBall()) return {.goalsCount = 20, .obstaclesDestroyed = 20};
    ActionScore best;
    for (const auto& activation : PowerupActivations::CreatePotentialActivations(
             createdPowerup(), *game.GetSlot(positionOfSlotMissingForMatch()))) {
        const ActionScore score = activation.GetActionScore(game, game.goals);
        best.goalsCount = std::max(best.goalsCount, score.goalsCount);
        best.obstaclesDestroyed = std::max(best.obstaclesDestroyed, score.obstaclesDestroyed);
    }
    return best;
}

// --- the search ---

const PotentialMatches::Cell& PotentialMatches::At(IntVector2 p) const {
    static constexpr Cell outside;
    return p.x < 0 || p.y < 0 || p.x >= size_.x || p.y >= size_.y ? outside : cells_[size_t(p.x + size_.x * p.y)];
}
bool PotentialMatches::IsOpenBetween(IntVector2 p, IntVector2 direction) const {
    if (direction.x) return At(direction.x > 0 ? p : p + direction).isOpenRight;
    return At(direction.y > 0 ? p : p + direction).isOpenUp;
}

void PotentialMatches::LookAt(const Match3Game& game) {
    cells_.assign(game.board->slots.size(), {});
    for (const Slot* slot : game.board->sortedSlotsUpdateList) {
        const Flags flags = slot->ComponentFlags() | slot->LockFlags();
        const Chip* chip = slot->chip();
        const auto isOpenTo = [&](IntVector2 direction, Flag back) {
            const Slot* next = game.GetSlot(slot->position + direction);
            return next && !flags.HasAny(WallsTowards(direction)) && !next->ComponentFlags().Has(back);
        };
        const bool canMatch = chip && chip->canFormColorMatches() && !flags.Has(Flag::isSlotMatchingSuspended);
        cells_[size_t(game.board->Index(slot->position))] = {
            .color = canMatch ? chip->itemColor : ItemColor(),
            .canMatch = canMatch,
            .canMove =
                !flags.HasAny(Flag::isSlotSwapSuspended | Flag::isSlotMatchingSuspended | Flag::isSlotGravitySuspended),
            .isOpenRight = isOpenTo(IntVector2::right, Flag::isBlockingLeft),
            .isOpenUp = isOpenTo(IntVector2::up, Flag::isBlockingDown)};
    }
}

void PotentialMatches::FindPotentialMatches(const Match3Game& game) {
    LookAt(game);
    if (cells_ == seen_ && size_ == game.board->size) return;  // and so are the moves
    seen_ = cells_;
    size_ = game.board->size;
    matchesList.clear();
    sets_.clear();
    for (int y = 0; y < size_.y; ++y)
        for (int x = 0; x < size_.x; ++x) CheckLine({x, y}, IntVector2::right);
    for (int x = 0; x < size_.x; ++x)
        for (int y = 0; y < size_.y; ++y) CheckLine({x, y}, IntVector2::up);
    for (int x = 0; x < size_.x; ++x)
        for (int y = 0; y < size_.y; ++y) CheckSquare({x, y});

    for (size_t i = 0; i < sets_.size(); ++i) {
        const SlotsSet& first = sets_[i];
        const IntVector2 missing = first.positionOfSlotMissingForMatch;
        for (const IntVector2 swipe : first.slotsThatCanSwipeToMatch()) {
            if (std::any_of(matchesList.begin(), matchesList.end(), [&](const CompoundSlotsSet& move) {
                    return move.swipeSlot == swipe && move.positionOfSlotMissingForMatch() == missing;
                }))
                continue;
            CompoundSlotsSet& move = matchesList.emplace_back();
            move.swipeSlot = swipe;
            move.slotsSets.push_back(first);
            for (size_t j = i + 1; j < sets_.size(); ++j) {
                const SlotsSet& set = sets_[j];
                const auto swipes = set.slotsThatCanSwipeToMatch();
                if (set.connectionType != ConnectionType::Square && set.itemColor == first.itemColor &&
                    set.positionOfSlotMissingForMatch == missing &&
                    std::find(swipes.begin(), swipes.end(), swipe) != swipes.end())
                    move.slotsSets.push_back(set);
            }
        }
    }
}

void PotentialMatches::CheckLine(IntVector2 from, IntVector2 step) {
    const std::array places{from, from + step, from + step * 2};
    const auto isSame = [&](IntVector2 at) { return At(at).canMatch && At(at).color == At(from).color; };
    if (std::any_of(places.begin(), places.end(), [&](IntVector2 at) { return At(at).isInMatch; })) return;
    if (std::all_of(places.begin(), places.end(), isSame))
        for (IntVector2 at = from; isSame(at); at = at + step) cells_[size_t(at.x + size_.x * at.y)].isInMatch = true;
    else
        AddIfPossible(step.x ? ConnectionType::Horizontal : ConnectionType::Vertical, places);
}
void PotentialMatches::CheckSquare(IntVector2 corner) {
    const std::array places{corner, corner + IntVector2::up, corner + IntVector2::right, corner + IntVector2{1, 1}};
    const auto isSame = [&](IntVector2 at) { return At(at).canMatch && At(at).color == At(corner).color; };
    if (std::any_of(places.begin(), places.end(), [&](IntVector2 at) { return At(at).isInMatch; })) return;
    if (std::all_of(places.begin(), places.end(), isSame))
        for (const IntVector2 at : places) cells_[size_t(at.x + size_.x * at.y)].isInMatch = true;
    else
        AddIfPossible(ConnectionType::Square, places);
}

/// All but one are of one colour, and neighbours of that one could take its place.
void PotentialMatches::AddIfPossible(ConnectionType type, std::span<const IntVector2> places) {
    for (const IntVector2 missing : places) {
        if (!At(missing).canMove) continue;
        SlotsSet set{.connectionType = type, .positionOfSlotMissingForMatch = missing};
        for (const IntVector2 place : places)
            if (place != missing && At(place).canMatch && (!set.sameColorCount || At(place).color == set.itemColor)) {
                set.itemColor = At(place).color;
                set.sameColor[set.sameColorCount++] = place;
            }
        if (set.sameColorCount + 1u != places.size()) continue;
        for (const IntVector2 side : {IntVector2::right, IntVector2::left, IntVector2::up, IntVector2::down}) {
            const IntVector2 at = missing + side;
            const Cell& cell = At(at);
            if (cell.canMatch && cell.canMove && !cell.isInMatch && cell.color == set.itemColor &&
                IsOpenBetween(missing, side) && std::find(places.begin(), places.end(), at) == places.end())
                set.swipes[set.swipesCount++] = at;
        }
        if (set.swipesCount) sets_.push_back(set);
        return;
    }
}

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
