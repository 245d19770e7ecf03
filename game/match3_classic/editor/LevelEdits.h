#pragma once
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

/// What the editor does to a level as a whole. Generators' first chips, lessons and large pieces go along with the
/// cells that they belong to; what would stand beside the board is dropped. Row 0 is the bottom row.
namespace LevelEdits {
/// So many empty columns on the left and on the right, and rows below and above.
void GrowLevel(LevelDefinition& level, IntVector2 cells);
/// Inserts an empty line there, or takes one out. False for a line that the board does not have.
bool AddRow(LevelDefinition& level, int index);
bool AddCol(LevelDefinition& level, int index);
bool RemoveRow(LevelDefinition& level, int index);
bool RemoveCol(LevelDefinition& level, int index);
/// Cuts off the empty cells around the board, down to three by three.
void TrimLevel(LevelDefinition& level);
/// Monsters stay.
void ClearLevel(LevelDefinition& level);
/// Every cell that would get a random chip gets one of a certain colour.
void PopulateBoardRandom(LevelDefinition& level);

/// One chip more that the generator there begins with.
void AddGeneratorSetup(LevelDefinition& level, IntVector2 position);
/// One less; taken once more, the empty list goes too. False when there is none.
bool RemoveGeneratorSetup(LevelDefinition& level, IntVector2 position);
}  // namespace LevelEdits

}  // namespace QzMatch3
