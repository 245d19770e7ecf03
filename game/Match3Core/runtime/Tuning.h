#pragma once
#include "engine/core/Application.h"
#include "game/Match3Core/levels/PlayGameData.h"

namespace Match3Core {

/// The designer's values for the board.
inline const DemoConfig& Tuning() { return *engine::Single<PlayGameData>()->gameConfig; }

}  // namespace Match3Core
