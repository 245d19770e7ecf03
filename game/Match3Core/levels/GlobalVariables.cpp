#include "game/Match3Core/levels/GlobalVariables.h"

#include "game/Match3Core/runtime/DebugUtils.h"

namespace Match3Core {

int GlobalVariables::ComboNum() const {
    if (winStreak) return winStreak->Count();
    // No error: levels are also played without the game around them, by the automatic player and in the editor.
    DebugUtils::LogWarning(DebugType::Battle, "StreakManager is null");
    return 0;
}

}  // namespace Match3Core
