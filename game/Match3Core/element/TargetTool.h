#pragma once
#include <map>

#include "engine/core/Application.h"
#include "game/Match3Core/levels/ActionScore.h"
#include "game/Match3Core/levels/LevelData.h"
#include "game/Match3Core/runtime/Board.h"

namespace engine {
class Sprite;
}

namespace Match3Core {

/// The goals of the level in play. Pieces count by their code; MatchTypeTool says for which goal.
namespace TargetTool {

/// What is still to collect, by goal index. Only goals of the level stand in it; a count of 0 or less is done.
extern engine::PerRun<std::map<int, int>> targetDic;

/// For a new table, before the boards are built: goals that mean all that there are begin at 0, and the pieces add
/// themselves as they come onto a board.
void ResetDynamicTarget(const LevelData& level);
/// One more to collect, for goals that count what lies on the board.
void AddToTarget(int flag, int count = 1);
void SetCellCountToTarget(int count);  // for the goal to cover all cells with grass

/// Counts a piece of code `flag`. It flies to its goal, and counts there when it arrives; without a piece at once.
/// `layer` orders flying colour pieces, the highest above.
void UpdateTargetState(Board& board, int flag, int layer = 0, const engine::Ref<Element>& piece = {});
/// The same for something that was never a piece: its picture flies from a place of the board.
void UpdateTargetState(Board& board, int flag, engine::Vec3 from, const engine::Ref<engine::Sprite>& picture);
/// Something has arrived at a goal. The last arrival begins the level's end.
void Statements(Board& board, int goal);

bool isFinishCheck();                     // every goal is done
bool isCollectFinish(int flag);           // a piece of that code has no open goal
bool ElementInTargetState(int flag);      // the level has a goal for it, done or not
bool CollectTypeInTargetState(int type);  // the same by the goal's index
bool IsOtherThanGrassCollectFinish();     // some other goal than grass is open
/// The area in play is cleared, so that the board may move on. Once its butterflies are free, asking also removes what
/// still blocks cells there.
bool targetIsZero(Board& board);
bool CheckPearlIsZero(Board& board);  // no chest is left in it

// --- how much a move would do for the goals ---
bool IsSingleTargetFinished(Board& board, int kind);
ActionScore CountCellTarget(Cell& cell, bool includeNeighbours);

}  // namespace TargetTool

/// The rules of obstacles reach the goals by these.
namespace ProcessTool {
using TargetTool::ElementInTargetState, TargetTool::isCollectFinish, TargetTool::isFinishCheck, TargetTool::Statements,
    TargetTool::targetIsZero, TargetTool::UpdateTargetState;
}

}  // namespace Match3Core
