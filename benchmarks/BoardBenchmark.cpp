/*
 * Measures the processor time of stepping match-3 levels, from bare rules up to a view with
 * effects. The benchmarks share one plain 11 by 9 level, which each changes to its needs: one
 * raises the move count and removes pieces at regular intervals, one plays random swipes until the
 * moves are used up, and one sets two bombs side by side. The replaced operators new and delete
 * count allocations for the whole program, so a benchmark must take the difference between two
 * readings.
 */
#include <benchmark/benchmark.h>

#include <atomic>
#include <cstdlib>
#include <ctime>

#include "engine/core/Application.h"
#include "engine/core/World.h"
#include "game/Match3Core/levels/TestConfig.h"
#include "game/Match3Core/runtime/LevelView.h"
#include "game/Match3Core/runtime/Match3Logic.h"
#include "game/Match3Core/runtime/Rules.h"
#include "game/persistence/profile/QzPlayerSettings.h"

/// Processor time of a level's rules, without drawing.

static size_t allocations = 0;
// A size of 0 asks malloc for one byte, since malloc(0) may return null, which would be taken here
// for a lack of memory.
void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
// Memory from the operator above comes from malloc, so both forms of delete must hand it to free.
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
    // One path for each column, running from row 8 to row 0. Cells here are written column first,
    // while At and the map index, row * 11 + column, take the row first.
    for (int col = 0; col < 11; ++col) {
        Path& path = board.pathList.emplace_back();
        for (int row = 8; row >= 0; --row) path.v.push_back({col, row});
    }
    return level;
}

/// Removes some pieces, so that the whole board falls, matches and fills again.
void Stir(Match3Logic& logic) {
    RemoveElementListMessage message{.board = logic.currentBoard};
    // The draws are independent, so a cell can be in the list more than once and fewer than 24
    // different pieces may go.
    for (int i = 0; i < 24; ++i)
        message.list.push_back(
            {.cell = &logic.currentBoard->At(engine::Random::Play().Range(0, 9), engine::Random::Play().Range(0, 11))});
    DealElementTool::RemoveElementList(std::move(message));
}

void CascadingFrame(benchmark::State& state) {
    engine::Application app;
    const auto logic = engine::Make<Match3Logic>(PlainLevel());
    // Enough moves that the level cannot run out of them, however many frames are measured.
    logic->levelData.move = 1'000'000'000;
    int frame = 0;
    const auto step = [&] {
        if (frame++ % 40 == 0) Stir(*logic);
        logic->updates.Step();
    };
    // Warms up with 6000 steps, which hold 150 stirs, before the allocations are first read, so
    // that the growth at the start is not counted.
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
            // Pieces are still moving; the loop goes on to test for the end before it steps again.
            if (!logic->isUserCanPlay) continue;
            engine::Random& hand = engine::Random::Effects();
            logic->Press(logic->currentBoard->At(hand.Range(0, 9), hand.Range(0, 11)));
            logic->Swipe(hand.Chance(0.5f) ? engine::Vec2(1, 0) : engine::Vec2(0, 1));
        }
    }
}
BENCHMARK(LevelOfThirtyMoves)->Unit(benchmark::kMillisecond);

/// One second of a rocket with an area bomb, with effects and sounds, on ten equal boards of one run.
void FirstAndTenthBlast(benchmark::State& state) {
    for (auto _ : state) {
        engine::Application app;
        QzPlayerSettings::instance();  // the game reads the profile long before a level
        for (int blast = 1; blast <= 10; ++blast) {
            LevelData level = PlainLevel();
            // Row 4, column 5 is index 49; the area bomb at index 50 is its right neighbour.
            level.boardData[0].map[4 * 11 + 5] = ElementType::HorizontalBomb;
            level.boardData[0].map[4 * 11 + 6] = ElementType::AreaBomb;
            // The same seed before each board makes the ten blasts comparable.
            engine::Random::Play().Seed(1);
            const auto view = engine::NewObject("View")->Add<LevelView>();
            view->Play(std::move(level));
            while (!view->Logic()->isUserCanPlay) app.Step(UpdateManager::step);

            const std::clock_t start = std::clock();
            view->Logic()->currentBoard->At(4, 5).ProcessDrag({-1, 0});
            // This is one second of game time in fixed steps; the clock around it tells how much
            // processor time they took.
            for (float time = 0; time < 1; time += UpdateManager::step) app.Step(UpdateManager::step);
            const double took = 1000.0 * double(std::clock() - start) / CLOCKS_PER_SEC;
            if (blast == 1 || blast == 10) state.counters[blast == 1 ? "first_ms" : "tenth_ms"] = took;
            if (view->Logic()->TotleMoveCount() != 1) state.SkipWithError("the swap was refused");
            engine::DestroyNow(&view->GetObject());
        }
    }
}
// One iteration already plays all ten boards, and another would overwrite both counters.
BENCHMARK(FirstAndTenthBlast)->Iterations(1)->Unit(benchmark::kMillisecond);
}  // namespace
