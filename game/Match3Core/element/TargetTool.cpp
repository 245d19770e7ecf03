#include "game/Match3Core/element/TargetTool.h"

#include <algorithm>

#include "game/Match3Core/element/CollectElemTypeIndex.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/Flights.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/element/LevelEnd.h"
#include "game/Match3Core/element/MatchTypeTool.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::TargetTool {

using engine::Ref;
using engine::Vec3;
using Goal = CollectElemTypeIndex;

engine::PerRun<std::map<int, int>> targetDic;

namespace {
constexpr int lawnFollowsBoardFrom = 11;  // earlier levels give the number of lawns themselves

/// Takes one off the goal of a piece, and answers that goal; -1 when none of the level counts it.
int Count(int flag) {
    const int goal = MatchTypeTool::ElementTypeToTargetIndex(flag);
    if (!CollectTypeInTargetState(goal)) return -1;
    --targetDic->at(goal);
    return goal;
}

/// Sets whether every goal is met. The level's end begins later, when the last piece has reached its goal (Statements).
void NoteWhetherDone() {
    Match3Logic& logic = *Match3Logic::Instance();
    logic.isFinish = logic.isFinishing || isFinishCheck();
}

/// The same, but also -1 for a goal that was done before: nothing flies there.
int CountForFlight(int flag) {
    const int goal = Count(flag);
    if (goal >= 0 && targetDic->at(goal) < 0) {
        DebugUtils::Log(DebugType::Other, "目标并非收集目标");
        return -1;
    }
    if (goal >= 0) NoteWhetherDone();
    return goal;
}

void HandleNonElementTarget(Board& board, int flag) {
    const int goal = Count(flag);
    if (goal < 0) return;
    NoteWhetherDone();
    Statements(board, goal);
}

/// A large collectable is free once no floor is left below it.
bool IsVaseFloorLeft(Board& board) {
    bool left = false;
    board.EachInArea([&](Cell& cell) { left |= cell.isInVase && cell.bottomElement; });
    return left;
}
}  // namespace

void ResetDynamicTarget(const LevelData& level) {
    for (Goal goal : {Goal::Lawn, Goal::Juice, Goal::Cloud, Goal::Grass})
        if (const auto found = targetDic->find(int(goal)); found != targetDic->end() && found->second == 1)
            found->second = 0;
    if (level.level >= lawnFollowsBoardFrom && targetDic->contains(int(Goal::Lawn))) (*targetDic)[int(Goal::Lawn)] = 0;
}

void AddToTarget(int flag, int count) {
    const int goal = MatchTypeTool::ElementTypeToTargetIndex(flag);
    const auto found = targetDic->find(goal);
    if (found == targetDic->end()) return;
    if (Match3Logic::Instance()->isFinish) return;  // the level is won: what still spills opens no goal again
    found->second += count;
    GoalDisplay::Instance().UpdateTargetNum(goal);
}

void SetCellCountToTarget(int count) { AddToTarget(ElementType::Grass, count); }

void UpdateTargetState(Board& board, int flag, int layer, const Ref<Element>& piece) {
    if (!piece) return HandleNonElementTarget(board, flag);
    const int goal = CountForFlight(flag);
    if (goal < 0) return;
    const Vec3 icon = GoalDisplay::Instance().GetCollectEndPos(goal);
    if (goal <= int(Goal::Purple))
        HandleStandardElement(board, piece, goal, icon, layer);
    else if (goal == int(Goal::Treasure))
        HandlePearlElement(board, piece, goal, icon);
    else if (goal == int(Goal::ButterFly))
        UpdateManager::Instance().AddMessageToLogicUpdate(
            {LogicMessageType::ButterFlyToTarget, ButterFlyToTargetMessage{piece, icon, &board, goal}});
    else
        HandleVaseElement(board, piece, goal, icon);
}

void UpdateTargetState(Board& board, int flag, Vec3 from, const Ref<engine::Sprite>& picture) {
    if (const int goal = CountForFlight(flag); goal >= 0)
        HandlePicture(board, picture, from, goal, GoalDisplay::Instance().GetCollectEndPos(goal));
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
bool CollectTypeInTargetState(int type) { return targetDic->contains(type); }
bool ElementInTargetState(int flag) { return CollectTypeInTargetState(MatchTypeTool::ElementTypeToTargetIndex(flag)); }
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
    return cleared && !hasJewel && hasTreasure && CheckPearlIsZero(board);
}

bool CheckPearlIsZero(Board& board) { return ProcessTool::GetTreasures(board).empty(); }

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
            Cell* near = cell.Beside(side);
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
