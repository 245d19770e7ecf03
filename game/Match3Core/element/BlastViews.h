#pragma once
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core {

/// How the blasts of special pieces look and sound. Nothing of it matters to the game.

/// Colour pieces along a blasted line are pushed aside, the nearest first.
void ShowShockwave(Board& board, const Cell& center, bool isRow);
void ShowRocket(Board& board, const Cell& center, bool isRow);
void ShowAreaBomb(Board& board, const Cell& center, bool combined);
void ShowWholeBoardBlast(Board& board, const Cell& center);
void ShowTwoBees(Board& board, const Cell& center);
void ShowBeeFlight(Board& board, const Cell& from, const Cell& to, ElementType carried, float seconds);
void ShowBeeHit(Board& board, const Cell& target);
/// A ray to each cell in turn; it marks the piece when it arrives.
void ShowColorBomb(Board& board, const Cell& center, const CellList& cells, float between, float travel);
/// A leftover move on its way onto the board.
void ShowMoveFlight(Board& board, engine::Vec3 from, engine::Vec3 to, float seconds);

}  // namespace Match3Core
