#pragma once

#include <functional>
#include "game/Match3Core/runtime/Board.h"
namespace Match3Core::Throws {

/// What pieces throw about the board.

/// A new piece flies from a place onto a cell that was reserved for it, takes the place of what lies there, and may
/// match or fall. The turn waits for it.
void Throw(Board& board, engine::Vec3 from, Cell& to, ElementType piece, float seconds);
/// The picture of a code flies; then comes `arrived`. Answers the picture, if somebody looks.
engine::Ref<engine::Object> Fly(Board& board, int picture, engine::Vec3 from, engine::Vec3 to, float seconds,
                                std::function<void()> arrived, bool holdsTurn = true);

}  // namespace Match3Core::Throws
