#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/StageState.h"
#include "game/shared/ComponentPool.h"

namespace QzMatch3 {

/// A goal: its piece, and how many are still to collect.
class GoalsPanelGoal : public engine::Component {
    FIELDS(GoalsPanelGoal, engine::Component, genericChipImage, collectedCount, completeTickMark)
public:
    engine::Ref<engine::Image> genericChipImage;
    engine::Ref<engine::Label> collectedCount;
    engine::Ref<engine::Object> completeTickMark;
    const MultiLevelGoals::Goal* goal = nullptr;

    void Init(const MultiLevelGoals::Goal& shown);
    void UpdateCollectedCount();

    /// Rows for goals below an object, whose first child is their template.
    static std::vector<engine::Ref<GoalsPanelGoal>> List(ComponentPool& pool,
                                                         const engine::Ref<engine::Object>& container,
                                                         const std::vector<const MultiLevelGoals::Goal*>& goals);
};

/// What a stage still asks for, the moves that are left and the score, which runs after the real one.
class GoalsPanel : public engine::Component {
    FIELDS(GoalsPanel, engine::Component, goalsContainer, movesCountLabel, pointsLabel)
public:
    engine::Ref<engine::Object> goalsContainer;
    engine::Ref<engine::Label> movesCountLabel, pointsLabel;

    void Init(const StageState& stage);
    engine::Ref<engine::Object> PlaceOf(const GoalBase* goal) const;  // none for coins
    engine::Ref<engine::Object> PlaceOfMoves() const {
        return movesCountLabel ? engine::Ref<engine::Object>(&movesCountLabel->GetObject()) : nullptr;
    }

    void Update() override;

private:
    const StageState* stage_ = nullptr;
    std::vector<engine::Ref<GoalsPanelGoal>> uiGoalsList_;
    ComponentPool goalRows_;
    int displayedScore_ = 0, displayedMoves_ = -1;
};

}  // namespace QzMatch3
