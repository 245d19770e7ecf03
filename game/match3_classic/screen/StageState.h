#pragma once
#include "game/match3_classic/game/Match3Game.h"
#include "game/persistence/economy/SingleCurrencyPrice.h"
#include "game/persistence/savemodel/GameModel.h"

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

/// Going on after the last move: twice on a board, with so many free videos and cheaper offers a day.
class AddMovesCtrl {
public:
    int addMovesCount = 2, coinRetryCount = 2;  // left on this board

    bool CanAddMoves() const { return addMovesCount > 0; }
    static int AdsRetryCount() { return Model().adsRetriveCount; }
    /// Each uses one up; false when none is left.
    bool CanAdsAddMove();
    bool CanCoinAddMoves();

    /// What is left of the day's videos and offers. Videos come back at noon and at midnight, offers at midnight.
    static PlayerInfoModel& Model();

private:
    void Use();
};

/// What going on costs and brings.
struct BuyMovesPricesConfig : engine::Asset {
    struct PowerupDefinition {
        FIELDS(PowerupDefinition, engine::Record, powerupType, count)
        ChipType powerupType = ChipType::Bomb;
        int count = 1;
    };
    struct OfferConfig {
        FIELDS(OfferConfig, engine::Record, movesCount, price, powerups)
        int movesCount = 5;
        SingleCurrencyPrice price;
        std::vector<PowerupDefinition> powerups;
    };
    FIELDS(BuyMovesPricesConfig, engine::Record, offersV29, discountOffersV29)
    std::vector<OfferConfig> offersV29, discountOffersV29;

    static const BuyMovesPricesConfig& instance();
    /// After so many were bought; the last one again and again.
    const OfferConfig& GetOffer(int index) const;
};

/// A board of a stage.
struct GameProgress {
    engine::Ref<Match3Game> game;
    engine::Ref<engine::Object> place;  // where it is drawn
    AddMovesCtrl addMoves;
    int timesBoughtMoves = 0;
    bool isDone = false, isWin = false;
};

/// Boards that are played one after the other and share their moves.
class StageState {
public:
    std::vector<GameProgress> gameProgressList;
    size_t currentGameProgressIndex = 0;
    MultiLevelGoals goals;

    GameProgress* currentGameProgress();
    int userMovesCount() const {
        return Sum([](const Match3Game& game) { return game.board->userMovesCount; });
    }
    int additionalMoves() const {
        return Sum([](const Match3Game& game) { return game.board->totalAdditionalMoves(); });
    }
    int userScore() const {
        return Sum([](const Match3Game& game) { return game.board->userScore; });
    }
    int timesBoughtMoves() const;
    int MovesRemaining() const { return goals.TotalMovesCount() + additionalMoves() - userMovesCount(); }

private:
    int Sum(int (*of)(const Match3Game&)) const;
};

struct GameCompleteParams {
    bool isWin = false;
    engine::Ref<Match3Game> game;  // the board that ended the stage
};

/// Whoever has started a stage and wants to know what becomes of it.
class Match3GameListener {
public:
    virtual ~Match3GameListener() = default;
    virtual void OnGameStarted(const StageState& stage) {}
    virtual void OnGameComplete(const GameCompleteParams& complete) = 0;
};

}  // namespace QzMatch3
