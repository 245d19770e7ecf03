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
Tween Pulse(const Ref<Element>& piece, engine::Ease swelling, Vec3 way) {
    const auto swell = [piece](float part) { piece->scale = Vec3(1 + 0.07f * part); };
    const auto lean = [piece, way](float part) { piece->offset = way * (0.12f * part); };
    Tween pulse = UpdateManager::Instance().GetSequence();
    for (const float to : {1.f, 0.f})
        pulse.Append(Tween::Value(1 - to, to, swell).Over(0.6f).Ease(swelling))
            .Join(Tween::Value(1 - to, to, lean).Over(0.6f));
    return pulse.Loops(-1).OnKill([swell, lean] {
        swell(0);
        lean(0);
    });
}

void ShowArrow(Cell& cell, Direction way) {
    if (way > Direction::Down) return;
    Ref<Object>* const arrows[] = {&cell.LeftTipShow, &cell.RightTipShow, &cell.UpTipShow, &cell.DownTipShow};
    constexpr int effects[] = {PoolType::Left, PoolType::Right, PoolType::Up, PoolType::Down};
    Ref<Object>& arrow = *arrows[int(way)];
    if (!arrow) arrow = PoolManager::Ins().SpawnEffect(effects[int(way)], cell.board.view, true);
    if (!arrow) return;
    arrow->SetLocalPosition(cell.Middle());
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
        cell.ActiveTipEffect(piece == owner ? Pulse(piece, engine::Ease::Linear, DirectionExtensions::ToVector3(way))
                                            : Pulse(piece, engine::Ease::OutQuad, Vec3(0)));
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
