#include "game/match3_classic/screen/GoalsPanel.h"

#include "engine/Engine.h"
#include "game/match3_classic/views/ClassicLooks.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(GoalsPanelGoal)
REGISTER(GoalsPanel)

void GoalsPanelGoal::Init(const MultiLevelGoals::Goal& shown) {
    goal = &shown;
    if (const auto& picture = ClassicLooks::Get().PictureOf({shown.config.chipType, shown.config.itemColor, 1}))
        genericChipImage->sprite = picture;
    UpdateCollectedCount();
}

void GoalsPanelGoal::UpdateCollectedCount() {
    const int left = goal->RemainingCount();
    if (left > 0 && collectedCount->text != std::to_string(left) && !collectedCount->text.empty())
        Tween::Sequence()
            .Append(Tween::Scale(genericChipImage, 1.25f).Over(0.08f))
            .Append(Tween::Scale(genericChipImage, 1).Over(0.15f));
    QzUtil::ChangeText(collectedCount, std::max(left, 0));
    QzUtil::SetActive(collectedCount, left > 0);
    QzUtil::SetActive(completeTickMark, left < 1);
}

std::vector<Ref<GoalsPanelGoal>> GoalsPanelGoal::List(ComponentPool& pool, const Ref<Object>& container,
                                                      const std::vector<const MultiLevelGoals::Goal*>& goals) {
    pool.Renew(container->Children().front());
    std::vector<Ref<GoalsPanelGoal>> rows;
    for (const auto* goal : goals) {
        rows.push_back(pool.Next<GoalsPanelGoal>());
        rows.back()->Init(*goal);
    }
    return rows;
}

void GoalsPanel::Init(const StageState& stage) {
    stage_ = &stage;
    std::vector<const MultiLevelGoals::Goal*> all;
    for (const auto& goal : stage.goals.allGoals) all.push_back(goal.get());
    uiGoalsList_ = GoalsPanelGoal::List(goalRows_, goalsContainer, all);
    displayedScore_ = stage.userScore();
    QzUtil::ChangeText(pointsLabel, displayedScore_);
    displayedMoves_ = -1;
}

Ref<Object> GoalsPanel::PlaceOf(const GoalBase* goal) const {
    for (const auto& row : uiGoalsList_)
        if (goal && row->goal->IsCompatible(*goal)) return Ref<Object>(&row->genericChipImage->GetObject());
    return {};
}

void GoalsPanel::Update() {
    if (!stage_ || stage_->gameProgressList.empty()) return;
    for (const auto& row : uiGoalsList_) row->UpdateCollectedCount();
    if (const int moves = std::max(stage_->MovesRemaining(), 0); moves != std::exchange(displayedMoves_, moves)) {
        QzUtil::ChangeText(movesCountLabel, moves);
        if (moves < 6)
            Tween::Sequence()
                .Append(Tween::Scale(movesCountLabel, 1.3f).Over(0.1f))
                .Append(Tween::Scale(movesCountLabel, 1).Over(0.2f));
    }
    const int score = stage_->userScore();
    if (displayedScore_ >= score) return;
    const auto& speed = Match3Settings::instance().generalSettings;
    const float gap = float(score - displayedScore_);
    const float step = std::max(speed.scoreSpeed * Time::Delta(), gap * std::min(Time::Delta() * speed.lerpSpeed, 1.f));
    displayedScore_ = std::min(displayedScore_ + std::max(int(std::lround(step)), 1), score);
    QzUtil::ChangeText(pointsLabel, displayedScore_);
}

}  // namespace QzMatch3
