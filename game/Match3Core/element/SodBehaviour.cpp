#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ExtendMethod.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;
using engine::Vec3;

namespace SodUtilites {
namespace {
bool IsSodHorizontal(int type) { return type >= ElementType::SodHorizontal_X && type <= ElementType::SodHorizontal_2; }

/// The cells from a sod to the next hole, or the area's edge.
std::vector<Cell*> CellsAlong(Cell& originCell, Direction way) {
    std::vector<Cell*> cells;
    for (Cell* cell = &originCell;
         (cell = GetHaveElementAndCellTool::GetCell(cell->board, way, cell->row, cell->col)) && !cell->empty;)
        cells.push_back(cell);
    return cells;
}

/// The ways of its two rolls: up or to the right, and down or to the left.
auto GetSodList(Cell& originCell, bool isVertical) {
    return std::pair{CellsAlong(originCell, isVertical ? Direction::Up : Direction::Right),
                     CellsAlong(originCell, isVertical ? Direction::Down : Direction::Left)};
}
}  // namespace
}  // namespace SodUtilites

/// A roll of turf. Its last hit unrolls it both ways along its row or column, and lawn lies wherever it went.
class SodBehaviour : public LayeredBehaviour {
    static constexpr float pace = 0.2f;  // seconds a cell
    static constexpr int burst = 70007000;

    void Trigger(MatchState& hit) override {
        if (!Process({.delay = 0.65f, .wholeBlocks = false, .leaving = Leaving::AtTheLast})) return;
        Cell& cell = *element->GetCurrentCell();
        cell.DestroyBlock = false;
        if (!IsCanDestroy()) return;
        ShowEffect(burst, *hit.board, element->position, 0.6f);
        PlaySound("laying_lawn");
        ShowLevel();
        ExplodeLogic(cell, !SodUtilites::IsSodHorizontal(element->type));
    }
    void Going() override {
        if (const Ref<Element>& there = element->GetCurrentCell()->element; there && there.Get() != element)
            DebugUtils::LogError(DebugType::Other, "下落过程中触发Sod");
    }
    void Gone() override {
        Cell& cell = *element->GetCurrentCell();
        if (!cell.CantSetSod()) cell.InsertBottomElement(ElementType::Lawn_0);
        LayeredBehaviour::Gone();
    }

    static void ExplodeLogic(Cell& cell, bool isVertical) {
        const auto [sodList1, sodList2] = SodUtilites::GetSodList(cell, isVertical);
        const auto roll = [&](const std::vector<Cell*>& cells, Direction way) {
            UpdateManager::Instance().Start(Roll(cell, cells, way, Hold(Match3Logic::Instance()->BlockCount, "sod")));
        };
        roll(sodList1, isVertical ? Direction::Up : Direction::Right);
        roll(sodList2, isVertical ? Direction::Down : Direction::Left);
    }

    static engine::Routine Roll(Cell& start, std::vector<Cell*> cells, Direction way, Hold hold) {
        Board& board = start.board;
        if (cells.empty()) co_return;
        const bool isVertical = way == Direction::Up || way == Direction::Down;
        const Ref<Object> roll = ShowEffect(isVertical ? PoolType::SodVertical : PoolType::SodHorizontal, board,
                                            ProcessTool::GetPosition(start), pace * cells.size() + 0.37f);
        if (roll && (way == Direction::Up || way == Direction::Right))
            roll->SetLocalScale(roll->LocalScale() *
                                (Vec3(1) - 2.0f * DirectionExtensions::ToVector3(way)));  // mirrored
        for (Cell* cell : cells) cell->CanDoDrop = false;
        for (Cell* cell : cells) {
            co_await Wait(pace);
            HandleCell(*cell, roll, DirectionExtensions::ToVector3(way), cell == cells.back());
        }
        for (Cell* cell : cells)
            if (!cell->element) DropAndMoveTool::CheckUpDrop(board, *cell);
    }

    static void HandleCell(Cell& cell, const Ref<Object>& roll, Vec3 way, bool isFinalStep) {
        cell.CanDoDrop = true;
        const Ref<Element> lawn = cell.CantSetSod() ? nullptr : cell.InsertBottomElement(ElementType::Lawn_0);
        if (!roll) return;
        const float time = isFinalStep ? 0.35f : pace;
        ExtendMethod::GameTweenLocalMove(roll, ProcessTool::GetPosition(cell) + way * 0.3f, time)
            .Ease(engine::Ease::Linear);
        if (isFinalStep)
            ExtendMethod::GameTweenScale(&roll->Get<Sod>()->skeletonAnimation->GetObject(),
                                         Vec3(1) - 0.9f * glm::abs(way), time)
                .Ease(engine::Ease::OutQuad);
        if (!lawn) return;
        // The lawn reaches as far as the roll has come.
        const auto uncover = [lawn, way](float part) {
            lawn->scale = Vec3(1) - glm::abs(way) * (1 - part);
            lawn->offset = -way * ((1 - part) * Board::CellSize / 2);
        };
        uncover(0);
        UpdateManager::Instance().GetSequence().Append(
            engine::Tween::Value(0, 1, uncover).Over(time).Ease(engine::Ease::Linear));
    }
};
BEHAVIOUR(SodBehaviour)

}  // namespace Match3Core
