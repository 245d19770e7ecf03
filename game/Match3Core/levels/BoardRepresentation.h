#pragma once
#include <string>
#include <vector>

#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// "(column, row)", for the log.
std::string PlaceText(IntVector2 position);

/// What the search for matches needs to know of one cell.
struct RepresentationSlot {
    IntVector2 position;
    int elementType = 0;  // a colour, else 0
    bool canFormColorMatches = false;
    bool canMove = false;
    bool wallLeft = false, wallRight = false, wallUp = false, wallDown = false;
    bool isOutsideBoard = false;
    bool isOutOfPlayArea = false;

    bool IsBlocked(IntVector2 direction) const {
        return (direction.x < 0 && wallLeft) || (direction.x > 0 && wallRight) || (direction.y < 0 && wallDown) ||
               (direction.y > 0 && wallUp);
    }
    bool IsBlockedTo(const RepresentationSlot& other) const {
        const IntVector2 way = other.position - position;
        return IsBlocked(way) || other.IsBlocked(-way);
    }
};

/// A snapshot of a board's area in play.
class BoardRepresentation {
public:
    void Init(Board& board);
    RepresentationSlot GetSlot(IntVector2 position) const;
    /// Where the slot stands in the list, or -1 beyond the edge.
    int IndexOf(IntVector2 position) const {
        const bool inside = position.x >= 0 && position.y >= 0 && position.x < size.x && position.y < size.y;
        return inside ? position.x + position.y * size.x : -1;
    }

    IntVector2 size;
    std::vector<RepresentationSlot> slots;  // row by row from the bottom

    // --- the game itself calls none of these ---
    std::string ToString() const;  // a line per slot
};

}  // namespace Match3Core
