/*
 * Combines the goals of several boards, so that compatible ones are shown as one with a common
 * remaining count. It keeps pointers to the boards' goals and sums them on request, so those goals
 * must outlive it.
 */
#include "game/match3_classic/model/MultiLevelGoals.h"

#include <numeric>

#include "game/persistence/stages/Match3StagesDB.h"

namespace QzMatch3 {

int MultiLevelGoals::Goal::RemainingCount() const {
    return std::accumulate(goals.begin(), goals.end(), 0,
                           [](int sum, const GoalBase* goal) { return sum + goal->RemainingCount(); });
}

void MultiLevelGoals::Add(const Match3Goals& match3Goals) {
    goalsList_.push_back(&match3Goals);
    for (const auto& goal : match3Goals.goals) GetOrCreateGoal(goal->config).goals.push_back(goal.get());
}

MultiLevelGoals::Goal& MultiLevelGoals::GetOrCreateGoal(const GoalConfig& config) {
    for (const auto& goal : allGoals)
        if (goal->config.IsCompatible(config)) return *goal;
    // Each goal has its own allocation, so the returned reference survives growth of the list.
    return *allGoals.emplace_back(std::make_unique<Goal>(Goal{config, {}}));
}

std::vector<const MultiLevelGoals::Goal*> MultiLevelGoals::GetActiveGoals() const {
    std::vector<const Goal*> active;
    for (const auto& goal : allGoals)
        if (!goal->isComplete()) active.push_back(goal.get());
    return active;
}

int MultiLevelGoals::TotalMovesCount() const {
    int moves = 0;
    for (const Match3Goals* goals : goalsList_) moves += goals->TotalMovesCount();
    // The decrease is taken once from the sum, not per board: 20 and 25 moves with a decrease of 5
    // give 40.
    return moves - Match3StagesDB::instance()->GetDecreaseMoves();
}

}  // namespace QzMatch3
