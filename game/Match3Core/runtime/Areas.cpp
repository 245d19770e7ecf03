#include "engine/core/Application.h"
#include "game/Match3Core/element/TargetTool.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::NextFrame;
using engine::Routine;
using engine::Single;

/// A board may be larger than the screen, and a level may have several boards: the view moves on when all is done.

void Match3Logic::MoveArea(MoveAreaInfo to) {
    updates.Start([](Match3Logic& logic, MoveAreaInfo to) -> Routine {
        Board& board = *to.board;
        Single<MessageDispatcher>()->PlayerCanPlay(false);
        logic.isAreaMoving = true;
        Hold hold(logic.BlockCount, "area");
        board.SetArea(to.newAreaIndex);
        PlaySound("board_moving");
        co_await Wait(0.5f);
        const engine::Vec2 from = board.place, place = board.AreaPosDic[to.newAreaIndex];
        for (float time = 0; time < 1; time += UpdateManager::step) {
            board.place = glm::mix(from, place, engine::Evaluate(engine::Ease::InOutCubic, time));
            co_await NextFrame();
        }
        board.place = place;
        logic.isAreaMoving = false;  // the turn goes on: what stands in a match goes, then the player acts
    }(*this, to));
}

void Match3Logic::MoveMap(MoveAreaInfo to) {
    updates.Start([](Match3Logic& logic, int map) -> Routine {
        Single<MessageDispatcher>()->PlayerCanPlay(false);
        logic.isMapMoving = true;
        Hold hold(logic.BlockCount, "map");
        PlaySound("board_moving");
        const int from = std::exchange(logic.currMap, map);
        for (float time = 0; time < 2; time += UpdateManager::step) {
            logic.mapPlace = glm::mix(float(from), float(map), engine::Evaluate(engine::Ease::InOutCubic, time / 2));
            co_await NextFrame();
        }
        logic.mapPlace = float(map);
        logic.currentBoard = logic.boardArray[map].get();
        logic.isMapMoving = false;
    }(*this, to.newAreaIndex));
}

/// Keeps the jewel in sight.
void Match3Logic::TryToMoveCamera(Board& board) {
    for (const Cell& cell : board.Cells()) {
        if (!cell.HaveJewel() || cell.element->removed) continue;
        if (board.IsInCurrentArea(cell.row, cell.col) && !board.IsInArea(board.currArea + 1, cell.row, cell.col))
            return;
        int area = int(board.data.areaList.size()) - 1;
        while (area >= 0 && !board.IsInArea(area, cell.row, cell.col)) --area;
        if (area >= 0 && area != board.currArea) Single<MessageDispatcher>()->MoveArea({&board, area});
        return;
    }
    if (!TargetTool::isCollectFinish(ElementType::Jewel) && board.currArea != 0)
        Single<MessageDispatcher>()->MoveArea({&board, 0});
}

}  // namespace Match3Core
