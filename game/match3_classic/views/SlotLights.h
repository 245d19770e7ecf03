#pragma once
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/views/BoardBrush.h"

namespace QzMatch3 {

/// Light on the floor of slots in which something happens.
void DrawSlotLights(const BoardBrush& brush, const Match3Game& game);

}  // namespace QzMatch3
