#include <algorithm>

#include "engine/core/Application.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/element/BlastViews.h"
#include "game/Match3Core/element/SpecialPieceBehaviour.h"
#include "game/Match3Core/runtime/DebugUtils.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;

namespace {

constexpr float shortestFlight = 0.618f, longestFlight = 1.236f;
constexpr std::array around{Direction::Up, Direction::Down, Direction::Right, Direction::Left};

/// Hits for a cell and its four neighbours, and the walls between them. Two flying bombs also take the walls to the
/// left and right of the five.
void Burst(Board& board, Cell& center, bool grassFlag, bool isPair) {
    RemoveElementListMessage hits{.board = &board};
    engine::RecycledList<WallRemoveInfo> walls;
    const auto hit = [&](Cell& cell, bool force) {
        const BombInfo blast{
            .type = ElementDealType::FlyBomb, .row = cell.row, .col = cell.col, .middle = center.position()};
        hits.list.push_back({.cell = &cell,
                             .force = force,
                             .grassFlag = grassFlag,
                             .delay = isPair ? 0.2f : 0.1f,
                             .bombInfo = blast,
                             .isCollect = true});
    };
    if (!isPair) hit(center, true);
    for (Direction side : around) {
        walls.push_back({&center, side});
        Cell* near = center.Beside(side);
        if (!near) continue;
        hit(*near, false);
        if (isPair && (side == Direction::Left || side == Direction::Right))
            walls.push_back({near, BoardPathManager::GetOppositeDirection(side)});  // taken from there: the far one
    }
    if (isPair) hit(center, true);
    DealElementTool::RemoveWallList(std::move(walls));
    DealElementTool::RemoveElementList(std::move(hits));
}

void Land(Board& board, Cell& origin, Cell& target, ElementType carried, bool grassFlag) {
    switch (carried) {
        case ElementType::HorizontalBomb:
            PlaySound("sound_rocket");
            return DealElementTool::RemoveRow(board, target.row, target.col, grassFlag);
        case ElementType::VerticalBomb:
            PlaySound("sound_rocket");
            return DealElementTool::RemoveCol(board, target.row, target.col, grassFlag);
        case ElementType::AreaBomb:
            return DealElementTool::RemoveArea(board, target.row, target.col, Tuning().AreaBombNum, grassFlag);
        case ElementType::ColorBomb:
            if (target.element) DealElementTool::RemoveColor(board, target.element->color, target, grassFlag);
            return;
        default: break;
    }
    const BombInfo blast{.type = ElementDealType::FlyBombAttack, .row = origin.row, .col = origin.col};
    DealElementTool::RemoveElementList({.list = {{.cell = &target,
                                                  .showAnim = false,
                                                  .grassFlag = grassFlag,
                                                  .delay = 0.2f,
                                                  .bombInfo = blast,
                                                  .isCollect = true}},
                                        .board = &board});
}

Routine Fly(Board& board, Cell& origin, Cell& target, ElementType carried, bool grassFlag, Hold hold) {
    const engine::Vec3 from = origin.Middle(), to = target.Middle();
    const float time = std::clamp(FlightTime(from, to, Tuning().BeeBoomFlySpeed), shortestFlight, longestFlight);
    RenderManager::AddMessageToRenderList(
        RenderMessageType::SingleBeeExplod,
        Payload::SingleBeeExplode{&board, from, to, {origin.row, origin.col}, time, carried}, ShowBeeFlight);
    co_await Wait(time);
    target.isBeeFlyToThis = false;
    RenderManager::AddMessageToRenderList(RenderMessageType::BeeHitOne, Payload::BeeHitOne{to, carried, &board},
                                          ShowBeeHit);
    Land(board, origin, target, carried, grassFlag);
}

int Distance(const Cell& one, const Cell& two) { return std::abs(one.row - two.row) + std::abs(one.col - two.col); }

}  // namespace

CellList DealElementTool::GetFlyRemoveTarget(Board& board, int row, int col, int num, bool grassFlag) {
    CellList chosen;
    if (num < 1) return chosen;
    board.EachInArea([&](Cell& cell) { cell.CalWeight(grassFlag); });
    const Cell& origin = board.At(row, col);
    for (int r = board.levelRowEnd; r >= board.levelRowStart; --r)
        for (int c = board.levelColEnd; c >= board.levelColStart; --c) {
            Cell& cell = board.At(r, c);
            if (cell.empty || &cell == &origin || cell.isBeeFlyToThis || (cell.element && cell.element->removed))
                continue;
            if (int(chosen.size()) < num) {
                cell.isBeeFlyToThis = true;
                chosen.push_back(&cell);
                continue;
            }
            const auto lightest = std::ranges::min_element(
                chosen, [](const Cell* one, const Cell* two) { return one->CompareTo(*two) < 0; });
            const int weight = cell.CalGroupWeight(), least = (*lightest)->CalGroupWeight();
            // One alone prefers, among cells of nearly the same worth, that which is farther away.
            const bool farther =
                num == 1 && weight >= least - 1 && Distance(cell, origin) > Distance(**lightest, origin);
            if (weight <= least && !farther) continue;
            (*lightest)->isBeeFlyToThis = false;
            cell.isBeeFlyToThis = true;
            *lightest = &cell;
        }
    return chosen;
}

void DealElementTool::FlyRemoveOneTarget(Board& board, int row, int col, int num, ElementType type, bool grassFlag) {
    Cell& origin = board.At(row, col);
    if (const Ref<Element>& piece = origin.element) {
        piece->SetMoving(true);  // it stays, unseen, until its own hit
        HideUntilHit(piece);
        Burst(board, origin, grassFlag, false);
    } else {
        DebugUtils::Log(DebugType::Other, "Flying bombs set out from the empty cell {}, {}.", row, col);
    }
    for (Cell* target : GetFlyRemoveTarget(board, row, col, num, grassFlag))
        UpdateManager::Instance().Start(
            Fly(board, origin, *target, type, grassFlag, Hold(Match3Logic::Instance()->BlockCount, "flying bomb")));
}

void DealElementTool::FlyRemove(Board& board, int row, int col, bool grassFlag) {
    RenderManager::AddMessageToRenderList(RenderMessageType::CombineBeesExplode,
                                          Payload::BombExplode{board.At(row, col).Middle(), &board});
    Burst(board, board.At(row, col), grassFlag, true);
}

class FlyBombBehaviour : public SpecialPieceBehaviour {
    void GoOff(Board& board, Cell& cell, const MatchState& hit) override {
        const int count = Tuning().BeeBombNum * Match3Logic::Instance()->BeeLevel;
        DealElementTool::FlyRemoveOneTarget(board, cell.row, cell.col, count, ElementType::None, hit.grassFlag);
    }
};
BEHAVIOUR(FlyBombBehaviour)

}  // namespace Match3Core
