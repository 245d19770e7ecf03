#pragma once
#include "engine/core/Application.h"
#include "game/Match3Core/levels/PlayGameData.h"

namespace Match3Core {

/// The designer's values for the board.
inline const DemoConfig& Tuning() { return *engine::Single<PlayGameData>()->gameConfig; }

/// 0 for a speed that leads nowhere.
inline float FlightTime(engine::Vec3 from, engine::Vec3 to, float speed) {
    return speed > 0 ? glm::distance(from, to) / speed : 0;
}

}  // namespace Match3Core
