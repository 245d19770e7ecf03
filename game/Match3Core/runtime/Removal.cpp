#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core::DealElementTool {

using engine::Ref;
using engine::Routine;

namespace {
/// A removed piece stays in its cell until it has vanished, so that nothing falls into it before.
Routine Vanish(Board& board, Ref<Element> piece, float delay) {
    Hold hold(board.movingCount, "removal");
    co_await Wait(delay);
    if (!piece) co_return;
    if (piece->IsStandard()) ++Match3Logic::Instance()->RemoveNum;
    Cell& cell = *piece->GetCurrentCell();
    piece->Destroy();
    if (cell.element.Identity() == piece.Identity()) cell.SetElement(nullptr);
}

/// Takes a colour or a special piece off the board, or puts a special piece in its place.
void Take(Board& board, Cell& cell, const Ref<Element>& piece, const ElementRemoveInfo& hit, ElementDealType dealType) {
    if (dealType != ElementDealType::None) ProcessTool::ProcessRound(board, cell, hit.bombInfo, piece->type);
    const bool collected = hit.isCollect && !TargetTool::isCollectFinish(piece->color);
    if (collected) TargetTool::UpdateTargetState(board, piece->color, 0, piece);
    int color = piece->color;
    if (hit.ChangeToBomb == ElementType::None) {
        piece->removed = true;
        if (collected)
            piece->hidden = true;  // it is on its way to the goal
        else if (hit.showAnim)
            ShowPop(piece, hit.delay);
        UpdateManager::Instance().Start(Vanish(board, piece, hit.delay));
    } else if (const Ref<Element> made = cell.InsertStandardElement(hit.ChangeToBomb)) {
        made->color = color = -1;
        ShowBirth(made);
        if (hit.RemoveFrom != ElementType::ColorBomb) DropAndMoveTool::CheckDrop(board, cell);
    }
    engine::Single<MessageDispatcher>()->MatchTrigger({color, 1});
}
}  // namespace

void RemoveElement(Board& board, const ElementRemoveInfo& hit) {
    Cell& cell = *hit.cell;
    if (cell.empty || cell.IsHaveCurtain) return;
    cell.isBeeFlyToThis = false;
    const ElementDealType dealType = hit.bombInfo ? hit.bombInfo->type : hit.dealType;
    const Ref<Element> piece = cell.element;
    MatchState state{.board = &board, .cell = &cell, .triggerByType = hit.RemoveFrom, .dealType = dealType};
    const auto strike = [&](Ref<Element> layer) {
        state.element = layer;
        layer->behaviour->Trigger(state);
    };

    if (cell.topElement) return strike(cell.topElement);
    if (!piece || piece->IsMoving()) {
        if (hit.grassFlag) return ProcessTool::ProcessGrass(board, cell);
        state = {.board = &board, .cell = &cell};
        if (cell.bottomElement) strike(cell.bottomElement);
        return;
    }
    state.element = piece;
    if (piece->TriggerFlag(state) || piece->color == ElementType::Butterfly) return;
    if (piece->type >= ElementType::Shell) return strike(piece);
    if (piece->IsBomb() && !piece->exploded && !hit.force) return piece->Explode(hit.grassFlag, -1);

    if (hit.grassFlag)
        ProcessTool::ProcessGrass(board, cell);
    else if (cell.bottomElement && dealType != ElementDealType::None)
        strike(cell.bottomElement);
    if (!piece->removed) Take(board, cell, piece, hit, dealType);
}

namespace {
Routine DealElement(RemoveElementListMessage message) {
    co_await engine::NextFrame();
    Board& board = *message.board;
    // What is hit counts as moving until its turn comes.
    std::erase_if(message.list, [](const ElementRemoveInfo& hit) {
        const Ref<Element>& piece = hit.cell->element;
        if (!piece || !hit.cell->isTopElementClear() || (!piece->IsStandard() && !piece->IsTreasure())) return false;
        if (piece->removed || piece->isReadyToBomb) return true;
        piece->SetMoving(true);
        return false;
    });
    if (message.delayStartTime > 0) co_await Wait(message.delayStartTime);
    PlaySound("elements_match");
    const float delay =
        message.removeFromType == ElementType::VH3Bomb ? Tuning().BombDropdelayTime : Tuning().DropdelayTime;
    int layer = int(message.list.size()) + 2;
    for (ElementRemoveInfo& hit : message.list) {
        const Ref<Element> piece = hit.cell->element;
        if (piece && !TargetTool::isCollectFinish(piece->type) && hit.cell->isTopElementClear()) {
            --layer;
            if (piece->IsJewel() && !piece->IsMoving())
                ProcessTool::ProcessJewel(board, *hit.cell);
            else if (!piece->removed && piece->IsStandard())
                TargetTool::UpdateTargetState(board, piece->type, layer, piece);
        }
        if (piece) piece->SetMoving(false);
        hit.delay = delay;
        hit.isCollect = false;
        RemoveElement(board, hit);
        if (piece && !piece->isDroped && !piece->removed) piece->SetMoving(true);  // it still falls
        if (message.delayTime > 0) co_await Wait(message.delayTime);
    }
    if (!message.action) co_return;
    co_await Wait(1);
    message.action();
}

/// The seventh colour makes no special pieces: they go off at once.
void GoOff(Board& board, ElementType bomb, const RemoveElementListMessage& message) {
    const ElementRemoveInfo& centre = message.list.front();
    const int row = centre.cell->row, col = centre.cell->col;
    if (bomb == ElementType::AreaBomb)
        return RemoveArea(board, row, col, Tuning().CombineAreaBombNum, centre.grassFlag);
    if (bomb == ElementType::ColorBomb) return RemoveAll(board, row, col, centre.grassFlag);
    for (const ElementRemoveInfo& hit : message.list) {
        const Cell& cell = *hit.cell;
        if (bomb == ElementType::HorizontalBomb)
            RemoveRow(board, cell.row, cell.col, centre.grassFlag, ElementType::None);
        else if (bomb == ElementType::VerticalBomb)
            RemoveCol(board, cell.row, cell.col, centre.grassFlag, ElementType::None);
        else
            FlyRemoveOneTarget(board, cell.row, cell.col, Tuning().BeeBombNum * Match3Logic::Instance()->BeeLevel,
                               ElementType::None, centre.grassFlag);
    }
}

Routine Merge(RemoveElementListMessage message) {
    co_await engine::NextFrame();
    Board& board = *message.board;
    const float flight = Tuning().CreateBombSpeed;
    ElementRemoveInfo& centre = message.list.front();
    const Ref<Element> middle = centre.cell->element;
    PlaySound("elements_match");
    if (middle && middle->type == ElementType::Standard_6) {
        GoOff(board, std::exchange(centre.ChangeToBomb, ElementType::None), message);
    } else if (middle) {
        ShowMix(middle);
    }
    for (size_t i = 1; i < message.list.size(); ++i) {
        ElementRemoveInfo& hit = message.list[i];
        if (const Ref<Element> piece = hit.cell->element) {
            if (middle && !hit.cell->Blocked()) ShowMerge(piece, middle, flight);
            piece->SetMoving(false);
        }
        hit.delay = flight;
        RemoveElement(board, hit);
    }
    co_await Wait(flight - 0.03f);
    if (const Ref<Element> piece = centre.cell->element) {
        piece->SetMoving(false);
        piece->isReadyToBomb = false;
    }
    RemoveElement(board, centre);
}

using WallList = engine::RecycledList<WallRemoveInfo>;
Routine RemoveWalls(WallList walls) {
    co_await engine::NextFrame();
    for (const WallRemoveInfo& wall : walls) wall.targetCell->SetWall(wall.removeFromDir, false);
}
}  // namespace

void RemoveElementList(RemoveElementListMessage message) {
    UpdateManager::Instance().Start(DealElement(std::move(message)));
}
void MergeElementList(RemoveElementListMessage message) { UpdateManager::Instance().Start(Merge(std::move(message))); }

void RemoveWallList(WallList walls) { UpdateManager::Instance().Start(RemoveWalls(std::move(walls))); }

}  // namespace Match3Core::DealElementTool
