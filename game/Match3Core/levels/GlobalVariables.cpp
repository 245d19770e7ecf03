#include "game/Match3Core/levels/GlobalVariables.h"

#include "engine/core/Log.h"

namespace Match3Core {

int GlobalVariables::ComboNum() const {
    if (winStreak) return winStreak->Count();
    engine::Log::Debug("Nobody keeps a win streak.");
    return 0;
}

}  // namespace Match3Core
