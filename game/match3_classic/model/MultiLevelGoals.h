#pragma once
#include "game/match3_classic/model/Match3Goals.h"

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
    std::vector<const Match3Goals*> goalsList_;
};

}  // namespace QzMatch3
