#pragma once
#include "game/match3_classic/game/Match3Game.h"
#include "game/match3_classic/model/MultiLevelGoals.h"

namespace QzMatch3 {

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
