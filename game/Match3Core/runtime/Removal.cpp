/*
 * Applies a single hit to a single cell. RemoveElement looks for whatever takes the hit, from the
 * top layer down, and hands it to that element's behaviour; colours and special pieces that are to
 * go reach Take. Take counts the goal, marks the piece as removed and starts Vanish, which empties
 * the cell after the delay, or else puts a special piece in its place. Lists of hits and walls are
 * only queued here, as messages for UpdateManager.
 */
#include "engine/core/Log.h"
#include "game/Match3Core/element/Curtains.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core::DealElementTool {

using engine::Ref;
using engine::Routine;

namespace {
/// A removed piece stays in its cell until it has vanished, so that nothing falls into it before.
Routine Vanish(Board& board, Ref<Element> piece, float delay, std::optional<Veil> unseen) {
    // The parameter unseen is not read, but it lives as long as this routine, and so the veil
    // stays on the piece until it is gone.
    Hold hold(board.movingCount, "removal");
    co_await Wait(delay);
    if (!piece) co_return;
    Cell& cell = *piece->GetCurrentCell();
    // Both are read before Destroy. If the cell holds another piece by now, that one must stay,
    // and the removal is not counted.
    const bool isThere = cell.element == piece, isStandard = piece->IsStandard();
    piece->Destroy();
    if (!isThere)
        co_return DebugUtils::Log(
            DebugType::Other, "{} , {}  处删除时，cell内的element已经不是当初的element，被重复删除多遍！！！！！！！",
            cell.row, cell.col);
    if (isStandard) ++Match3Logic::Instance()->RemoveNum;
    cell.SetElement(nullptr);
}

/// Takes a colour or a special piece off the board, or puts a special piece in its place.
void Take(Board& board, Cell& cell, const Ref<Element>& piece, const ElementRemoveInfo& hit, ElementDealType dealType) {
    const bool goes = hit.ChangeToBomb == ElementType::None;
    if (goes && engine::Log::level == engine::LogLevel::Debug)
        engine::Log::Debug("[RemoveElement]: {0}", engine::NameOf(piece->type));
    if (dealType != ElementDealType::None) ProcessTool::ProcessRound(board, cell, hit.bombInfo, piece->type);
    if (goes) engine::Log::Debug("{}     **********", piece->color);
    const bool collected = hit.isCollect && !TargetTool::isCollectFinish(piece->color);
    if (collected) TargetTool::UpdateTargetState(board, piece->color, 0, piece);
    // Goes to the curtains and to the MatchTrigger message below; it becomes -1 if a special piece
    // is made, so that no colour is reported.
    int color = piece->color;
    if (goes) {
        // The piece stays in its cell until Vanish ends; this mark keeps a second hit from taking
        // it again.
        piece->removed = true;
        std::optional<Veil> unseen;
        if (collected || !hit.showAnim)
            unseen.emplace(piece);  // what flies to the goal, or into a special piece, is a copy
        else
            RenderManager::AddMessageToRenderList(RenderMessageType::RemoveElement,
                                                  Payload::RemoveElement{piece, piece->position});
        UpdateManager::Instance().Start(Vanish(board, piece, hit.delay, std::move(unseen)));
    } else if (const Ref<Element> made = cell.InsertStandardElement(hit.ChangeToBomb)) {
        made->color = color = -1;
        if (hit.RemoveFrom != ElementType::ColorBomb) DropAndMoveTool::CheckDrop(board, cell);
    }
    Curtains::ProcessCurtain(board, color);
    MessageDispatcher::SendMessage(MessageDispatcherType::MatchTrigger, {color, 1});
}
}  // namespace

void RemoveElement(Board& board, const ElementRemoveInfo& hit) {
    Cell& cell = *hit.cell;
    if (cell.empty || cell.HaveCurtains()) return;
    cell.isBeeFlyToThis = false;
    // When there is a bombInfo, its type outranks the hit's own dealType.
    const ElementDealType dealType = hit.bombInfo ? hit.bombInfo->type : hit.dealType;
    const Ref<Element> piece = cell.element;
    MatchState state{.board = &board, .cell = &cell, .triggerByType = hit.RemoveFrom, .dealType = dealType};
    const auto strike = [&](Ref<Element> layer) {
        state.element = layer;
        layer->behaviour->Trigger(state);
    };

    if (cell.topElement) return strike(cell.topElement);
    // A missing or moving piece lets the hit through to the grass or the bottomElement. The state
    // is built afresh for it, without the cause of the hit.
    if (!piece || piece->moving()) {
        if (hit.grassFlag) return ProcessTool::ProcessGrass(board, cell);
        state = {.board = &board, .cell = &cell};
        if (cell.bottomElement) strike(cell.bottomElement);
        return;
    }
    state.element = piece;
    if (piece->TriggerFlag(state) || piece->color == ElementType::Butterfly) return;
    if (piece->type >= ElementType::Shell) return strike(piece);
    // A special piece goes off instead of being removed, unless it has exploded already or the hit
    // is forced.
    if (piece->IsBomb() && !piece->exploded && !hit.force) return piece->Explode(hit.grassFlag, -1);

    if (hit.grassFlag)
        ProcessTool::ProcessGrass(board, cell);
    else if (cell.bottomElement && (hit.bombInfo || dealType != ElementDealType::None))
        strike(cell.bottomElement);
    // What ran above may already have removed the piece.
    if (!piece->removed) Take(board, cell, piece, hit, dealType);
}

bool MindsHits(const Cell& cell) {
    if (cell.empty || cell.HaveCurtains()) return false;
    // Same order as in RemoveElement: top, piece, bottom. Whether the piece is moving is not
    // considered.
    const Ref<Element>& taker = cell.topElement ? cell.topElement : cell.element ? cell.element : cell.bottomElement;
    return taker && (taker->IsIceCube() || taker->behaviour->MindsHits());
}

void RemoveElementList(RemoveElementListMessage message) {
    UpdateManager::Instance().AddMessageToLogicUpdate({LogicMessageType::RemoveElementList, std::move(message)});
}

void RemoveWallList(engine::RecycledList<WallRemoveInfo> walls) {
    UpdateManager::Instance().AddMessageToLogicUpdate(
        {LogicMessageType::RemoveWallList, RemoveWallListMessage{std::move(walls)}});
}

}  // namespace Match3Core::DealElementTool
