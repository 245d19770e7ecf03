#include "game/Match3Core/element/LevelEnd.h"

#include <algorithm>
#include <memory>

#include "engine/core/Application.h"
#include "engine/core/Random.h"
#include "game/Match3Core/element/BlastViews.h"
#include "game/Match3Core/element/GoalDisplay.h"
#include "game/Match3Core/levels/GlobalVariables.h"
#include "game/Match3Core/runtime/Effects.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/PoolType.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/Match3Core/runtime/Tuning.h"

namespace Match3Core {

using engine::Object;
using engine::Random;
using engine::Ref;
using engine::Routine;
using engine::Single;
using engine::Tween;
using engine::Vec3;

namespace {

float FlightTime(Vec3 from, Vec3 to, float speed) { return speed > 0 ? glm::distance(from, to) / speed : 0; }

// --- coins ---

Routine FlyCoin(Board& board, Vec3 from, float time, int worth) {
    int& flying = Single<GlobalVariables>()->FlyingGoldCoinCount;
    ++flying;
    PlaySound("coin_fly");
    if (const Ref<Object> coin = ShowEffect(PoolType::GoldFly, board, from, time))
        Tween::Jump(coin, GoalDisplay::Instance().GoldPosition(), 1.2f, 1, true)
            .Over(time)
            .In(UpdateManager::Instance().tweens);
    co_await Wait(time);
    PlaySound("coin_collect");
    GoalDisplay::Instance().UpdateCoinNumInGameScene(worth);
    --flying;
}

/// A special piece pays its coins one after the other.
Routine Pay(Board& board, Vec3 from, int coins) {
    const float time = FlightTime(from, GoalDisplay::Instance().GoldPosition(), Tuning().CoinFlySpeed);
    const int worth = std::max(1, Tuning().OneCoinNum);
    for (; coins > 0; coins -= worth) {
        PlaySound("booster_to_coins");
        UpdateManager::Instance().Start(FlyCoin(board, from, time, std::min(coins, worth)));
        co_await Wait(0.1f);
    }
}

// --- special pieces of the board and of leftover moves ---

/// Sets off every special piece of the board, one after the other.
Routine SetOffBombs(Board& board) {
    RemoveElementListMessage hits{.board = &board, .delayTime = 0.07f};
    for (Cell* cell : GetHaveElementAndCellTool::GetBombCellList(board))
        hits.list.push_back({.cell = cell, .RemoveFrom = ElementType::ColorBomb, .isCollect = true});
    const auto done = std::make_shared<bool>(false);
    hits.action = [done] { *done = true; };
    DealElementTool::RemoveElementList(std::move(hits));
    co_await engine::Until([&] { return *done; });
}

/// A leftover move flies to a cell, whose piece becomes a special one.
Routine MoveToBomb(Board& board, Cell& cell, ElementType type, std::shared_ptr<int> arrived) {
    const Vec3 from = GoalDisplay::Instance().MovesPosition(), to = board.GetPosition(cell.row, cell.col);
    const float time = FlightTime(from, to, Tuning().StepToBoomSpeed);
    ShowMoveFlight(board, from, to, time);
    co_await Wait(time);
    ++*arrived;
    DealElementTool::RemoveElement(board, {.cell = &cell, .delay = Tuning().DropdelayTime, .ChangeToBomb = type});
}

Routine SpendMoves(Board& board, std::vector<ElementType> kinds) {
    Match3Logic& logic = *Match3Logic::Instance();
    std::vector<Cell*> targets = GetHaveElementAndCellTool::GetNormalCellList(board);
    Random::Play().Shuffle(targets);
    targets.resize(std::min(targets.size(), kinds.size()));
    const auto arrived = std::make_shared<int>(0);
    for (size_t i = 0; i < targets.size(); ++i) {
        co_await Wait(0.15f);
        logic.SetTotleMoveCount(logic.TotleMoveCount() + 1);
        UpdateManager::Instance().Start(MoveToBomb(board, *targets[i], kinds[i], arrived));
    }
    co_await engine::Until([&] { return *arrived == int(targets.size()); });
}

// --- the show ---

Routine Show(Board& board) {
    Match3Logic& logic = *Match3Logic::Instance();
    GoalDisplay& display = GoalDisplay::Instance();
    std::vector<ElementType> kinds(logic.MovesLeft());
    for (ElementType& kind : kinds)
        kind = ElementType(Random::Play().Range(ElementType::FlyBomb, ElementType::ColorBomb));

    co_await Still(board, 0.5f);
    logic.BombToGold = true;
    display.Congratulate();
    co_await Still(board, 2);
    display.ActiveCoinCollection();

    co_await Still(board, 0.1f);
    if (!GetHaveElementAndCellTool::GetBombCellList(board).empty()) {
        logic.BombAutoBomb = true;
        co_await SetOffBombs(board);
        co_await Still(board, 1);
        logic.BombAutoBomb = false;
    }
    if (!kinds.empty()) {
        co_await SpendMoves(board, std::move(kinds));
        logic.BombAutoBomb = true;
        co_await SetOffBombs(board);
        co_await Still(board, 0.5f);
    }
    while (Single<GlobalVariables>()->FlyingGoldCoinCount > 0) co_await Still(board, 0.5f);
    display.SetCanSkipFinish(false);
    logic.BombAutoBomb = logic.BombToGold = false;
    Single<MessageDispatcher>()->GameEnd();
}

}  // namespace

Routine Still(Board& board, float seconds) {
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    for (float quiet = 0; quiet < seconds; quiet += UpdateManager::step) {
        co_await engine::NextFrame();
        if (board.movingCount.Count() || Match3Logic::Instance()->BlockCount.Count()) quiet = 0;
    }
}

int GetCoinNumByBombType(ElementType type) {
    switch (type) {
        case ElementType::FlyBomb: return Tuning().flyBombCoin;
        case ElementType::HorizontalBomb: return Tuning().HBombCoin;
        case ElementType::VerticalBomb: return Tuning().VBombCoin;
        case ElementType::AreaBomb: return Tuning().ABombCoin;
        case ElementType::ColorBomb: return Tuning().colorBombCoin;
        default: return 0;
    }
}

void GameEndProcess(Board& board) {
    Match3Logic& logic = *Match3Logic::Instance();
    if (std::exchange(logic.isFinishing, true)) return;
    Single<MessageDispatcher>()->PlayerCanPlay(false);
    logic.bombPaid.Add(&logic, [](Element& bomb) {
        UpdateManager::Instance().Start(Pay(*bomb.board, bomb.position, GetCoinNumByBombType(bomb.type)));
    });
    logic.levelWon();  // before any of the show: leaving now keeps the level won
    UpdateManager::Instance().Start(Show(board));
}

}  // namespace Match3Core
