#pragma once
#include "game/match3_classic/model/ChipTypeDef.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;
class Slot;

/// What lies buried under slates. (To come.)
class BurriedElements {
public:
    void Init(Match3Game& game, const LevelDefinition& level) {}
    void Update(float deltaTime) {}
    bool IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const { return false; }
    void AddToGoalsAtStart(Match3Goals& goals) const {}
};

}  // namespace QzMatch3
