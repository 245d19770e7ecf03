#include "game/Match3Core/element/Swan.h"

#include "game/Match3Core/element/LayeredBehaviour.h"
#include "game/Match3Core/element/ObstacleViews.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/ExtendMethod.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;

namespace Swan {
namespace {
/// By where the way goes on from an end.
constexpr PoolType ends[] = {PoolType::SwanLakeEndpointLeft, PoolType::SwanLakeEndpointRight,
                             PoolType::SwanLakeEndpointUp, PoolType::SwanLakeEndpointDown};
/// By the direction in which it comes, and that in which it goes on.
constexpr PoolType runs[4][4] = {
    {PoolType::SwanLakeHorizontal, PoolType::None, PoolType::SwanLakeDownRight, PoolType::SwanLakeUpRight},
    {PoolType::None, PoolType::SwanLakeHorizontal, PoolType::SwanLakeDownLeft, PoolType::SwanLakeUpLeft},
    {PoolType::SwanLakeUpLeft, PoolType::SwanLakeUpRight, PoolType::SwanLakeVertical, PoolType::None},
    {PoolType::SwanLakeDownLeft, PoolType::SwanLakeDownRight, PoolType::None, PoolType::SwanLakeVertical}};

void Lay(Cell& cell, ElementType kind, PoolType view) {
    static std::map<PoolType, std::string> pictures;  // they are named as the views
    if (cell.empty) return;
    if (const Ref<Element> lake = cell.InsertBottomElement(kind))
        lake->sprite = pictures.try_emplace(view, fmt::format("match3/{}", engine::NameOf(view))).first->second.c_str();
}

void ShowStandBySwan(const Element& swan, Direction direction) {
    if (const auto figure = ViewOf<CarState>(swan)) figure->Idle(direction);
}

void Strike(Cell& cell) {
    cell.DestroyBlock = true;
    DealElementTool::RemoveElement(cell.board, {.cell = &cell, .delay = 0.2f});
}

/// Looks into the cells that all swans have left, as soon as the pieces that came there have nearly arrived.
engine::Routine LookForMatches(Board& board, std::vector<Cell*>& movedFishCell, Hold hold) {
    co_await Wait(0.23f);
    for (Cell* cell : std::exchange(ProcessTool::DelReapet(movedFishCell), {}))
        if (cell->element && RemoveMatchTool::RemoveMatch(board, cell->element) == ElementType::None) {
            DebugUtils::Log(DebugType::Other, "MoveSwan: Drop");
            DropAndMoveTool::CheckDrop(board, *cell);
        }
}

/// Takes all its steps: it changes places with the pieces in its way and clears what cannot move.
engine::Routine MoveSwan(Ref<Element> swan, std::vector<Cell*>& movedFishCell, Hold hold) {
    Board& board = *swan->board;
    while (swan && swan->FindFishCount > 0) {
        Cell& from = *swan->GetCurrentCell();
        Cell& to = *from.CatNextCell;
        while (to.element && to.element->moving()) co_await engine::NextFrame();  // a match has set it going
        --swan->FindFishCount;
        from.CanDoDrop = to.CanDoDrop = false;
        if (!to.isTopElementClear()) Strike(to);
        ShowStandBySwan(*swan, from.catPathDirection);
        const bool home = to.isCat(), swaps = !home && to.IsElemCanSwitch();
        const Ref<Element> other = swaps ? to.element : nullptr;  // until a match takes it
        if (home)
            ProcessTool::ProcessCat(board, to);
        else if (swaps)
            to.Exchange(from);
        else
            Strike(to);
        movedFishCell.push_back(&from);
        if (home || !swan->FindFishCount)
            UpdateManager::Instance().Start(
                LookForMatches(board, movedFishCell, Hold(Match3Logic::Instance()->BlockCount, "swan's match")));

        const engine::Vec3 start = from.Middle(), end = to.Middle();
        co_await During(0.3f, [&](float part) {
            swan->Place(glm::mix(start, end, part));
            if (other && from.element == other && other->IsStill()) other->Place(glm::mix(end, start, part));
        });
        co_await Wait(0.2f);
        from.CanDoDrop = to.CanDoDrop = true;
        if (home) {
            swan->Destroy();
            from.SetElement({});
        } else if (!swaps) {
            if (to.element && !to.element->removed) {  // the hit did not do
                TargetTool::UpdateTargetState(board, to.element->color);
                to.element->Destroy();
            }
            to.Leave();
            to.Exchange(from);
        }
        for (Cell* cell : {&from, &to})
            if (!cell->element) DropAndMoveTool::CheckUpDrop(board, *cell);
    }
}
}  // namespace

void ShowSwanLakeStartPos(Cell& currentCell) {
    Lay(currentCell, ElementType::CatJiao, ends[int(currentCell.catPathDirection)]);
}

void ShowSwanLakeEndPos(Cell& currentCell) {
    Lay(currentCell, ElementType::CatJiao,
        ends[int(BoardPathManager::GetOppositeDirection(currentCell.catPrePathDirection))]);
}

void ShowSwanLake(Cell& currentCell) {
    const Direction in = currentCell.catPrePathDirection, out = currentCell.catPathDirection;
    const PoolType view = runs[int(in)][int(out)];
    if (view == PoolType::None) return engine::Log::Error("Init Swan Lake Error");
    Lay(currentCell, in == out ? ElementType::CatBian : ElementType::CatJiao, view);
}
}  // namespace Swan

/// Swims along its lake to its house. Hits give it steps, which it takes when the turn has come to rest.
class SwanBehaviour : public ElementBehaviour {
    static constexpr int most = 7;

    void InitRenderObj(const Ref<engine::Object>&) override {
        Swan::ShowStandBySwan(*element, element->GetCurrentCell()->catPathDirection);
    }
    void Trigger(MatchState&) override {
        element->FindFishCount = std::min(element->FindFishCount + 1, most);
        RenderManager::AddMessageToRenderList(RenderMessageType::ProcessFish,
                                              Payload::PieceHit{element, element->position}, &ProcessRender);
    }
    static void ProcessRender(const Payload::PieceHit& hit) {
        PlaySound("nut_match");
        if (const Ref<engine::Object>& view = hit.element->StandByBomb) {
            engine::Tween::KillAll(view, true);
            ExtendMethod::GameLocalShakeScale(view, 0.3f, 0.3f, 10);
        }
    }
    void Walk() override {
        Match3Logic& logic = *Match3Logic::Instance();
        UpdateManager::Instance().Start(Swan::MoveSwan(element, logic.MovedFishCell, Hold(logic.BlockCount, "swan")));
    }
};
BEHAVIOUR(SwanBehaviour)

}  // namespace Match3Core
