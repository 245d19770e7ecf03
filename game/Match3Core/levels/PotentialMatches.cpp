#include "game/Match3Core/levels/PotentialMatches.h"

#include <algorithm>

#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

namespace {
constexpr IntVector2 right{1, 0}, left{-1, 0}, up{0, 1}, down{0, -1};

std::span<const IntVector2> ShapeOf(ConnectionType type) {
    static constexpr IntVector2 row[]{{0, 0}, {1, 0}, {2, 0}};
    static constexpr IntVector2 column[]{{0, 0}, {0, 1}, {0, 2}};
    static constexpr IntVector2 square[]{{0, 0}, {0, 1}, {1, 0}, {1, 1}};
    switch (type) {
        case ConnectionType::Horizontal: return row;
        case ConnectionType::Vertical: return column;
        default: return square;
    }
}
}  // namespace

// --- a swap ---

int CompoundSlotsSet::CountOfType(ConnectionType type) const {
    return int(std::ranges::count_if(slotsSets(), [&](const SlotsSet* set) { return set->connectionType == type; }));
}

int CompoundSlotsSet::Longest() const {
    return std::max(CountOfType(ConnectionType::Horizontal), CountOfType(ConnectionType::Vertical));
}

MatchType CompoundSlotsSet::matchType() const {
    if (isColorBomb()) return MatchType::ColorBomb;
    if (isAreaBomb()) return MatchType::AreaBomb;
    if (isRocket()) return MatchType::Rocket;
    return isFlyBomb() ? MatchType::FlyBomb : MatchType::Match;
}

std::string CompoundSlotsSet::ToString() const {
    return fmt::format("({}->{}:{})", PlaceText(swipeSlot), PlaceText(positionOfSlotMissingForMatch),
                       engine::NameOf(createdPowerup()));
}

ElementType CompoundSlotsSet::createdPowerup() const {
    switch (matchType()) {
        case MatchType::ColorBomb: return ElementType::ColorBomb;
        case MatchType::AreaBomb: return ElementType::AreaBomb;
        case MatchType::Rocket:
            return CountOfType(ConnectionType::Horizontal) > 1 ? ElementType::HorizontalBomb
                                                               : ElementType::VerticalBomb;
        case MatchType::FlyBomb: return ElementType::FlyBomb;
        default: return ElementType::None;
    }
}

ActionScore CompoundSlotsSet::GetActionScore(Board& board) const {
    ActionScore score{.powerupsCreated = matchType() != MatchType::Match};
    for (const SlotsSet* set : slotsSets()) {
        score += TargetTool::CountCellTarget(*board.GetCell(set->positionOfSlotMissingForMatch), true);
        for (IntVector2 slot : set->sameColorSlots()) score += TargetTool::CountCellTarget(*board.GetCell(slot), true);
    }
    return score;
}

// --- the search ---

void PotentialMatches::FindPotentialMatches(Board& from) {
    board.Init(from);
    FindPotentialMatches();
}

void PotentialMatches::FindPotentialMatches() {
    sets_.clear();
    matchesList.clear();
    matched_.assign(board.slots.size(), false);

    // The order decides ties: rows, then columns, then squares.
    for (int y = 0; y < board.size.y; ++y)
        for (int x = 0; x < board.size.x; ++x) SearchWindow({x, y}, ConnectionType::Horizontal);
    for (ConnectionType type : {ConnectionType::Vertical, ConnectionType::Square})
        for (int x = 0; x < board.size.x; ++x)
            for (int y = 0; y < board.size.y; ++y) SearchWindow({x, y}, type);

    for (size_t i = 0; i < sets_.size(); ++i) AddMatches(i);
}

void PotentialMatches::SearchWindow(IntVector2 position, ConnectionType type) {
    RepresentationSlot slots[4];
    int count = 0;
    for (IntVector2 offset : ShapeOf(type)) {
        slots[count] = board.GetSlot(position + offset);
        if (IsPartOfMatch(slots[count++].position)) return;
    }

    // The commonest colour; of equal ones that which comes first.
    int color = 0, most = 0;
    for (int i = 0; i < count; ++i) {
        if (!slots[i].canFormColorMatches) continue;
        const int same = int(std::count_if(slots, slots + count, [&](const RepresentationSlot& slot) {
            return slot.canFormColorMatches && slot.elementType == slots[i].elementType;
        }));
        if (same > most) {
            most = same;
            color = slots[i].elementType;
        }
    }
    if (most == count) {  // a match already: its slots take part in no swap
        if (type == ConnectionType::Square)
            for (int i = 0; i < count; ++i) matched_[board.IndexOf(slots[i].position)] = true;
        else
            MarkRun(position, type == ConnectionType::Horizontal ? right : up);
        return;
    }
    if (most != count - 1) return;

    SlotsSet set{.connectionType = type, .elementType = color};
    for (int i = 0; i < count; ++i) {
        if (slots[i].canFormColorMatches && slots[i].elementType == color)
            set.same[set.sameCount++] = slots[i].position;
        else if (slots[i].canMove)
            set.positionOfSlotMissingForMatch = slots[i].position;
        else
            return;
    }
    AddSwipes(set);
    if (set.swipeCount) sets_.push_back(set);
}

void PotentialMatches::MarkRun(IntVector2 position, IntVector2 direction) {
    const int color = board.GetSlot(position).elementType;
    for (;; position = position + direction) {
        const RepresentationSlot slot = board.GetSlot(position);
        if (!slot.canFormColorMatches || slot.elementType != color) return;
        matched_[board.IndexOf(position)] = true;
    }
}

void PotentialMatches::AddSwipes(SlotsSet& set) const {
    const RepresentationSlot gap = board.GetSlot(set.positionOfSlotMissingForMatch);
    for (IntVector2 direction : {right, left, up, down}) {
        const RepresentationSlot from = board.GetSlot(set.positionOfSlotMissingForMatch + direction);
        if (!from.canFormColorMatches || !from.canMove || from.elementType != set.elementType) continue;
        if (gap.IsBlockedTo(from) || IsPartOfMatch(from.position)) continue;
        if (std::ranges::find(set.sameColorSlots(), from.position) != set.sameColorSlots().end()) continue;
        set.swipes[set.swipeCount++] = from.position;
    }
}

bool PotentialMatches::IsPartOfMatch(IntVector2 position) const {
    const int index = board.IndexOf(position);
    return index >= 0 && matched_[index];
}

/// A swap for each way to fill the set's gap, joined by every later line that the same swap completes.
void PotentialMatches::AddMatches(size_t index) {
    const SlotsSet& set = sets_[index];
    for (IntVector2 swipe : set.slotsThatCanSwipeToMatch()) {
        const bool known = std::ranges::any_of(matchesList, [&](const CompoundSlotsSet& match) {
            return match.swipeSlot == swipe && match.positionOfSlotMissingForMatch == set.positionOfSlotMissingForMatch;
        });
        if (known) continue;
        CompoundSlotsSet match{swipe, set.positionOfSlotMissingForMatch, 1, {&set}};
        for (size_t i = index + 1; i < sets_.size(); ++i) {
            const SlotsSet& other = sets_[i];
            if (other.connectionType == ConnectionType::Square ||
                !(other.positionOfSlotMissingForMatch == set.positionOfSlotMissingForMatch))
                continue;
            if (other.elementType != set.elementType) continue;
            const auto swipes = other.slotsThatCanSwipeToMatch();
            if (std::ranges::find(swipes, swipe) != swipes.end()) match.sets[match.setCount++] = &other;
        }
        matchesList.push_back(match);
    }
}

const std::vector<CompoundSlotsSet>& PotentialMatches::FilterForType(MatchType type) {
    filtered_.clear();
    std::ranges::copy_if(matchesList, std::back_inserter(filtered_),
                         [&](const CompoundSlotsSet& match) { return match.matchType() == type; });
    return filtered_;
}

const std::vector<CompoundSlotsSet>& PotentialMatches::FilterForTypeCompleatingGoals(Board& on) {
    filtered_.clear();
    std::ranges::copy_if(matchesList, std::back_inserter(filtered_),
                         [&](const CompoundSlotsSet& match) { return match.GetActionScore(on).goalsCount > 0; });
    return filtered_;
}

}  // namespace Match3Core
