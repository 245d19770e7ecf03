#pragma once
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

class Match3Game;
class Match3Goals;

/// Carpet on the floor of the board. Whatever begins on it carries it to every slot that it clears.
class CarpetSpread {
public:
    void Init(Match3Game& game, const LevelDefinition& level);

    bool isCarpetPossible() const { return slotsWithCarpet_ > 0; }  // the level has any
    bool HasCarpet(IntVector2 position) const { return StateAt(position) == State::Carpet; }
    bool IsPossibleToAddCarpet(IntVector2 position) const {
        return isCarpetPossible() && StateAt(position) == State::Free;
    }
    void AddCarpetFromGame(IntVector2 position);
    void AddToGoalsAtStart(Match3Goals& goals) const;

private:
    enum class State : uint8_t { Never, Free, Carpet };
    State StateAt(IntVector2 position) const;

    Match3Game* game_ = nullptr;
    std::vector<State> slots_;  // as the board's
    int slotsWithCarpet_ = 0;   // at the start
};

}  // namespace QzMatch3
