#pragma once
#include <array>
#include <span>
#include <vector>

#include "engine/core/RecycledList.h"
#include "game/match3_classic/model/ActionScore.h"
#include "game/match3_classic/model/BoardRepresentation.h"
#include "game/match3_classic/model/Matches.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;

/// The swaps that make a match.
class PotentialMatches {
public:
    using ConnectionType = Connection::ConnectionType;

    /// A row, a column or a square that lacks one piece, and the pieces that could be swapped in.
    struct SlotsSet {
        ConnectionType connectionType = ConnectionType::Horizontal;
        ItemColor itemColor{};
        IntVector2 positionOfSlotMissingForMatch;
        std::array<IntVector2, 3> sameColor;
        std::array<IntVector2, 4> swipes;
        uint8_t sameColorCount = 0, swipesCount = 0;

        std::span<const IntVector2> sameColorSlots() const { return {sameColor.data(), sameColorCount}; }
        std::span<const IntVector2> slotsThatCanSwipeToMatch() const { return {swipes.data(), swipesCount}; }
        bool MatchingSlotsContains(IntVector2 position) const;
        bool SwipeSlotsContains(IntVector2 position) const;
        /// One of its chips lies where carpet spreads from.
        bool HasCarpet(const Match3Game& game) const;
    };

    /// One move: a piece is dragged to the missing place and completes all these.
    struct CompoundSlotsSet {
        enum class MatchType { Match, DiscoBall, Bomb, Rocket, SeekingMissle, CompleatingGoals };
        engine::RecycledList<SlotsSet> slotsSets;
        IntVector2 swipeSlot;  // where that piece is

        IntVector2 positionOfSlotMissingForMatch() const { return slotsSets[0].positionOfSlotMissingForMatch; }
        int CountOfType(ConnectionType type) const;
        // Windows of three overlap: four in a line are two of them, five are three.
        bool isDiscoBall() const { return mostInALine() > 2; }
        bool isBomb() const { return CountOfType(ConnectionType::Horizontal) && CountOfType(ConnectionType::Vertical); }
        bool isRocket() const { return mostInALine() > 1; }
        bool isSeekingMissle() const { return CountOfType(ConnectionType::Square); }
        MatchType matchType() const;  // the first of these that holds
        /// A rocket is named after the line that makes it; the one that comes flies across.
        ChipType createdPowerup() const;
        bool HasCarpet(const Match3Game& game) const;
        ActionScore GetActionScore(const Match3Game& game, const Match3Goals& goals) const;
        /// The best that its powerup could do from where it will stand; nothing when it makes none.
        ActionScore GetPowerupScore(Match3Game& game) const;

    private:
        int mostInALine() const {
            return std::max(CountOfType(ConnectionType::Horizontal), CountOfType(ConnectionType::Vertical));
        }
    };

    using MatchType = CompoundSlotsSet::MatchType;

    /// Looks at the board as it is now.
    void FindPotentialMatches(const Match3Game& game);
    void Clear();
    std::vector<CompoundSlotsSet> matchesList;
    int MatchesCount() const { return int(matchesList.size()); }

    std::vector<const CompoundSlotsSet*> FilterForType(MatchType matchType) const;
    std::vector<const CompoundSlotsSet*> FilterForTypeCompleatingGoals(const Match3Game& game) const;

private:
    using Places = std::span<const IntVector2>;
    bool IsOfOneColor(Places places) const;
    bool IsInMatch(IntVector2 position) const;
    bool IsAnyInMatch(Places places) const;
    void CheckLine(IntVector2 from, IntVector2 step);
    void CheckSquare(IntVector2 corner);
    void AddIfPossible(ConnectionType type, Places places);
    void FindSwipes(SlotsSet& set) const;
    void AddMove(size_t firstSet, IntVector2 swipe);

    BoardRepresentation board_, boardNow_;   // as it was searched; to see whether it has changed
    std::vector<IntVector2> placesInMatch_;  // ready matches, which will be gone before any move
    std::vector<SlotsSet> setsThatCanFormMatches_;
};

}  // namespace QzMatch3
