#pragma once
#include "game/Match3Core/runtime/Board.h"

namespace Match3Core::Flights {

/// Collected things on their way to their goal's icon. The board's clock decides when they arrive, whether somebody
/// looks or not; each arrival counts.

/// A colour piece: a copy that homes in on the icon.
void FlyStandard(Board& board, int goal, const engine::Ref<Element>& piece, int layer);
/// Any other piece: it is lifted out of the board, wobbles and goes.
void FlyPiece(Board& board, int goal, const engine::Ref<Element>& piece);
/// The same with the picture of a code.
void FlyPicture(Board& board, int goal, engine::Vec3 from, int picture);

}  // namespace Match3Core::Flights
