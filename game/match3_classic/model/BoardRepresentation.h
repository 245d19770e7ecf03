#pragma once
#include <vector>

#include "game/shared/match3/ChipType.h"
#include "game/shared/math/IntVector2.h"

namespace QzMatch3 {

class Match3Game;

/// A place of a board's light copy, and the sides on which nothing can leave it.
struct WalledPlace {
    IntVector2 position;
    bool wallLeft = false, wallRight = false, wallUp = false, wallDown = false;

    bool IsBlocked(IntVector2 direction) const {
        return (direction.x < 0 && wallLeft) || (direction.x > 0 && wallRight) || (direction.y < 0 && wallDown) ||
               (direction.y > 0 && wallUp);
    }
    bool IsBlockedTo(const WalledPlace& other) const {
        return IsBlocked(other.position - position) || other.IsBlocked(position - other.position);
    }
    bool operator==(const WalledPlace&) const = default;
};

/// As much of a board as the search for moves has to know.
struct BoardRepresentation {
    struct RepresentationSlot : WalledPlace {
        ItemColor itemColor{};
        bool canFormColorMatches = false;  // now
        bool canMove = false;
        bool isOutOfPlayArea = false, isOutsideBoard = false;

        bool operator==(const RepresentationSlot&) const = default;
    };
    IntVector2 size;
    std::vector<RepresentationSlot> slots;  // as the board's

    void Init(const Match3Game& game);
    RepresentationSlot GetSlot(IntVector2 position) const {
        if (position.x >= 0 && position.y >= 0 && position.x < size.x && position.y < size.y)
            return slots[size_t(position.x + size.x * position.y)];
        RepresentationSlot outside{{position}};
        outside.isOutsideBoard = true;
        return outside;
    }
    bool operator==(const BoardRepresentation&) const = default;
};

}  // namespace QzMatch3
