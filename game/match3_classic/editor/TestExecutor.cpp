/*
 * Plays a batch of games on the editor's level and sums up the moves they took. StartTesting sets
 * up a routine that Update steps; the routine starts a game, waits until OnGameComplete has stored
 * its result, and starts the next. At the end it hands the results and a table of them to the
 * editor. StopTesting can drop the batch at any point between.
 */
#include "game/match3_classic/editor/TestExecutor.h"

#include <chrono>

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/match3_classic/editor/LevelEditorVisualizer.h"

namespace QzMatch3 {

using engine::Log;
using engine::Routine;

void TestExecutor::StartTesting(ExecuteArguments arguments) {
    // Arguments and empty results have to be in place before the routine is made, as it reads the
    // editor from the one and counts finished games by the other.
    arguments_ = std::move(arguments);
    results_ = {arguments_.visualizer->level().name, arguments_.repeatTimes, {}};
    firstSeed_ = int(engine::Clock::Now() % seeds);
    executionEnum_ = Execute();
}

void TestExecutor::StopTesting() {
    Clear();
    executionEnum_ = {};
    // Without a visualizer, a game that reports late is ignored by OnGameComplete.
    arguments_ = {};
}

void TestExecutor::Update() { executionEnum_.Step(); }

Match3GameParams TestExecutor::NextGame() {
    LevelEditorVisualizer& editor = *arguments_.visualizer;
    Match3GameParams params{.level = editor.level(), .isAIPlayer = true};
    // Watched games run at normal speed, one step at a time and with the HUD, whatever
    // isHudDissabled says.
    params.isAIDebug = editor.humanVisibleDebug;
    params.timeScale = params.isAIDebug ? 1 : timeScale;
    params.iterations = params.isAIDebug ? 1 : editor.stepsPerFrame;
    params.isHudDissabled = editor.isHudDissabled && !params.isAIDebug;
    params.disableParticles = true;
    // The number of results so far is the index of this game. From a first seed of 998 the games
    // get 998, 999, 0, 1; a seed set in the editor is the same for all of them.
    params.randomSeed = editor.setRandomSeed ? editor.randomSeed : (firstSeed_ + int(gameResults().size())) % seeds;
    // Works only while a shared_ptr owns the executor, as the editor's does.
    params.listener = shared_from_this();
    return params;
}

std::vector<TestExecutor::ResultData> TestExecutor::Histogram() const {
    std::map<int, int> countGamesPerMoves;
    // The map sorts by moves: games of 12, 10 and 12 moves give the rows (10, 1) and (12, 2).
    for (const GameResult& result : gameResults()) ++countGamesPerMoves[result.numberOfMoves];
    std::vector<ResultData> rows;
    for (const auto& [moveCount, count] : countGamesPerMoves) rows.push_back({moveCount, count});
    return rows;
}

Routine TestExecutor::Execute() {
    LevelEditorVisualizer& editor = *arguments_.visualizer;
    const auto start = std::chrono::steady_clock::now();
    for (size_t i = 0; int(i) < arguments_.repeatTimes; ++i) {
        editor.PlayGame(NextGame());
        // Game i is over once there are more than i results, so each game must add exactly one.
        co_await engine::Until([&] { return results_.gameResults.size() > i; });
    }
    // StopMultipleTests would not do here, since it drops this routine while it is still running.
    editor.StopGame();

    std::string report;
    for (const ResultData& row : Histogram()) report += fmt::format("{},{}\n", row.moveCount, row.count);
    Log::Info("DURATION {:.2f}sec", std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    Log::Info("{}", report);
    editor.resultString = report;
    editor.lastResult = std::exchange(results_, {});
}

/// A game that somebody has left says nothing about the level, and ends the tests.
void TestExecutor::OnGameComplete(const GameCompleteParams& complete) {
    // A copy, because StopMultipleTests empties arguments_ while the editor is still in use.
    const engine::Ref<LevelEditorVisualizer> editor = arguments_.visualizer;
    if (!editor) return;
    if (!complete.isWin) return editor->StopMultipleTests();
    const Match3Game& game = *complete.game;
    results_.gameResults.push_back(
        {game.initParams.randomSeed.value_or(0), complete.stageState->userMovesCount(), true, game.board->gameStats});
    const float part = float(results_.gameResults.size()) / float(arguments_.repeatTimes);
    // Halves go to the even number by default: 1 game of 8 is 12.5 and shows as 12%.
    editor->resultString = fmt::format("COMPLETE: {}%", std::nearbyint(part * 100));
}

}  // namespace QzMatch3
