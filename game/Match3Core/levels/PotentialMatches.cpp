/*
 * Finds every swap that would complete a line of three or a two by two square, working on a
 * simplified copy of the board. Windows of three or four slots are tested first: complete ones are
 * marked as matched, and those that lack one slot are kept with the neighbours that could fill it.
 * Then AddMatches joins the kept sets that one swap completes together, and the number and
 * direction of the joined sets tell which special piece arises. The matches point into the list of
 * sets, so both live until the next search.
 */
#include "game/Match3Core/levels/PotentialMatches.h"

#include <algorithm>

#include "game/Match3Core/element/TargetTool.h"

namespace Match3Core {

namespace {
// Up is the direction of growing y.
constexpr IntVector2 right{1, 0}, left{-1, 0}, up{0, 1}, down{0, -1};
}  // namespace

// --- a set ---

void SlotsSet::AddToAllSlots(const RepresentationSlot& slot) {
    (slot.canFormColorMatches ? all[allCount++] : different[differentCount++]) = slot;
}

// Must run once, after all slots are added, since it appends to the same and different lists.
// Colours 3, 5, 3 give elementType 3, two same slots and the slot of the 5 as the gap.
void SlotsSet::SortSlotsUsingDominantColor() {
    // The commonest colour; of equal ones that which comes first.
    int most = 0;
    for (const RepresentationSlot& slot : allSlots()) {
        const int count = int(std::ranges::count(allSlots(), slot.elementType, &RepresentationSlot::elementType));
        if (count <= most) continue;
        most = count;
        elementType = slot.elementType;
    }
    for (const RepresentationSlot& slot : allSlots()) {
        if (slot.elementType == elementType)
            same[sameCount++] = slot.position;
        else
            different[differentCount++] = slot;
    }
    // Slots that cannot match were put among the different ones earlier, so they come before those
    // of another colour.
    if (differentCount) positionOfSlotMissingForMatch = differentColorSlots().front().position;
}

// --- a swap ---

int CompoundSlotsSet::CountOfType(ConnectionType type) const {
    return int(std::ranges::count_if(slotsSets(), [&](const SlotsSet* set) { return set->connectionType == type; }));
}

// Counts windows of three, not cells. Where one piece fills the gap in XX_XX, three windows share
// that gap, so 3 stands for a line of five, 2 for four and 1 for three.
int CompoundSlotsSet::Longest() const {
    return std::max(CountOfType(ConnectionType::Horizontal), CountOfType(ConnectionType::Vertical));
}

// A swap may meet several of these tests; the first that holds decides, so the order is the order
// of precedence.
MatchType CompoundSlotsSet::matchType() const {
    if (isColorBomb()) return MatchType::ColorBomb;
    if (isAreaBomb()) return MatchType::AreaBomb;
    if (isRocket()) return MatchType::Rocket;
    return isFlyBomb() ? MatchType::FlyBomb : MatchType::Match;
}

// Joins a line only if it has the same gap and the swiped piece can come from outside it. Squares
// never join: one counts only as the first set of a swap, and as lines are searched earlier, only
// when no line has that swap.
bool CompoundSlotsSet::IsAcceptable(const SlotsSet& other) const {
    if (other.connectionType == ConnectionType::Square || other.elementType != sets[0]->elementType) return false;
    const auto swipes = other.slotsThatCanSwipeToMatch();
    return other.positionOfSlotMissingForMatch == positionOfSlotMissingForMatch &&
           std::ranges::find(swipes, swipeSlot) != swipes.end();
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
            // More than one horizontal window means a row of four, which makes the horizontal
            // rocket; otherwise the line stands upright.
            return CountOfType(ConnectionType::Horizontal) > 1 ? ElementType::HorizontalBomb
                                                               : ElementType::VerticalBomb;
        case MatchType::FlyBomb: return ElementType::FlyBomb;
        default: return ElementType::None;
    }
}

ActionScore CompoundSlotsSet::GetActionScore(Board& board) const {
    ActionScore score{.powerupsCreated = matchType() != MatchType::Match};
    for (const SlotsSet* set : slotsSets()) {
        // Counted per set: a cell that lies in two windows, as the gap does in XX_X, adds its
        // targets twice. The slot that the piece leaves is not counted.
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
    setsThatCanFormMatches.clear();
    matchesList.clear();
    // One mark per slot, set as matches are found; columns and squares already see the marks of
    // the rows.
    matched_.assign(board.slots.size(), false);

    // The order decides ties: rows, then columns, then squares.
    for (int y = 0; y < board.size.y; ++y)
        for (int x = 0; x < board.size.x; ++x) FillLineSet({x, y}, right, ConnectionType::Horizontal);
    for (int x = 0; x < board.size.x; ++x)
        for (int y = 0; y < board.size.y; ++y) FillLineSet({x, y}, up, ConnectionType::Vertical);
    for (int x = 0; x < board.size.x; ++x)
        for (int y = 0; y < board.size.y; ++y) FillSquareSet({x, y});

    // Only after all sets are known: AddMatches keeps pointers into this vector, which a later
    // push_back could move, and looks for partners among the later sets.
    for (size_t i = 0; i < setsThatCanFormMatches.size(); ++i) AddMatches(i);
}

/// Empty where a slot is part of a match already: those take part in no swap.
SlotsSet PotentialMatches::SetOf(std::initializer_list<IntVector2> positions, ConnectionType type) const {
    SlotsSet set{.connectionType = type};
    // Sets are started at every cell, so some positions lie past the edge; IsPartOfMatch answers
    // false for those.
    if (std::ranges::any_of(positions, [&](IntVector2 at) { return IsPartOfMatch(at); })) return set;
    for (IntVector2 at : positions) set.AddToAllSlots(board.GetSlot(at));
    set.SortSlotsUsingDominantColor();
    return set;
}

void PotentialMatches::FillLineSet(IntVector2 position, IntVector2 direction, ConnectionType type) {
    SlotsSet set = SetOf({position, position + direction, position + direction + direction}, type);
    if (!set.isMatch()) return KeepIfOneSwapAway(set);
    // Marks the whole run, not just the three slots tested. A row of five from x = 2 marks 2 to 6,
    // so the window from x = 3 comes back empty.
    for (int rest = MatchLength(position, direction); rest > 0; --rest, position = position + direction)
        matched_[board.IndexOf(position)] = true;
}

void PotentialMatches::FillSquareSet(IntVector2 position) {
    SlotsSet set = SetOf({position, position + up, position + right, position + right + up}, ConnectionType::Square);
    if (!set.isMatch()) return KeepIfOneSwapAway(set);
    for (IntVector2 slot : set.sameColorSlots()) matched_[board.IndexOf(slot)] = true;
}

// The loop has no bound of its own: a slot that cannot match or has another colour ends it, and so
// must whatever GetSlot gives past the edge.
int PotentialMatches::MatchLength(IntVector2 position, IntVector2 direction) const {
    const int color = board.GetSlot(position).elementType;
    for (int length = 0;; ++length, position = position + direction) {
        const RepresentationSlot slot = board.GetSlot(position);
        if (!slot.canFormColorMatches || slot.elementType != color) return length;
    }
}

void PotentialMatches::KeepIfOneSwapAway(SlotsSet& set) {
    if (set.isPotentialMatch()) FillSlotsThatCanSwipeToMatch(set);
    if (set.isMatchWhenSwipe()) setsThatCanFormMatches.push_back(set);
}

void PotentialMatches::FillSlotsThatCanSwipeToMatch(SlotsSet& set) const {
    // The order of the directions is also the order of a set's swaps, and so of the matches made
    // from it. There can be at most four.
    for (IntVector2 direction : {right, left, up, down})
        TryAddSlotThatCanSwipeToMatch(set, board.GetSlot(set.positionOfSlotMissingForMatch + direction));
}

void PotentialMatches::TryAddSlotThatCanSwipeToMatch(SlotsSet& set, const RepresentationSlot& from) const {
    // The piece must bring the set's colour and be free to move.
    if (!from.canFormColorMatches || !from.canMove || from.elementType != set.elementType) return;
    // Reads the gap from the front of the different slots, so the set must have one. A piece of a
    // finished match is refused because it is about to vanish.
    if (set.differentColorSlots().front().IsBlockedTo(from) || IsPartOfMatch(from.position)) return;
    // A piece of the set itself would fill the gap and open another: in X X _ the middle X does
    // not help.
    if (std::ranges::find(set.sameColorSlots(), from.position) != set.sameColorSlots().end()) return;
    set.swipes[set.swipeCount++] = from.position;
}

// The direction matters: the same two slots the other way round are another swap, as a different
// piece then fills a different gap.
bool PotentialMatches::IsPartOfMatchList(IntVector2 swipe, IntVector2 gap) const {
    return std::ranges::any_of(matchesList, [&](const CompoundSlotsSet& match) {
        return match.swipeSlot == swipe && match.positionOfSlotMissingForMatch == gap;
    });
}

bool PotentialMatches::IsPartOfMatch(IntVector2 position) const {
    const int index = board.IndexOf(position);
    return index >= 0 && matched_[index];
}

/// A swap for each way to fill the set's gap, joined by every later line that the same swap completes.
void PotentialMatches::AddMatches(size_t index) {
    const SlotsSet& set = setsThatCanFormMatches[index];
    for (IntVector2 swipe : set.slotsThatCanSwipeToMatch()) {
        // An earlier set with this swap has already gathered the lines that fit, so the second
        // window of a row of four gives no second match.
        if (IsPartOfMatchList(swipe, set.positionOfSlotMissingForMatch)) continue;
        CompoundSlotsSet match{swipe, set.positionOfSlotMissingForMatch, 1, {&set}};
        for (size_t i = index + 1; i < setsThatCanFormMatches.size(); ++i)
            if (match.IsAcceptable(setsThatCanFormMatches[i]))
                match.sets[match.setCount++] = &setsThatCanFormMatches[i];
        matchesList.push_back(match);
    }
}

std::string PotentialMatches::ToString() const {
    if (board.slots.empty()) return "Empty Board";
    std::string text = fmt::format("Board Size: {}x{}\n", board.size.x, board.size.y);
    // From the highest y down, so that the text stands the way the board does; slots of type 0
    // show as a dash.
    for (int row = board.size.y - 1; row >= 0; --row, text += '\n')
        for (int column = 0; column < board.size.x; ++column) {
            const int type = board.GetSlot({column, row}).elementType;
            text += type ? fmt::format("{:3}", type) : "  -";
        }
    return text;
}

// Both filters fill the same list, so an answer holds only until the next call of either.
const std::vector<CompoundSlotsSet>& PotentialMatches::FilterForType(MatchType type) {
    filteredList.clear();
    std::ranges::copy_if(matchesList, std::back_inserter(filteredList),
                         [&](const CompoundSlotsSet& match) { return match.matchType() == type; });
    return filteredList;
}

// Scores every match on the board given, which must be the one searched, as the slots are looked
// up there.
const std::vector<CompoundSlotsSet>& PotentialMatches::FilterForTypeCompleatingGoals(Board& on) {
    filteredList.clear();
    std::ranges::copy_if(matchesList, std::back_inserter(filteredList),
                         [&](const CompoundSlotsSet& match) { return match.GetActionScore(on).goalsCount > 0; });
    return filteredList;
}

}  // namespace Match3Core
