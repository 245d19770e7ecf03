#include "engine/core/Application.h"
#include "game/Match3Core/element/Blasts.h"
#include "game/Match3Core/levels/tutorial/TaughtCells.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"

namespace Match3Core {

using engine::Ref;
using engine::Routine;
using engine::Single;
namespace Get = GetHaveElementAndCellTool;

namespace {
constexpr float betweenPresses = 0.1f;
constexpr float selectedFor = 2;
constexpr float shortestSwipe = 0.1f;
}  // namespace

void Match3Logic::Press(Cell& cell) {
    Board& board = *currentBoard;
    if (!isUserCanPlay || &cell.board != &board || cell.empty || !board.IsInCurrentArea(cell.row, cell.col)) return;
    if (isGuiding && !Single<TaughtCells>()->Allow(cell.position())) return;
    if (board.movingCount.Count() || BlockCount.Count() || updates.Now() - lastPress_ < betweenPresses) return;
    lastPress_ = updates.Now();
    if (UseBooster(cell) || !cell.IsElemCanSwitch()) return;

    const Ref<Element> selected = board.currentTouchElem, pressed = cell.element;
    if (selected == pressed && isCanDoubleActiveBomb && dropType_ != DropType::Glove) {
        board.currentTouchElem = nullptr;
        return pressed->ProcessDoubleClick();
    }
    if (selected && Get::CellsIsNeighbor(*selected->GetCurrentCell(), cell)) {
        board.currentTouchElem = nullptr;
        return DealElementTool::RequestSwitch(
            {&board, selected, pressed, true, Get::GetDirToElements(*selected, *pressed)});
    }
    board.currentTouchElem = dragged_ = pressed;
    PlaySound("general_button");
    updates.Start([](Board& board, Ref<Element> piece, double since, const double& last) -> Routine {
        co_await Wait(selectedFor);
        if (board.currentTouchElem == piece && last == since) board.currentTouchElem = nullptr;
    }(board, pressed, lastPress_, lastPress_));
}

void Match3Logic::Swipe(engine::Vec2 way) {
    const Ref<Element> piece = std::exchange(dragged_, nullptr);
    if (!piece || !isUserCanPlay || !piece->GetCurrentCell()->IsElemCanSwitch()) return;
    currentBoard->currentTouchElem = nullptr;
    const float x = std::abs(way.x), y = std::abs(way.y);
    if (glm::length(way) <= shortestSwipe || x == y) return;
    const Direction direction =
        x > y ? (way.x < 0 ? Direction::Left : Direction::Right) : (way.y < 0 ? Direction::Down : Direction::Up);
    const Cell* target = Get::GetCell(*currentBoard, direction, piece->row, piece->col);
    if (isGuiding && !(target && Single<TaughtCells>()->Allow(target->position()))) return piece->MoveFail(direction);
    if (!target || !target->element || piece->GetCurrentCell()->BlockByWall(direction))
        return piece->MoveFail(direction);
    DealElementTool::RequestSwitch({currentBoard, piece, target->element, true, direction});
}

void DealElementTool::RequestSwitch(SwitchMessage message) {
    UpdateManager::Instance().AddMessageToLogicUpdate([message] {
        Match3Logic& logic = *Match3Logic::Instance();
        Board& board = *message.board;
        Single<MessageDispatcher>()->SwitchElement(board);
        const Ref<Element>&one = message.element1, &two = message.element2;
        if (!one || !two || one->GetCurrentCell()->BlockByWall(message.dir)) {
            if (one) one->MoveFail(message.dir);
            return;
        }
        if (logic.dropType() != DropType::Glove) {
            if (!SwitchElement(board, one, two, message.checkMatch)) one->MoveFail(message.dir);
            return;
        }
        logic.DropUsed(true);
        logic.updates.Start([](Match3Logic& logic, SwitchMessage message) -> Routine {
            Hold hold(logic.BlockCount, "glove");
            ShowGlove(message.element1, message.element2);
            co_await Wait(0.5f);
            PlaySound("booster6_gloves");
            if (!SwitchElement(*message.board, message.element1, message.element2, message.checkMatch, true))
                message.element1->MoveFail(message.dir);
            co_await Wait(0.7f);
        }(logic, message));
    });
}

// --- boosters ---

void Match3Logic::SetDropType(DropType type) {
    dropType_ = type;
    if (type == DropType::None) return;
    Single<MessageDispatcher>()->SelectedDrop(type);
    if (type != DropType::Shuffle || !isUserCanPlay) return;
    DropUsed(true);
    Single<MessageDispatcher>()->DoubleClickSuccess(*currentBoard);
    RefreshElement(*currentBoard);
}

void Match3Logic::DropUsed(bool isSuccessful) {
    const DropType type = std::exchange(dropType_, DropType::None);
    if (type == DropType::None) return;
    if (isSuccessful) ++DropUseNum;
    dropUsed(type, isSuccessful);
}

bool Match3Logic::UseBooster(Cell& cell) {
    const DropType booster = dropType_;
    if (booster != DropType::Spoon && booster != DropType::Hammer && booster != DropType::RowRocket &&
        booster != DropType::ColRocket)
        return false;
    currentBoard->currentTouchElem = nullptr;
    DropUsed(true);
    Single<MessageDispatcher>()->DoubleClickSuccess(*currentBoard);
    updates.Start([](Match3Logic& logic, Cell& cell, DropType booster) -> Routine {
        Hold hold(logic.BlockCount, "booster");
        Board& board = cell.board;
        const bool grass = cell.isHavaGrass;
        const engine::Vec3 place = board.GetPosition(cell.row, cell.col);
        switch (booster) {
            case DropType::Hammer:
                PlaySound("booster5_hammer");
                ShowEffect(PoolType::HammerHit, board, place, 2);
                co_await Wait(0.9f);
                DealElementTool::RemoveRow(board, cell.row, cell.col, grass, ElementType::None);
                DealElementTool::RemoveCol(board, cell.row, cell.col, grass, ElementType::None);
                break;
            case DropType::Spoon: {
                ShowEffect(PoolType::SpoonHit, board, place, 2);
                co_await Wait(1.2f);
                const BombInfo hit{.type = ElementDealType::Spoon, .row = cell.row, .col = cell.col};
                DealElementTool::RemoveElementList(
                    {.list = {{.cell = &cell, .bombInfo = hit, .isCollect = true}}, .board = &board});
                break;
            }
            case DropType::RowRocket:
                ShowEffect(PoolType::RowRocket, board, board.GetPosition(cell.row, 0), 2);
                co_await Wait(0.6f);
                DealElementTool::RemoveRow(board, cell.row, 0, grass, ElementType::VorHBomb);
                break;
            default:
                ShowEffect(PoolType::ColRocket, board, board.GetPosition(0, cell.col), 2);
                co_await Wait(0.4f);
                DealElementTool::RemoveCol(board, 0, cell.col, grass, ElementType::VorHBomb);
        }
    }(*this, cell, booster));
    return true;
}

}  // namespace Match3Core
