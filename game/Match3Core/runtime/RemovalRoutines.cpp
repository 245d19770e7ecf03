/*
 * Carries out queued lists of hits and walls, as routines that spread over several frames. Each
 * handler at the end starts one routine per message, and each routine lets a frame pass first.
 * Pieces waiting for their turn are marked as moving; since RemoveElement passes over moving
 * pieces, the mark has to be cleared right before the hit. DealElement works through a plain list,
 * DealElementToCreateBomb through one whose centre becomes a special piece.
 */
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/ProcessTool.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/LogicMessageHandle.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using namespace DealElementTool;

/// How lists of hits are carried out.

namespace {

/// What is to be hit counts as moving until its turn comes; false for what is gone already.
bool Reserve(const Cell& cell) {
    const Ref<Element>& piece = cell.element;
    // These hits stay in the list without a reservation: there is no piece, something covers it,
    // or it is neither a standard piece nor a treasure.
    if (!piece || !cell.isTopElementClear() || (!piece->IsStandard() && !piece->IsTreasure())) return true;
    if (piece->IsTaken()) return false;
    piece->SetMoving(true);
    return true;
}

/// A piece that the hit will take counts for its goal.
void Collect(Board& board, Cell& cell, int& layer) {
    const Ref<Element> piece = cell.element;
    if (!piece || TargetTool::isCollectFinish(piece->type)) return;
    if (cell.topElement || cell.IsHaveCurtain || piece->IsIceCube()) return;  // these take the hit for it
    // For a list of 3 hits layer starts at 5, so the first piece counted gets 4 and the next 3.
    --layer;
    if (piece->IsJewel() && !piece->moving())
        ProcessTool::ProcessJewel(board, cell);
    else if (!piece->removed && piece->IsStandard())
        TargetTool::UpdateTargetState(board, piece->type, layer, piece);
}

Routine DealElement(RemoveElementListMessage message) {
    co_await engine::NextFrame();
    Board& board = *message.board;
    // Reserve also marks the pieces, so they are held during the whole delayStartTime.
    std::erase_if(message.list, [](const ElementRemoveInfo& hit) { return !Reserve(*hit.cell); });
    if (message.delayStartTime > 0) co_await Wait(message.delayStartTime);
    PlaySound("elements_match");
    const float delay =
        message.removeFromType == ElementType::VH3Bomb ? Tuning().BombDropdelayTime : Tuning().DropdelayTime;
    int layer = int(message.list.size()) + 2;
    for (ElementRemoveInfo& hit : message.list) {
        // A reference of its own, since RemoveElement may put something else into the cell.
        const Ref<Element> piece = hit.cell->element;
        Collect(board, *hit.cell, layer);
        if (piece && !piece->isInPortal) piece->SetMoving(false);
        hit.delay = delay;
        // Collect has already counted the piece; left on, Take would count it a second time.
        hit.isCollect = false;
        RemoveElement(board, hit);
        if (piece && !piece->isDroped && !piece->removed) piece->SetMoving(true);  // it still falls
        // Wait begins to count a step late, which would add up to a rocket that outruns its hits.
        if (message.delayTime > 0) co_await Wait(message.delayTime - UpdateManager::step);
    }
    if (!message.action) co_return;
    co_await Wait(1);
    message.action();
}

/// The seventh colour makes no special pieces: they go off at once.
void GoOff(ElementType bomb, const ElementRemoveInfo& centre, const RemoveElementListToBombMessage& message) {
    Board& board = *message.board;
    const int row = centre.cell->row, col = centre.cell->col;
    // An area or colour bomb goes off once, from the centre; the kinds below go off from every
    // cell of the list, the centre included.
    if (bomb == ElementType::AreaBomb)
        return RemoveArea(board, row, col, Tuning().CombineAreaBombNum, centre.grassFlag);
    if (bomb == ElementType::ColorBomb) return RemoveAll(board, row, col, centre.grassFlag);
    for (const ElementRemoveInfo& hit : message.list) {
        const Cell& cell = *hit.cell;
        if (bomb == ElementType::HorizontalBomb)
            RemoveRow(board, cell.row, cell.col, centre.grassFlag);
        else if (bomb == ElementType::VerticalBomb)
            RemoveCol(board, cell.row, cell.col, centre.grassFlag);
        else
            FlyRemoveOneTarget(board, cell.row, cell.col, Tuning().BeeBombNum * Match3Logic::Instance()->BeeLevel,
                               ElementType::None, centre.grassFlag);
    }
}

Routine DealElementToCreateBomb(RemoveElementListToBombMessage message) {
    co_await engine::NextFrame();
    Board& board = *message.board;
    const float flight = Tuning().CreateBombSpeed;
    PlaySound("elements_match");
    ElementRemoveInfo* centre = nullptr;
    for (ElementRemoveInfo& hit : message.list) {
        if (hit.ChangeToBomb != ElementType::None) {
            // Points into message.list, which must not change from here on. If several hits ask
            // for a special piece, the last is the centre.
            centre = &hit;
            continue;
        }
        if (hit.cell->element) hit.cell->element->SetMoving(false);
        // The other pieces stay in their cells for the length of the flight.
        hit.delay = flight;
        RemoveElement(board, hit);
    }
    if (!centre) co_return;
    // A reference to the cell's own field, so after the wait below it shows whatever piece is
    // there by then.
    const Ref<Element>& middle = centre->cell->element;
    if (middle && middle->type == ElementType::Standard_6)
        GoOff(std::exchange(centre->ChangeToBomb, ElementType::None), *centre, message);
    // The centre changes slightly before the delay of the others is over.
    co_await Wait(flight - 0.03f);
    if (middle) {
        middle->SetMoving(false);
        middle->isReadyToBomb = false;
    }
    RemoveElement(board, *centre);
}

Routine RemoveWalls(RemoveWallListMessage message) {
    co_await engine::NextFrame();
    for (const auto& [cell, from] : message.list) {
        const bool isSideways = from == Direction::Left || from == Direction::Right;
        // A hit from the left clears the wall on the right and the other way round; up and down
        // are used as they are.
        cell->SetWall(isSideways ? BoardPathManager::GetOppositeDirection(from) : from, false);
    }
}

}  // namespace

void LogicMessageHandle::RemoveElementListHandle(RemoveElementListMessage message) {
    engine::Log::Debug("[UpdateManager] RemoveElementList");
    // The message is moved into the routine, which goes on after this call has returned.
    UpdateManager::Instance().Start(DealElement(std::move(message)));
}

void LogicMessageHandle::RemoveElementListToBombHandle(RemoveElementListToBombMessage message) {
    UpdateManager::Instance().Start(DealElementToCreateBomb(std::move(message)));
}

void LogicMessageHandle::RemoveWallListHandle(RemoveWallListMessage message) {
    UpdateManager::Instance().Start(RemoveWalls(std::move(message)));
}

}  // namespace Match3Core
