#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/levels/PotentialMatchSelector.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using engine::Tween;
using engine::Vec3;

namespace {
constexpr int patience = 5;  // shuffles that do not help

/// A swap of these two would make a match.
bool WouldMatch(Board& board, Cell& one, Cell& two) {
    const auto isMatched = [&](const Cell& cell) {
        return RemoveMatchTool::RemoveMatchCheck(board, *cell.element, false).type != ElementType::None;
    };
    one.Exchange(two);
    const bool matches = isMatched(one) || isMatched(two);
    one.Exchange(two);
    return matches;
}

/// Clouds and the like have taken the whole board: they give way where pieces enter. False when none stands there.
bool LetPiecesIn(Board& board) {
    RemoveElementListMessage blockers{.board = &board};
    for (Cell* head : board.HeadCellCollect) {
        if (!board.IsInCurrentArea(head->row, head->col) || !head->Blocked()) continue;
        head->DestroyBlock = true;
        blockers.list.push_back({.cell = head, .delay = 0.2f, .isCollect = true});
    }
    if (blockers.list.empty()) return false;
    DealElementTool::RemoveElementList(std::move(blockers));
    return true;
}

// --- how it looks ---

std::vector<Ref<Element>> Movable(Board& board) {
    std::vector<Ref<Element>> pieces;
    board.EachInArea([&](Cell& cell) {
        if (!cell.Blocked() && cell.element && !cell.HaveJewel() && !cell.HaveTreasure() && !cell.HaveShell())
            pieces.push_back(cell.element);
    });
    return pieces;
}

/// Between its cell (0) and the middle (1), in a straight line, at so many units a second.
Tween Fly(const Ref<Element>& piece, float from, float to, float speed) {
    const Vec3 way = Vec3(-piece->board->place, 0) - piece->position;
    const auto place = [piece, way](float part) { piece->offset = way * part; };
    place(from);
    return UpdateManager::Instance().AddTweenToList(
        Tween::Value(from, to, place).Over(glm::length(way) / speed).With(piece));
}

/// The pieces that have come to the middle, until they fly out again.
using Gathered = std::shared_ptr<std::vector<Veil>>;

void FlyIn(Board* board, const Gathered& gathered) {
    PlaySound("reshuffle_in");
    const Vec3 middle(-board->place, 0);
    if (const Ref<engine::Object> tip = ShowEffect(PoolType::RefreshTip, *board, middle + Vec3(0, -4, 0), 1.3f))
        UpdateManager::Instance()
            .GetSequence()
            .Append(Tween::MoveLocal(tip, middle).Over(0.4f))
            .Interval(0.5f)
            .Append(Tween::MoveLocal(tip, middle + Vec3(0, 5, 0)).Over(0.4f).Ease(engine::Ease::InQuad));
    for (const Ref<Element>& piece : Movable(*board))
        Fly(piece, 0, 1, 9).Ease(engine::Ease::InCubic).OnComplete([piece, gathered] {
            gathered->emplace_back(piece);
        });
}

void FlyOut(Board* board, const Gathered& gathered) {
    PlaySound("reshuffle_out");
    gathered->clear();
    for (const Ref<Element>& piece : Movable(*board)) Fly(piece, 1, 0, 11).Ease(engine::Ease::InCubic);
}
}  // namespace

bool Match3Logic::isDie(Board& board) {
    const auto isFree = [](const Cell& cell) {
        return cell.IsElemCanSwitch() && !cell.Blocked() && !cell.IsHaveCurtain;
    };
    Bomb = nullptr;
    board.EachInArea([&](Cell& cell) {
        const Ref<Element>& piece = cell.element;
        if (!piece || !piece->IsBomb() || !isFree(cell)) return;
        // Of equals the rightmost in the lowest row.
        if (!Bomb || piece->type > Bomb->type || (piece->type == Bomb->type && piece->row == Bomb->row)) Bomb = piece;
    });
    bool found = Bomb || engine::Single<TestConfig>()->keepDeadBoards;
    board.EachInArea([&](Cell& cell) {
        if (found || !isFree(cell)) return;
        for (Direction side : {Direction::Right, Direction::Up}) {
            Cell* next = cell.Beside(side);
            found = found || (next && !cell.BlockByWall(side) && isFree(*next) && WouldMatch(board, cell, *next));
        }
    });
    return !found;
}

/// Rolls the colours until there is a move; a board that is too stubborn gets a special piece. False when it has no
/// place for one.
bool Match3Logic::Roll(Board& board, int atMost) {
    for (int i = 0; i < atMost; ++i) {
        board.RefreshBoard();
        if (isDie(board)) continue;
        DebugUtils::Log(DebugType::Other, "刷新成功！");
        return true;
    }
    DebugUtils::LogError(DebugType::Other, "刷新次数过多，场景中无法形成可消除组合！");
    std::vector<Cell*> free = GetHaveElementAndCellTool::GetNormalCellList(board);
    std::erase_if(free, [](const Cell* cell) { return cell->element->IsIceCube(); });
    if (free.empty()) return false;
    engine::Random::Play().Pick(free)->InsertStandardElement(ElementType::FlyBomb)->color = -1;
    return true;
}

bool Match3Logic::IsRefeshElementByInit(Board& board) {
    if (!isDie(board)) return false;
    DebugUtils::Log(DebugType::Other, "死局！");
    Roll(board, 12);
    return true;
}

bool Match3Logic::IsRefeshElement(Board& board) {
    if (!isDie(board) || vainShuffles_ >= patience) {  // then the player still has boosters, and may leave
        vainShuffles_ = 0;
        return false;
    }
    DebugUtils::Log(DebugType::Other, "死局！");
    RefreshElement(board);
    return true;
}

void Match3Logic::RefreshElement(Board& board) { updates.Start(Reshuffle(board)); }

Routine Match3Logic::Reshuffle(Board& board) {
    Hold hold(BlockCount, "shuffle");
    isShufflingBoard = true;
    const auto gathered = std::make_shared<std::vector<Veil>>();
    RenderManager::AddMessageToRenderList(RenderMessageType::RefreshElement, [=, &board] { FlyIn(&board, gathered); });
    co_await Wait(0.6f);
    const bool helped = Roll(board, 10);
    co_await Wait(0.3f);
    isShufflingBoard = false;
    RenderManager::AddMessageToRenderList(RenderMessageType::FinishRefreshElement,
                                          [=, &board] { FlyOut(&board, gathered); });
    vainShuffles_ = helped ? 0 : LetPiecesIn(board) ? vainShuffles_ + 1 : patience;
    // A shuffle that did not help ends like a turn, and that looks for a move again. After one that did help, sugar may
    // have buried the move that it found.
    if (helped && EndInterlude(hold) && !IsRefeshElement(board)) GiveBack();
}

}  // namespace Match3Core
