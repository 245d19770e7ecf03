#pragma once
#include "game/match3_classic/game/Match3Game.h"

namespace QzMatch3 {

/// What the boards of a stage ask for; what they have in common is counted together.
class MultiLevelGoals {
public:
    struct Goal {
        GoalConfig config;
        std::vector<GoalBase*> goals;  // of the boards
        int RemainingCount() const;
        bool isComplete() const { return RemainingCount() < 1; }
        bool IsCompatible(const GoalBase& goal) const { return config.IsCompatible(goal.config); }
    };
    std::vector<std::unique_ptr<Goal>> allGoals;

    void Add(const Match3Goals& match3Goals);
    std::vector<const Goal*> GetActiveGoals() const;
    /// Of all boards together; fewer when the player goes through the stages again.
    int TotalMovesCount() const;

private:
    Goal& GetOrCreateGoal(const GoalConfig& config);
    int movesCount_ = 0;
};

struct GameCompleteParams {
    bool isWin = false;
    const StageState* stageState = nullptr;
    engine::Ref<Match3Game> game;  // the board that has ended
};
struct GameStartedParams {
    const StageState* stageState = nullptr;
    engine::Ref<Match3Game> game;
};

/// A board of a stage.
struct GameProgress {
    engine::Ref<Match3Game> game;
    engine::Vec3 offset{0};  // from the play area, before anything has scrolled
    bool isDone = false;
    GameCompleteParams completeParams;  // once it is done
};

/// Boards that are played one after the other and share their moves.
class StageState {
public:
    std::vector<GameProgress> gameProgressList;
    size_t currentGameProgressIndex = 0;
    MultiLevelGoals goals;

    GameProgress* currentGameProgress();
    GameProgress* GameProgressForGame(const engine::Ref<Match3Game>& game);
    int userMovesCount() const {
        return Sum([](const Match3Game& game) { return game.board->userMovesCount; });
    }
    int additionalMoves() const {
        return Sum([](const Match3Game& game) { return game.board->totalAdditionalMoves(); });
    }
    int userScore() const {
        return Sum([](const Match3Game& game) { return game.board->userScore; });
    }
    int timesBoughtMoves() const {
        return Sum([](const Match3Game& game) { return game.timesBoughtMoves(); });
    }
    int MovesRemaining() const { return goals.TotalMovesCount() + additionalMoves() - userMovesCount(); }

private:
    int Sum(int (*of)(const Match3Game&)) const;
};

/// Whoever has started a stage and wants to know what becomes of it.
class Match3GameListener {
public:
    virtual ~Match3GameListener() = default;
    virtual void OnGameStarted(const GameStartedParams& started) {}
    virtual void OnGameComplete(const GameCompleteParams& complete) = 0;
};

}  // namespace QzMatch3
