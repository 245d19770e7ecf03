#include "engine/core/Application.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/SpecialPieceBehaviour.h"
#include "game/Match3Core/runtime/RenderManager.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"
#include "game/Match3Core/runtime/UpdateManager.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;

namespace {

constexpr int largestSingle = 5;  // a wider square is that of two bombs
constexpr std::array allSides{Direction::Up, Direction::Down, Direction::Left, Direction::Right};

void Strike(Board& board, int row, int col, int size, bool grassFlag) {
    const int reach = size / 2;
    const int top = row + reach, bottom = row - reach, left = col - reach, right = col + reach;
    const BombInfo blast{.type = ElementDealType::AreaBomb, .posLeftUP = {left, top}, .posRightDown = {right, bottom}};
    RemoveElementListMessage hits{.board = &board};
    engine::RecycledList<WallRemoveInfo> walls;
    for (int c = left; c <= right; ++c)
        for (int r = top; r >= bottom; --r) {
            if (!board.IsInCurrentArea(r, c)) continue;
            Cell& cell = board.At(r, c);
            hits.list.push_back({.cell = &cell, .grassFlag = grassFlag, .bombInfo = blast, .isCollect = true});
            for (Direction side : allSides) {
                // A single bomb leaves the walls around its square.
                const bool isRim = (side == Direction::Up && r == top) || (side == Direction::Down && r == bottom) ||
                                   (side == Direction::Right && c == left) || (side == Direction::Left && c == right);
                if (!isRim || size > largestSingle) walls.push_back({&cell, side});
            }
        }
    DealElementTool::RemoveWallList(std::move(walls));
    DealElementTool::RemoveElementList(std::move(hits));
}

/// Keeps a cell's piece where it is, unseen; the board cannot settle meanwhile.
Ref<Element> Gather(Cell& cell) {
    const Ref<Element> piece = cell.element;
    if (piece) piece->SetMoving(true);
    HideUntilHit(piece);
    return piece;
}

Routine StrikeSoon(Board& board, int row, int col, int size, bool grassFlag, Ref<Element> held) {
    co_await Wait(1.0f);
    if (!held || board.At(row, col).element != held) co_return;
    held->SetMoving(false);
    Strike(board, row, col, size, grassFlag);
}

Routine StrikeInRings(Board& board, int row, int col, bool grassFlag, Ref<Element> held) {
    const BombInfo blast{.type = ElementDealType::AreaBomb,
                         .posLeftUP = {board.levelColStart, board.levelRowEnd},
                         .posRightDown = {board.levelColEnd, board.levelRowStart}};
    Cell& center = board.At(row, col);
    const Hold hold(board.movingCount, "rings");
    co_await Wait(1.5f);
    if (held && center.element == held) {
        held->SetMoving(false);
        DealElementTool::RemoveWallList(
            {{&center, allSides[0]}, {&center, allSides[1]}, {&center, allSides[2]}, {&center, allSides[3]}});
        DealElementTool::RemoveElementList(
            {.list = {{.cell = &center, .grassFlag = grassFlag, .bombInfo = blast, .isCollect = true}},
             .board = &board});
    }
    constexpr int rings = 12;  // reach every cell from any other
    for (const auto& ring : GetHaveElementAndCellTool::GetBombRemoveList(board, row, col, rings)) {
        RemoveElementListMessage hits{.board = &board};
        for (Cell* cell : ring)
            hits.list.push_back({.cell = cell, .grassFlag = grassFlag, .bombInfo = blast, .isCollect = true});
        DealElementTool::RemoveElementList(std::move(hits));
        co_await Wait(0.07f - UpdateManager::step);
    }
}

}  // namespace

void DealElementTool::RemoveArea(Board& board, int row, int col, int size, bool grassFlag) {
    RenderManager::AddMessageToRenderList(
        size > largestSingle ? RenderMessageType::CombineAreaBombExplode : RenderMessageType::AreaBombExplode,
        Payload::BombExplode{board.At(row, col).Middle(), &board});
    if (size <= largestSingle)
        Strike(board, row, col, size, grassFlag);
    else
        UpdateManager::Instance().Start(StrikeSoon(board, row, col, size, grassFlag, Gather(board.At(row, col))));
}

void DealElementTool::RemoveAll(Board& board, int row, int col, bool grassFlag) {
    RenderManager::AddMessageToRenderList(RenderMessageType::CombineColorBombExplode,
                                          Payload::BombExplode{board.At(row, col).Middle(), &board});
    UpdateManager::Instance().Start(StrikeInRings(board, row, col, grassFlag, Gather(board.At(row, col))));
}

class AreaBombBehaviour : public SpecialPieceBehaviour {
    void GoOff(Board& board, Cell& cell, const MatchState& hit) override {
        DealElementTool::RemoveArea(board, cell.row, cell.col, Tuning().AreaBombNum, hit.grassFlag);
    }
};
BEHAVIOUR(AreaBombBehaviour)

}  // namespace Match3Core
