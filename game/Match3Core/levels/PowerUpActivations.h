#pragma once
#include <vector>

#include "engine/core/RecycledList.h"
#include "game/Match3Core/levels/ActionScore.h"
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// The neighbours of a cell on its sides without a wall, in a random order. That order follows from the cell and the
/// move, so that looking for moves uses up none of the game's chances and a seed still repeats a game.
engine::RecycledList<Cell*> OpenNeighbours(Cell& cell, bool pastWalls = false);

/// A special piece lies there that the player can get at.
bool IsValidPowerupInSlot(const Cell& cell);

/// Setting off one special piece: by a tap, or by swapping it with a neighbour.
struct PowerUpActivation {
    Cell* powerupSlot = nullptr;
    ElementType powerUpType{};
    Cell* exchangeSlot = nullptr;  // none for a tap

    // Without a kind they take that of the piece in the cell.
    void InitWithTap(Cell& cell) { InitWithTap(cell, cell.element->type); }
    void InitWithTap(Cell& cell, ElementType chipType) { *this = {&cell, chipType}; }
    void InitWithSwap(Cell& cell, Cell& exchange) { InitWithSwap(cell, exchange, cell.element->type); }
    void InitWithSwap(Cell& cell, Cell& exchange, ElementType chipType) { *this = {&cell, chipType, &exchange}; }

    bool isTap() const { return !exchangeSlot; }
    ActionScore GetActionScore(Board& board) const;

    // --- the game itself calls none of these ---
    bool isSwipe() const { return exchangeSlot; }
};

/// Lists what can be done with single special pieces. Cells stay as long as their board.
class PowerUpActivations {
public:
    void Fill(Board& board);
    /// Those that a special piece of a kind would have in a cell where it does not stand yet.
    const std::vector<PowerUpActivation>& CreatePotentialActivations(Board& board, ElementType type, Cell& cell);

    std::vector<PowerUpActivation> powerups;

private:
    std::vector<PowerUpActivation> potential_;
};

}  // namespace Match3Core
