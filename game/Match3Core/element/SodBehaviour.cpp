#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ObstacleViews.h"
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

/// One of the two rolls, and the cells up to the next hole, or the area's edge.
struct Strip {
    Strip(Cell& originCell, Direction way) : way(way) {
        for (Cell* cell = &originCell; (cell = cell->Beside(way)) && !cell->empty;) cells.push_back(cell);
    }
    Direction way;
    std::vector<Cell*> cells;
    Ref<Object> roll;  // none while nobody looks
};

/// Up or to the right, and down or to the left.
std::pair<Strip, Strip> GetSodList(Cell& originCell, bool isVertical) {
    return {Strip(originCell, isVertical ? Direction::Up : Direction::Right),
            Strip(originCell, isVertical ? Direction::Down : Direction::Left)};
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
        UpdateManager::Instance().Start(ExplodeLogic(cell, !SodUtilites::IsSodHorizontal(element->type),
                                                     Hold(Match3Logic::Instance()->BlockCount, "sod")));
        ShowEffect(burst, *hit.board, element->position, 0.6f);
        PlaySound("laying_lawn");
        RenderManager::AddMessageToRenderList(RenderMessageType::ShowOrHideSprite,
                                              Payload::ShowOrHideSprite{element, false});
        UpdateManager::Instance().AddTimer(0.6f, [&cell] { LayLawn(cell); });
    }
    void Going() override {
        if (const Ref<Element>& there = element->GetCurrentCell()->element; there && there.Get() != element)
            DebugUtils::LogError(DebugType::Other, "下落过程中触发Sod");
    }
    static Ref<Element> LayLawn(Cell& cell) {
        return cell.CantSetSod() ? nullptr : cell.InsertBottomElement(ElementType::Lawn_0);
    }

    using Strip = SodUtilites::Strip;
    /// Both rolls set out together; the longer way goes on alone.
    static engine::Routine ExplodeLogic(Cell& start, bool isVertical, Hold hold) {
        auto [sodList1, sodList2] = SodUtilites::GetSodList(start, isVertical);
        const std::array strips{&sodList1, &sodList2};
        for (Strip* strip : strips) {
            auto& [way, cells, roll] = *strip;
            if (cells.empty()) continue;
            for (Cell* cell : cells) cell->CanDoDrop = false;
            roll = ShowEffect(isVertical ? PoolType::SodVertical : PoolType::SodHorizontal, start.board, start.Middle(),
                              pace * cells.size() + 0.37f);
            if (roll && strip == &sodList1)  // mirrored
                roll->SetLocalScale(roll->LocalScale() * (Vec3(1) - 2.0f * DirectionExtensions::ToVector3(way)));
        }
        for (size_t i = 0; i < std::max(sodList1.cells.size(), sodList2.cells.size()); ++i) {
            co_await Wait(pace);
            for (const Strip* strip : strips)
                if (const auto& [way, cells, roll] = *strip; i < cells.size())
                    HandleCell(*cells[i], roll, DirectionExtensions::ToVector3(way), i + 1 == cells.size());
        }
        for (const Strip* strip : strips)
            for (Cell* cell : strip->cells)
                if (!cell->element) DropAndMoveTool::CheckUpDrop(start.board, *cell);
    }

    static void HandleCell(Cell& cell, const Ref<Object>& roll, Vec3 way, bool isFinalStep) {
        cell.CanDoDrop = true;
        const Ref<Element> lawn = LayLawn(cell);
        if (!roll) return;
        const float time = isFinalStep ? 0.35f : pace;
        ExtendMethod::GameTweenLocalMove(roll, cell.Middle() + way * 0.3f, time).Ease(engine::Ease::Linear);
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
