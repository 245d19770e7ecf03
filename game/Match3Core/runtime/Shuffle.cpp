#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "game/Match3Core/element/ElementBehaviour.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using engine::Vec3;

namespace {
constexpr int rolls = 10;

/// A swap of these two would make a match.
bool WouldMatch(Board& board, Cell& one, Cell& two) {
    one.Exchange(two);
    const bool matches = (one.element->IsStandard() && RemoveMatchTool::HasMatch(board, *one.element, false)) ||
                         (two.element->IsStandard() && RemoveMatchTool::HasMatch(board, *two.element, false));
    one.Exchange(two);
    return matches;
}
}  // namespace

bool Match3Logic::HaveMove(Board& board) {
    bool found = engine::Single<TestConfig>()->keepDeadBoards;
    board.EachInArea([&](Cell& cell) {
        if (found || !cell.IsElemCanSwitch() || cell.Blocked() || cell.IsHaveCurtain) return;
        if (cell.element->IsBomb()) {
            found = true;
            return;
        }
        for (Direction side : {Direction::Right, Direction::Up}) {
            Cell* next = GetHaveElementAndCellTool::GetCell(board, side, cell.row, cell.col);
            if (!next || cell.BlockByWall(side) || !next->IsElemCanSwitch() || next->Blocked() || next->IsHaveCurtain)
                continue;
            found |= WouldMatch(board, cell, *next);
        }
    });
    return found;
}

/// Rolls the colours until there is a move; a board that is too stubborn gets a special piece.
void Match3Logic::Shuffle(Board& board) {
    for (int i = 0; i < rolls; ++i) {
        board.RefreshBoard();
        if (HaveMove(board)) return;
    }
    const std::vector<Cell*> free = GetHaveElementAndCellTool::GetNormalCellList(board);
    if (free.empty()) return;
    free[engine::Random::Play().Range(0, int(free.size()))]->InsertStandardElement(ElementType::FlyBomb)->color = -1;
}

void Match3Logic::EnsureMove(Board& board) {
    if (!HaveMove(board)) Shuffle(board);
    if (!HaveMove(board)) engine::Log::Error("A board begins without a piece that could be moved.");
}

namespace {
/// Clouds and the like have taken the whole board: they give way where pieces enter.
void LetPiecesIn(Board& board) {
    RemoveElementListMessage blockers{.board = &board};
    for (Cell* head : board.HeadCellCollect) {
        if (!board.IsInCurrentArea(head->row, head->col) || !head->Blocked()) continue;
        head->DestroyBlock = true;
        blockers.list.push_back({.cell = head, .delay = 0.2f, .isCollect = true});
    }
    if (!blockers.list.empty()) DealElementTool::RemoveElementList(std::move(blockers));
}
}  // namespace

void Match3Logic::RefreshElement(Board& board) {
    updates.Start([](Match3Logic& logic, Board& board) -> Routine {
        Hold hold(logic.BlockCount, "shuffle");
        logic.isShufflingBoard = true;
        std::vector<Cell*> cells;  // what flies
        board.EachInArea([&](Cell& cell) {
            if (!cell.Blocked() && cell.element && !cell.HaveJewel() && !cell.HaveTreasure() && !cell.HaveShell())
                cells.push_back(&cell);
        });
        const Vec3 middle(-board.place, 0);
        const auto fly = [&](float part, engine::Ease ease) {
            for (Cell* cell : cells)
                if (cell->element)
                    cell->element->offset = (middle - cell->element->position) * engine::Evaluate(ease, part);
        };
        PlaySound("reshuffle_in");
        for (float time = 0; time < 0.5f; time += UpdateManager::step) {
            fly(time / 0.5f, engine::Ease::InCubic);
            co_await engine::NextFrame();
        }
        logic.Shuffle(board);
        if (!logic.HaveMove(board)) LetPiecesIn(board);
        fly(1, engine::Ease::Linear);
        co_await Wait(0.15f);
        PlaySound("reshuffle_out");
        for (float time = 0; time < 0.4f; time += UpdateManager::step) {
            fly(1 - time / 0.4f, engine::Ease::InCubic);
            co_await engine::NextFrame();
        }
        fly(0, engine::Ease::Linear);
        logic.isShufflingBoard = false;
    }(*this, board));
}

}  // namespace Match3Core
