#pragma once
#include <span>
#include <vector>

#include "game/Match3Core/levels/ActionScore.h"
#include "game/Match3Core/levels/BoardRepresentation.h"

namespace Match3Core {

enum class ConnectionType { Vertical, Horizontal, Square };

/// What a swap makes. CompleatingGoals is a way to choose among swaps, never the kind of one.
enum class MatchType { Match, ColorBomb, AreaBomb, Rocket, FlyBomb, CompleatingGoals };

/// Three slots in a line, or four in a square, of which one (the gap) lacks the colour of the others.
struct SlotsSet {
    ConnectionType connectionType = ConnectionType::Horizontal;
    int elementType = 0;
    int allCount = 0, sameCount = 0, differentCount = 0, swipeCount = 0;
    RepresentationSlot all[4];        // slots that can match at all
    RepresentationSlot different[4];  // slots that lack the colour
    IntVector2 same[4];               // slots that have the colour
    IntVector2 positionOfSlotMissingForMatch;
    IntVector2 swipes[4];  // neighbours of the gap that would bring the colour

    std::span<const IntVector2> sameColorSlots() const { return {same, size_t(sameCount)}; }
    std::span<const IntVector2> slotsThatCanSwipeToMatch() const { return {swipes, size_t(swipeCount)}; }
    std::span<const RepresentationSlot> allSlots() const { return {all, size_t(allCount)}; }
    std::span<const RepresentationSlot> differentColorSlots() const { return {different, size_t(differentCount)}; }

    bool isMatch() const { return sameCount >= 3 && differentCount == 0; }
    bool isPotentialMatch() const { return sameCount >= 2 && differentCount == 1 && different[0].canMove; }
    bool isMatchWhenSwipe() const { return swipeCount > 0; }

    void AddToAllSlots(const RepresentationSlot& slot);
    void SortSlotsUsingDominantColor();
};

/// One swap: a piece moves into a gap and completes one or more sets.
struct CompoundSlotsSet {
    IntVector2 swipeSlot;                      // from where the piece comes
    IntVector2 positionOfSlotMissingForMatch;  // where it goes
    int setCount = 0;
    const SlotsSet* sets[6];  // three lines each way at most, or a square alone

    std::span<const SlotsSet* const> slotsSets() const { return {sets, size_t(setCount)}; }

    int CountOfType(ConnectionType type) const;
    MatchType matchType() const;
    bool isColorBomb() const { return Longest() > 2; }
    bool isAreaBomb() const { return CountOfType(ConnectionType::Horizontal) && CountOfType(ConnectionType::Vertical); }
    bool isRocket() const { return Longest() > 1; }
    bool isFlyBomb() const { return CountOfType(ConnectionType::Square); }
    int Longest() const;                 // the sets of the direction that has more
    ElementType createdPowerup() const;  // or None
    /// Whether this swap completes that line too.
    bool IsAcceptable(const SlotsSet& other) const;
    std::string ToString() const;
    ActionScore GetActionScore(Board& board) const;
};

/// Finds every swap of neighbours that completes a match. What it answers holds until it searches again;
/// once it has searched a board of that size it allocates nothing more.
class PotentialMatches {
public:
    void FindPotentialMatches(Board& board);
    void FindPotentialMatches();  // in the snapshot as it stands

    int MatchesCount() const { return int(matchesList.size()); }
    const std::vector<CompoundSlotsSet>& FilterForType(MatchType type);
    const std::vector<CompoundSlotsSet>& FilterForTypeCompleatingGoals(Board& board);

    BoardRepresentation board;
    std::vector<CompoundSlotsSet> matchesList;

    // --- the game itself calls none of these ---
    /// A line per row, the top row first, with the colours' numbers.
    std::string ToString() const;

private:
    void FillLineSet(IntVector2 position, IntVector2 direction, ConnectionType type);
    void FillSquareSet(IntVector2 position);
    SlotsSet SetOf(std::initializer_list<IntVector2> positions, ConnectionType type) const;
    int MatchLength(IntVector2 position, IntVector2 direction) const;
    void KeepIfOneSwapAway(SlotsSet& set);
    void FillSlotsThatCanSwipeToMatch(SlotsSet& set) const;
    void TryAddSlotThatCanSwipeToMatch(SlotsSet& set, const RepresentationSlot& from) const;
    bool IsPartOfMatchList(IntVector2 swipe, IntVector2 gap) const;
    bool IsPartOfMatch(IntVector2 position) const;
    void AddMatches(size_t set);

    std::vector<SlotsSet> setsThatCanFormMatches;
    std::vector<char> matched_;  // by slot: part of a match already
    std::vector<CompoundSlotsSet> filteredList;
};

}  // namespace Match3Core
