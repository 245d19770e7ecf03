#pragma once
#include <map>

#include "engine/core/Routine.h"
#include "game/match3_classic/screen/StageState.h"

namespace QzMatch3 {

class LevelEditorVisualizer;

struct GameResult {
    int randomSeed = 0;
    int numberOfMoves = 0;
    bool isComplete = false;
    GameStats gameStats;
};
struct GameResults {
    std::string levelName;
    int repeats = 0;
    std::vector<GameResult> gameResults;
};

/// Has the automatic player play the editor's level again and again, and counts the moves it needs. It never loses: it
/// gets more moves until it has won.
class TestExecutor : public Match3GameListener, public std::enable_shared_from_this<TestExecutor> {
public:
    struct ExecuteArguments {
        int repeatTimes = 0;
        engine::Ref<LevelEditorVisualizer> visualizer;
    };
    static constexpr float timeScale = 10000;  // as fast as a board allows

    void StartTesting(ExecuteArguments arguments);
    void StopTesting();
    void Update();
    void Clear() { results_ = {}; }
    bool IsTesting() const { return !executionEnum_.IsDone(); }

    const std::vector<GameResult>& gameResults() const { return results_.gameResults; }
    void OnGameComplete(const GameCompleteParams& complete) override;

private:
    /// So many games took so many moves.
    struct ResultData {
        int moveCount, count;
    };
    std::vector<ResultData> Histogram() const;  // the fewest moves first
    engine::Routine Execute();
    Match3GameParams NextGame();

    static constexpr int seeds = 1000;
    int firstSeed_ = 0;  // the games count on from it: a clock hardly moves while they run
    GameResults results_;
    ExecuteArguments arguments_;
    engine::Routine executionEnum_;
};

}  // namespace QzMatch3
