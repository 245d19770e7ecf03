#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// Chips near the finger lean towards it, or are pushed along as it moves; springs draw everything back that something
/// has pushed, be it a finger or a blast. Only what is seen.
class InputDisplace {
public:
    /// Lets the springs do their work.
    static void UpdateDisplaceIntegration(Match3Game& game, float deltaTime);
    /// The finger went down at `press` and is at `now`.
    static void ApplyDisplace(Match3Game& game, engine::Vec2 press, engine::Vec2 now, float deltaTime);
};

}  // namespace QzMatch3
