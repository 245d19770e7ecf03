#include "game/Match3Core/element/TargetTool.h"

#include <algorithm>

#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/Flights.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/element/LevelEnd.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::TargetTool {

using engine::Ref;
using engine::Vec3;
using Goal = CollectElemTypeIndex;

engine::PerRun<std::map<int, int>> targetDic;

namespace {
constexpr int lawnFollowsBoardFrom = 11;  // earlier levels give the number of lawns themselves

/// Takes one off a goal. Answers the goal when something is to fly there: -1 when none of the level counts the piece,
/// or when it was done before.
int Count(int flag) {
    const int goal = MatchTypeTool::ElementTypeToTargetIndex(flag);
    const auto found = targetDic->find(goal);
    if (found == targetDic->end()) return -1;
    const bool open = found->second-- > 0;
    Match3Logic::Instance()->isFinish = isFinishCheck();
    return open ? goal : -1;
}

/// A large collectable is free once no floor is left below it.
bool IsVaseFloorLeft(Board& board) {
    bool left = false;
    board.EachInArea([&](Cell& cell) { left |= cell.isInVase && cell.bottomElement; });
    return left;
}
}  // namespace

void Reset(const LevelData& level) {
    targetDic->clear();
    for (int i = 0; i < int(level.targetList.size()); ++i)
        if (level.targetList[i]) targetDic->emplace(i, level.targetList[i]);
    // A count of 1 means all that there are: the pieces add themselves as they come onto the board.
    for (Goal goal : {Goal::Lawn, Goal::Juice, Goal::Cloud, Goal::Grass})
        if (const auto found = targetDic->find(int(goal)); found != targetDic->end() && found->second == 1)
            found->second = 0;
    if (level.level >= lawnFollowsBoardFrom && targetDic->contains(int(Goal::Lawn))) (*targetDic)[int(Goal::Lawn)] = 0;
}

void AddToTarget(int flag, int count) {
    const int goal = MatchTypeTool::ElementTypeToTargetIndex(flag);
    const auto found = targetDic->find(goal);
    if (found == targetDic->end()) return;
    found->second += count;
    GoalDisplay::Instance().UpdateTargetNum(goal);
}

void SetCellCountToTarget(int count) { AddToTarget(ElementType::Grass, count); }

void UpdateTargetState(Board& board, int flag, int layer, const Ref<Element>& piece) {
    const int goal = Count(flag);
    if (!piece) {
        const int told = MatchTypeTool::ElementTypeToTargetIndex(flag);
        if (targetDic->contains(told)) Statements(board, told);
    } else if (goal >= 0) {
        if (goal <= int(Goal::Purple))
            Flights::FlyStandard(board, goal, piece, layer);
        else
            Flights::FlyPiece(board, goal, piece);
    }
}

void UpdateTargetState(Board& board, int flag, Vec3 from, int picture) {
    if (const int goal = Count(flag); goal >= 0) Flights::FlyPicture(board, goal, from, picture);
}

void Statements(Board& board, int goal) {
    GoalDisplay::Instance().UpdateTargetNum(goal);
    const Match3Logic& logic = *Match3Logic::Instance();
    if (logic.isFinish && !logic.isFinishing) GameEndProcess(board);
}

bool isFinishCheck() {
    return std::ranges::none_of(*targetDic, [](const auto& goal) { return goal.second > 0; });
}
bool isCollectFinish(int flag) {
    const auto found = targetDic->find(MatchTypeTool::ElementTypeToTargetIndex(flag));
    return found == targetDic->end() || found->second <= 0;
}
bool ElementInTargetState(int flag) { return targetDic->contains(MatchTypeTool::ElementTypeToTargetIndex(flag)); }
bool IsOtherThanGrassCollectFinish() {
    return std::ranges::any_of(*targetDic,
                               [](const auto& goal) { return goal.first != int(Goal::Grass) && goal.second > 0; });
}

// --- areas ---

bool targetIsZero(Board& board) {
    const bool hasTreasure = ElementInTargetState(ElementType::Treasure_0);
    const bool hasJewel = ElementInTargetState(ElementType::Jewel);
    bool cleared = !ElementInTargetState(ElementType::Grass) || ProcessTool::CheckAllGrassFinished(board);
    if (ElementInTargetState(ElementType::Butterfly)) {
        const bool free = ProcessTool::CheckButterIsNone(board);
        if (free) {  // what still blocks the area goes before the view does
            RemoveElementListMessage blockers{.board = &board};
            board.EachInArea([&](Cell& cell) {
                if (cell.empty || !cell.Blocked()) return;
                cell.DestroyBlock = true;
                blockers.list.push_back({.cell = &cell, .delay = 0.2f, .isCollect = true});
            });
            if (!blockers.list.empty()) DealElementTool::RemoveElementList(std::move(blockers));
        }
        cleared &= free;
    }
    if (ElementInTargetState(ElementType::Collect_1_2)) cleared &= !IsVaseFloorLeft(board);
    return cleared && !hasJewel && hasTreasure && ProcessTool::GetTreasures(board).empty();
}

// --- scores ---

bool IsSingleTargetFinished(Board& board, int kind) {
    if (ElementInTargetState(kind)) {
        if (kind == ElementType::Jewel) return false;
        if (kind == ElementType::Butterfly) return ProcessTool::CheckButterIsNone(board);
        if (kind == ElementType::Grass) return ProcessTool::CheckAllGrassFinished(board);
        if (kind == ElementType::Collect_1_2) return !IsVaseFloorLeft(board);
        return true;
    }
    return false;
}

ActionScore CountCellTarget(Cell& cell, bool includeNeighbours) {
    ActionScore score;
    const auto count = [&](const Ref<Element>& piece) {
        if (piece) score.goalsCount += IsSingleTargetFinished(cell.board, piece->color);
    };
    if (cell.topElement)
        count(cell.topElement);
    else {
        count(cell.bottomElement);
        count(cell.element);
    }
    if (includeNeighbours)
        for (Direction side : {Direction::Left, Direction::Right, Direction::Up, Direction::Down}) {
            Cell* near = GetHaveElementAndCellTool::GetCell(cell.board, side, cell.row, cell.col);
            if (!near || !near->GetIsCanRemoveByRoundOfNormalRange()) continue;
            if (near->topElement) {
                count(near->topElement);
                continue;
            }
            count(near->bottomElement);
            if (near->element) score.goalsCount += ElementInTargetState(near->element->color);
        }
    return score;
}

}  // namespace Match3Core::TargetTool
