#pragma once
#include <functional>

#include "game/Match3Core/runtime/Direction.h"

namespace Match3Core {

/// Names the pieces of the frame around the played cells that belong to one cell: edges, corners, and inner corners
/// where holes cut into the board. `isSolid` says whether the cell that many steps away is played.
void EachOutlinePart(const std::function<bool(IntVector2 step)>& isSolid,
                     const std::function<void(const char* sprite)>& place);

}  // namespace Match3Core
