#include "game/match3_classic/screen/StageState.h"

#include <numeric>

#include "game/persistence/stages/Match3StagesDB.h"

namespace QzMatch3 {

int MultiLevelGoals::Goal::RemainingCount() const {
    return std::accumulate(goals.begin(), goals.end(), 0,
                           [](int sum, const GoalBase* goal) { return sum + goal->RemainingCount(); });
}

void MultiLevelGoals::Add(const Match3Goals& match3Goals) {
    movesCount_ += match3Goals.TotalMovesCount();
    for (const auto& goal : match3Goals.goals) GetOrCreateGoal(goal->config).goals.push_back(goal.get());
}

MultiLevelGoals::Goal& MultiLevelGoals::GetOrCreateGoal(const GoalConfig& config) {
    for (const auto& goal : allGoals)
        if (goal->config.IsCompatible(config)) return *goal;
    return *allGoals.emplace_back(std::make_unique<Goal>(Goal{config, {}}));
}

std::vector<const MultiLevelGoals::Goal*> MultiLevelGoals::GetActiveGoals() const {
    std::vector<const Goal*> active;
    for (const auto& goal : allGoals)
        if (!goal->isComplete()) active.push_back(goal.get());
    return active;
}

int MultiLevelGoals::TotalMovesCount() const { return movesCount_ - Match3StagesDB::instance()->GetDecreaseMoves(); }

// --- the stage ---

GameProgress* StageState::currentGameProgress() {
    return currentGameProgressIndex < gameProgressList.size() ? &gameProgressList[currentGameProgressIndex] : nullptr;
}

int StageState::Sum(int (*of)(const Match3Game&)) const {
    return std::accumulate(gameProgressList.begin(), gameProgressList.end(), 0,
                           [&](int sum, const GameProgress& board) { return sum + of(*board.game); });
}

GameProgress* StageState::GameProgressForGame(const engine::Ref<Match3Game>& game) {
    const auto found =
        std::ranges::find_if(gameProgressList, [&](const GameProgress& one) { return one.game == game; });
    return found == gameProgressList.end() ? nullptr : &*found;
}

}  // namespace QzMatch3
