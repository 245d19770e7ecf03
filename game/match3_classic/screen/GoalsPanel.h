#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/match3_classic/screen/StageState.h"
#include "game/shared/ComponentPool.h"
#include "game/shared/view/VisualStyleSet.h"

namespace QzMatch3 {

/// A goal: its piece, and how many are still to collect.
class GoalsPanelGoal : public engine::Component {
public:
    // Pictures of the row's own, for pieces that have none elsewhere.
    struct ChipDescriptor {
        FIELDS(ChipDescriptor, engine::Record, color, container)
        ItemColor color{};
        engine::Ref<engine::Object> container;
    };
    struct ChipTypeDescriptor {
        FIELDS(ChipTypeDescriptor, engine::Record, chipType, container)
        ChipType chipType{};
        engine::Ref<engine::Object> container;
    };
    FIELDS(GoalsPanelGoal, engine::Component, genericChipImage, chips, chipsTypes, widgetsToHide, collectedCount,
           completeTickMark)
    engine::Ref<engine::Image> genericChipImage;
    std::vector<ChipDescriptor> chips;
    std::vector<ChipTypeDescriptor> chipsTypes;
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    engine::Ref<engine::Label> collectedCount;
    engine::Ref<engine::Object> completeTickMark;
    const MultiLevelGoals::Goal* goal = nullptr;

    void Init(const MultiLevelGoals::Goal& shown);
    void UpdateCollectedCount();

    /// A row for each goal that is still open.
    static void ListActive(ComponentPool& pool, const MultiLevelGoals& goals);

private:
    void ShowCount();
};

/// What a stage still asks for, the moves that are left and the score, which runs after the real one. In the win show
/// it counts coins instead.
class GoalsPanel : public engine::Component {
    FIELDS(GoalsPanel, engine::Component, widgetsToHide, goalsDisplayStyle, coinsDisplayStyle, goalsPool,
           movesCountLabel, goalsContainer, coinsTransform, coinsCountLabel, pointsLabel, normalDifficultyStyle,
           hardDifficultyStyle, nightmareDifficultyStyle)
public:
    std::vector<engine::Ref<engine::Object>> widgetsToHide;
    VisualStyleSet goalsDisplayStyle, coinsDisplayStyle;
    VisualStyleSet normalDifficultyStyle, hardDifficultyStyle, nightmareDifficultyStyle;
    ComponentPool goalsPool;
    engine::Ref<engine::Object> goalsContainer;
    engine::Ref<engine::Object> coinsTransform;  // where coins fly to
    engine::Ref<engine::Label> movesCountLabel, coinsCountLabel, pointsLabel;

    virtual void Init(const StageState& stage, StageDifficulty difficulty);
    void Clear();  // the stage is gone
    virtual engine::Ref<GoalsPanelGoal> GetGoal(const GoalBase* goal) const;
    void UpdateMovesCount() const;
    void CountMovesDown();
    void UpdateScore();
    void ShowCoins() { ShowDisplay(coinsDisplayStyle); }
    void SetCoinsCount(int64_t coinsCount) const;

    void Update() override;

protected:
    std::vector<engine::Ref<GoalsPanelGoal>> uiGoalsList;

private:
    void ShowDisplay(const VisualStyleSet& style);

    const StageState* stageState = nullptr;
    int currentDisplayedScore = 0, desiredScore = 0;
    engine::Tween countdown_;
    bool areMovesSpent_ = false;  // on the win show
};

/// The season battle's: its goals go over the widgets of the skills that their pieces feed.
class SeasonGoalsPanel : public GoalsPanel {
    FIELDS(SeasonGoalsPanel, GoalsPanel, skillWidgets)
public:
    std::vector<engine::Ref<engine::Object>> skillWidgets;  // in the order of the goals

    void Init(const StageState& stage, StageDifficulty difficulty) override;
    void DelayInit();
};

}  // namespace QzMatch3
