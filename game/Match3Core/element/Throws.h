#pragma once
#include <functional>

#include "game/Match3Core/runtime/Board.h"

namespace Match3Core::Throws {

/// What pieces throw about the board. The turn waits for it.

/// A new piece flies from a place onto a cell that was reserved for it, and takes the place of what lies there.
void Throw(Board& board, engine::Vec3 from, Cell& to, ElementType piece, float seconds,
           std::function<void(const engine::Ref<Element>&)> landed = {});
/// The picture of a code flies; then comes `arrived`.
void Fly(Board& board, int picture, engine::Vec3 from, engine::Vec3 to, float seconds, std::function<void()> arrived);

}  // namespace Match3Core::Throws
