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
    bool HasCarpet(IntVector2 position) const { return DataAt(position).hasCarpet; }
    bool IsPossibleToAddCarpet(IntVector2 position) const { return isCarpetPossible() && DataAt(position).isBare(); }
    void AddCarpetFromGame(IntVector2 position);
    void AddToGoalsAtStart(Match3Goals& goals) const;

private:
    struct SlotData {
        bool hasCarpet = false;
        bool isCarpetPossible = false;  // floor that began without any and can be cleared

        bool isCarpetSuspended() const { return !isCarpetPossible; }
        bool isBare() const { return !hasCarpet && !isCarpetSuspended(); }
    };
    SlotData DataAt(IntVector2 position) const;
    void AddCarpetToSlot(IntVector2 position);

    Match3Game* game_ = nullptr;
    std::vector<SlotData> slots_;  // as the board's
    int slotsWithCarpet_ = 0;      // at the start
};

}  // namespace QzMatch3
