#pragma once
#include <functional>

#include "game/match3_classic/model/LevelDefinition.h"
#include "game/match3_classic/model/SlotComponent.h"

namespace QzMatch3 {

/// What a designer can do to cells of a board, one at a time.
struct CellTool {
    std::string name;
    PieceLook look{};    // its picture, as on the board,
    std::string sign{};  // or a sign
    std::function<void(LevelDefinition::SlotDefinition&)> use{};
};
/// Pieces first, then covers, which get one layer more each time and are gone after the last, then ways.
const std::vector<CellTool>& CellTools();

}  // namespace QzMatch3
