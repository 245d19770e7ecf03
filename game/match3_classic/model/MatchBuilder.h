#pragma once
#include <array>

#include "game/match3_classic/model/PopulateBoard.h"

namespace QzMatch3 {

/// Finds the moves that other colours would make possible on three places in a line.
class PopulateBoard::MatchBuilder {
public:
    struct Match {
        std::array<RepresentationSlot*, 3> slots;  // to be of one colour: two that stay, and the one that is swapped in
        RepresentationSlot* movingSlot = nullptr;  // for this one
        Colors availableColor;

        std::array<RepresentationSlot*, 4> allSlots() const { return {slots[0], slots[1], slots[2], movingSlot}; }
    };

    MatchBuilder(BoardRepresentation& board, const Colors& availableColors)
        : board_(board), availableColors_(availableColors) {}
    void Init(IntVector2 first, IntVector2 step);
    /// Adds a move for each two of them that could stay, while a neighbour of the third takes its place.
    void Find(std::vector<Match>& matches);

private:
    struct SlotCandidate {
        RepresentationSlot* slot = nullptr;
        Colors availableColors;
        bool originalIsGenerated = false;
    };
    struct MatchPattern {
        size_t match1Index, match2Index, movingIndex;
    };
    static constexpr MatchPattern matchPatterns[] = {{0, 1, 2}, {1, 2, 0}, {0, 2, 1}};

    bool IsUsable() const;
    void FindColorsOfCandidates();
    /// Those of the colours that the place has, or could get without a match.
    Colors PossibleAt(const RepresentationSlot& slot, const Colors& colors) const;
    std::optional<Match> MatchOf(const MatchPattern& pattern) const;

    BoardRepresentation& board_;
    const Colors& availableColors_;
    std::array<SlotCandidate, 3> candidates_;
};

}  // namespace QzMatch3
