#pragma once
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;

/// Carpet on the floor of the board, which matches carry on. (To come.)
class CarpetSpread {
public:
    void Init(Match3Game& game, const LevelDefinition& level) {}
    bool HasCarpet(IntVector2 position) const { return false; }
    bool IsPossibleToAddCarpet(IntVector2 position) const { return false; }
    void AddCarpetFromGame(IntVector2 position) {}
    void AddToGoalsAtStart(Match3Goals& goals) const {}
};

}  // namespace QzMatch3
