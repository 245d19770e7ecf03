#pragma once
#include <vector>

#include "game/match3_classic/model/BoardRepresentation.h"
#include "game/match3_classic/model/LevelDefinition.h"
#include "game/shared/math/RandomProvider.h"

namespace QzMatch3 {

class Match3Game;

/// Chooses the colours of a board's chips so that no match is ready, yet some moves make one. It works on a board of
/// its own, from which the caller takes the colours.
class PopulateBoard {
public:
    struct RepresentationSlot : WalledPlace {
        ItemColor itemColor = ItemColor::Unknown;
        bool isOutOfPlayArea = false;
        bool needsToBeGenerated = false;  // its colour is to be chosen
        bool isGenerated = false;         // and has been
        bool isFormingColorMatchesSuspended = false;
        bool canMove = false;
        bool isPositionInEmptyNeighbourhoodAtStart = false;  // free to take any colour

        bool canFormColorMatches() const {
            return !isFormingColorMatchesSuspended && !isOutOfPlayArea && (isGenerated || !needsToBeGenerated);
        }
    };
    class BoardRepresentation {
    public:
        BoardRepresentation() = default;
        explicit BoardRepresentation(const LevelDefinition& level);
        /// Chips with growing elements keep their colour unless `generateFlowerChips`.
        BoardRepresentation(const Match3Game& game, bool generateFlowerChips);

        IntVector2 size;
        std::vector<RepresentationSlot> slots;
        RepresentationSlot* GetSlot(IntVector2 position);
    };
    struct Params {
        std::vector<ItemColor> availableColors;
        int maxPotentialMatches = 4;
        RandomProvider* randomProvider = nullptr;
    };

    void RandomPopulate(const LevelDefinition& level, const Params& params) {
        RandomPopulate(BoardRepresentation(level), params);
    }
    /// False when the board offers no move.
    bool RandomPopulate(BoardRepresentation representation, const Params& params);
    BoardRepresentation board;  // the result

    using Colors = std::vector<ItemColor>;
    struct MatchingCheck {
        /// Those of the colours that make no match at that place.
        static Colors Check(BoardRepresentation& board, IntVector2 position, Colors colors);

    private:
        using MatchPositionList = std::vector<IntVector2>;  // the rest of a line or a square, seen from the place
        struct MatchingResult {
            bool isMatching = false;
            ItemColor itemColor = ItemColor::Unknown;
        };
        static const std::vector<MatchPositionList> matchingPositionsList;
        static MatchingResult Match(BoardRepresentation& board, IntVector2 originPos, const MatchPositionList& shape);
    };

private:
    /// Coloured alike, they are one swap apart from a match.
    struct PotentialMatch {
        std::array<RepresentationSlot*, 3> slotsThatNeedToBeTheSame;
    };
    class MatchBuilder;

    ItemColor RandomColor(const Colors& colors) {
        return colors[size_t(params_.randomProvider->Range(0, int(colors.size())))];
    }
    static void Color(RepresentationSlot& slot, ItemColor color);
    Colors ColorsWithoutMatch(const RepresentationSlot& slot) {
        return MatchingCheck::Check(board, slot.position, params_.availableColors);
    }
    bool HasColoredOrFreeNeighbour(const RepresentationSlot& slot);
    void AddTemplates(IntVector2 position, std::vector<PotentialMatch>& templates);
    void ColorWithoutMatch(RepresentationSlot& slot);
    void GenerateSlotInMatch(RepresentationSlot& slot);
    bool PlantMoves();
    bool TryToColorAlike(const std::array<RepresentationSlot*, 3>& slots, const Colors& colors);

    Params params_;
};

}  // namespace QzMatch3
