#pragma once
#include "game/match3_classic/model/ChipTypeDef.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;
class Slot;

/// Monsters that eat chips of their colour. (To come.)
class MonsterElements {
public:
    struct MonsterElementPieces {};

    void Init(Match3Game& game, const LevelDefinition& level) {}
    MonsterElementPieces* GetPieceThatNeedsFeeding(const ChipTypeDef& kind) { return nullptr; }
    bool IsCompatibleWithPickupGoal(const Slot& slot, const ChipTypeDef& kind) const { return false; }
    void AddToGoalsAtStart(Match3Goals& goals) const {}
};

}  // namespace QzMatch3
