#pragma once
#include "game/match3_classic/model/LevelDefinition.h"

namespace QzMatch3 {

/// Boards as text, for level files and tests: a word for each cell, rows from the top. A word is the sign of what lies
/// in the cell, followed by what else there is, with a number where it has more than one layer: `r`, `?*`, `.x2`,
/// `gi2[`.
///
///   r g b y p o   chips by colour      ?  any colour        .  nothing           #  no cell
///   - | B D M     rockets, bomb, disco ball, missile        u k + f  bunny, cookie, more moves, falling pickup
///   R S           rock, snow rock      H 1 2 3  magic hats: bunnies, bombs, missiles, rockets
///   G             growing element      _  gap of a belt
///
///   *  new chips enter   ! falling pickups leave   ^ _ [ ]  walls above, below, left, right   <1 >1  ends of portal 1
///   x  box   n  net   c  chain   i  ice   k  basket   s  snow   w  bubbles   a  carpet   l  slate   h  hole
///   t  level of a rock or pickup   m  what a hat holds
namespace LevelDrawing {
/// The cell that a word stands for. None for a word with signs that nobody knows.
std::optional<LevelDefinition::SlotDefinition> CellOf(std::string_view word);
/// Draws a cell anew and keeps of it what words cannot say. False, and nothing changes, for a word that nobody knows.
bool Redraw(LevelDefinition::SlotDefinition& cell, std::string_view word);
/// The word that comes nearest to a cell.
std::string WordOf(const LevelDefinition::SlotDefinition& cell);
char SignOf(ChipType chipType, ItemColor itemColor);  // '~' for what has none

/// Gives the level the size and the cells of a drawing; lines end at line breaks. Answers the words it could not read.
std::vector<std::string> Draw(LevelDefinition& level, std::string_view drawing);
}  // namespace LevelDrawing

}  // namespace QzMatch3
