#pragma once
#include "engine/core/Object.h"
#include "game/match3_classic/game/BoardShow.h"

namespace QzMatch3 {

/// What comes and goes on a board by itself. Each makes an object below the board's, which ends with what it shows.
namespace BoardEffects {
}  // namespace BoardEffects

}  // namespace QzMatch3
