#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolManager.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/RenderManager.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Object;
using engine::Ref;
using engine::Tween;
using engine::Vec3;

namespace {
/// It swells, and leans that way.
Tween Pulse(const Ref<Element>& piece, Vec3 lean) {
    const auto pose = [piece, lean](float part) {
        piece->scale = Vec3(1 + 0.07f * part);
        piece->offset = lean * part;
    };
    return UpdateManager::Instance()
        .GetSequence()
        .Append(Tween::Value(0, 1, pose).Over(0.6f))
        .Append(Tween::Value(1, 0, pose).Over(0.6f))
        .Loops(-1)
        .OnKill([pose] { pose(0); });
}

void ShowArrow(Cell& cell, Direction way) {
    if (way > Direction::Down) return;
    Ref<Object>* const arrows[] = {&cell.LeftTipShow, &cell.RightTipShow, &cell.UpTipShow, &cell.DownTipShow};
    constexpr int effects[] = {PoolType::Left, PoolType::Right, PoolType::Up, PoolType::Down};
    Ref<Object>& arrow = *arrows[int(way)];
    if (!arrow) arrow = PoolManager::Ins().SpawnEffect(effects[int(way)], cell.board.view, true);
    if (!arrow) return;
    arrow->SetLocalPosition(ProcessTool::GetPosition(cell));
    arrow->SetLocalAngles({0, 0, TurnOf(way)});
}

void EndHint(const std::vector<Cell*>& cells) {
    for (Cell* cell : cells) {
        std::exchange(cell->seq, {}).Kill();
        for (Ref<Object>* arrow : {&cell->LeftTipShow, &cell->RightTipShow, &cell->UpTipShow, &cell->DownTipShow})
            PoolManager::Ins().DeSpawnEffect(std::exchange(*arrow, nullptr), 0);
    }
}
}  // namespace

void RemoveCheckInfo::Tip() const {
    if (!RenderManager::Instance().shown) return;
    for (const auto* pieces : {&list, &otherList})
        for (const Ref<Element>& piece : *pieces)
            if (!piece) return DebugUtils::Log(DebugType::Other, "{}   {}   is null!", piece->row, piece->col);
    const Direction way =
        otherList.empty() ? Direction::Mix : GetHaveElementAndCellTool::GetDirToElements(*owner, *otherList.front());
    for (const Ref<Element>& piece : list) {
        Cell& cell = *piece->GetCurrentCell();
        cell.seq.Kill();
        cell.ActiveTipEffect(Pulse(piece, piece == owner ? DirectionExtensions::ToVector3(way) * 0.12f : Vec3(0)));
    }
    ShowArrow(*owner->GetCurrentCell(), way);
}

void RemoveCheckInfo::StopTip() {
    std::vector<Cell*> cells;
    for (Cell& cell : Match3Logic::Instance()->currentBoard->Cells())
        if (cell.seq.IsAlive()) cells.push_back(&cell);
    RenderManager::AddMessageToRenderList(RenderMessageType::StopTip, std::move(cells), EndHint);
}

}  // namespace Match3Core
