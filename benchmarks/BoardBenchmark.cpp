#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdlib>

#include "engine/core/Application.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"

/// Processor time of a level's rules, without drawing.

static size_t allocations = 0;
void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

using namespace Match3Core;

namespace {
LevelData PlainLevel() {
    LevelData level;
    level.level = 1000;
    level.move = 30;
    level.probabilityList = {1, 1, 1, 1, 1};
    level.targetList.assign(66, 0);
    BoardData& board = level.boardData.emplace_back();
    board.width = 11;
    board.height = 9;
    board.areaList.push_back({0, {0, 8}, {10, 0}});
    board.map.assign(99, 0);
    board.IceCubeMap.assign(99, 0);
    for (int col = 0; col < 11; ++col) {
        Path& path = board.pathList.emplace_back();
        for (int row = 8; row >= 0; --row) path.v.push_back({col, row});
    }
    return level;
}

/// Removes some pieces, so that the whole board falls, matches and fills again.
void Stir(Match3Logic& logic) {
    RemoveElementListMessage message{.board = logic.currentBoard};
    for (int i = 0; i < 24; ++i)
        message.list.push_back(
            {.cell = &logic.currentBoard->At(engine::Random::Play().Range(0, 9), engine::Random::Play().Range(0, 11))});
    DealElementTool::RemoveElementList(std::move(message));
}

void CascadingFrame(benchmark::State& state) {
    engine::Application app;
    const auto logic = engine::Make<Match3Logic>(PlainLevel());
    logic->levelData.move = 1'000'000'000;
    int frame = 0;
    const auto step = [&] {
        if (frame++ % 40 == 0) Stir(*logic);
        logic->updates.Step();
    };
    for (int i = 0; i < 6000; ++i) step();
    const size_t before = allocations;
    for (auto _ : state) step();
    state.counters["allocations"] =
        benchmark::Counter(double(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(CascadingFrame)->Unit(benchmark::kMicrosecond);

void LevelOfThirtyMoves(benchmark::State& state) {
    for (auto _ : state) {
        engine::Application app;
        const auto logic = engine::Make<Match3Logic>(PlainLevel());
        logic->StartLogic();
        bool over = false;
        logic->movesUsedUp.Add([&] { over = true; });
        while (!over) {
            logic->updates.Step();
            if (!logic->isUserCanPlay) continue;
            engine::Random& hand = engine::Random::Effects();
            logic->Press(logic->currentBoard->At(hand.Range(0, 9), hand.Range(0, 11)));
            logic->Swipe(hand.Chance(0.5f) ? engine::Vec2(1, 0) : engine::Vec2(0, 1));
        }
    }
}
BENCHMARK(LevelOfThirtyMoves)->Unit(benchmark::kMillisecond);
}  // namespace
