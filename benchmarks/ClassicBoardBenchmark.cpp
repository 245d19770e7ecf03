/*
 * Measures the parts of a classic 9 by 9 board separately: a step of the game, the cloths, the
 * drawing and the making of a chip's view. All of them start from the same game, made with a fixed
 * seed and goals out of reach, so that it does not end during a run. Work that a benchmark needs
 * but does not want to measure is done before the loop or while the timing is paused.
 */
#include <benchmark/benchmark.h>

#include "engine/core/Application.h"
#include "engine/core/Layout.h"
#include "engine/core/World.h"
#include "engine/render/Graphics.h"
#include "game/match3_classic/model/LevelDrawing.h"
#include "game/match3_classic/views/BoardParts.h"
#include "game/match3_classic/views/ClassicBoardView.h"
#include "game/match3_classic/views/cloth/ClothDemo.h"

using namespace QzMatch3;

namespace {
engine::Ref<Match3Game> NewGame(bool isAIPlayer) {
    LevelDefinition level;
    std::string drawing;
    // Only the first row gets the star after each question mark; the other eight rows are plain.
    for (int row = 0; row < 9; ++row) drawing += row ? "? ? ? ? ? ? ? ? ?\n" : "?* ?* ?* ?* ?* ?* ?* ?* ?*\n";
    LevelDrawing::Draw(level, drawing);
    // A billion moves and a billion red chips keep the game from being lost or won while it is
    // measured.
    level.goals = {1'000'000'000,
                   {{.chipType = ChipType::Chip, .itemColor = ItemColor::Red, .collectCount = 1'000'000'000}}};
    auto game =
        engine::Make<Match3Game>(Match3GameParams{.isAIPlayer = isAIPlayer, .isHudDissabled = true, .randomSeed = 1});
    game->CreateBoard(std::move(level));
    game->StartGame();
    return game;
}

void ClassicStep(benchmark::State& state) {
    engine::Application app;
    // The argument 0 or 1 becomes the flag isAIPlayer, which decides whether moves are made; the
    // counter below shows how many there were.
    const auto game = NewGame(state.range(0));
    for (auto _ : state) game->StepSymulation(Match3Game::step);
    state.counters["moves"] = game->board->userMovesCount;
}
/// The cloths of a full board for a frame: all in motion, or all asleep.
void ClassicCloth(benchmark::State& state) {
    engine::Application app;
    engine::NewObject("Board")->Add<ClassicBoardView>()->Show(NewGame(false));
    app.Run(3);
    const auto cloths = engine::FindAll<ClothDemo>();
    float step = state.range(0) ? 0.1f : 0;
    for (auto _ : state) {
        // The sign flips each frame, so moving cloths go down by 0.1 and up again and never drift
        // away. With an argument of 0 the step stays zero and the position is left alone.
        step = -step;
        for (const auto& cloth : cloths) {
            if (step != 0)
                cloth->GetObject().SetLocalPosition(cloth->GetObject().LocalPosition() + engine::Vec3(0, step, 0));
            cloth->Step(Match3Game::step);
            // Uses the vertices, so that the compiler cannot drop the work that made them.
            benchmark::DoNotOptimize(cloth->clothRenderer->CurrentMesh().vertices.data());
        }
    }
    state.counters["cloths"] = double(cloths.size());
}
BENCHMARK(ClassicCloth)->ArgName("moving")->Arg(1)->Arg(0)->Unit(benchmark::kMicrosecond);

/// What a full board in play costs a frame to be looked at.
void ClassicDraw(benchmark::State& state) {
    engine::Application app;
    const auto game = NewGame(true);
    const auto view = app.world->BuildLayout(*engine::Layout::Parse("Board\n  .ClassicBoardView", "benchmark"), nullptr)
                          ->Get<ClassicBoardView>();
    view->Show(game);
    engine::DrawList& list = engine::Graphics::Current().list;
    for (auto _ : state) {
        // The steps of game and application only prepare the next picture. The list is cleared
        // after them, so that it holds just what the timed Draw adds.
        state.PauseTiming();
        game->StepSymulation(Match3Game::step);
        app.Step();
        list.Clear();
        state.ResumeTiming();
        view->LateUpdate();
        view->Draw(list);
    }
    state.counters["triangles"] = double(list.Indices().size()) / 3;
}
/// What a chip's view costs while its pool is empty.
void ClassicChipView(benchmark::State& state) {
    engine::Application app;
    const auto view = engine::NewObject("Board")->Add<ClassicBoardView>();
    view->Show(NewGame(false));
    for (auto _ : state) {
        view->Parts()->pieces->Make(ChipType::Chip)->ForceRemoveFromGame();
        // The application's step after each removal is kept out of the measured time.
        state.PauseTiming();
        app.Step();
        state.ResumeTiming();
    }
}
BENCHMARK(ClassicChipView)->Unit(benchmark::kMicrosecond)->Iterations(1000);
BENCHMARK(ClassicDraw)->Unit(benchmark::kMicrosecond);
BENCHMARK(ClassicStep)->ArgName("playing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);
}  // namespace
