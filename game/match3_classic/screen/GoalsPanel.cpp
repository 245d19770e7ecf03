#include "game/match3_classic/screen/GoalsPanel.h"

#include "engine/Engine.h"
#include "engine/ui/Interface.h"
#include "game/match3_classic/screen/StageScreens.h"
#include "game/shared/QzUtil.h"

namespace QzMatch3 {

using namespace engine;

REGISTER(GoalsPanelGoal)
REGISTER(GoalsPanel)
REGISTER(SeasonGoalsPanel)

namespace {
constexpr int kFewMoves = 5;           // from here on their number jumps
constexpr float kCountdownTime = 1;    // of the moves, in the win show
constexpr float kSeasonRowsDelay = 2;  // the skills' widgets have come in by then

void Bounce(TweenTarget what) {
    Tween::KillAll(what);
    Tween::Sequence().Append(Tween::Scale(what, 1.28f).Over(0.08f)).Append(Tween::Scale(what, 1).Over(0.18f));
}
}  // namespace

// --- a row ---

void GoalsPanelGoal::Init(const MultiLevelGoals::Goal& shown) {
    goal = &shown;
    const GoalConfig& config = shown.config;
    const Ref<Sprite> picture = DisplaySprite(config.chipType, config.itemColor);
    QzUtil::Hide(widgetsToHide);
    QzUtil::SetActive(genericChipImage, bool(picture));
    QzUtil::SetSprite(genericChipImage, picture);
    for (const ChipDescriptor& own : chips)
        QzUtil::SetActive(own.container,
                          !picture && config.chipType == ChipType::Chip && config.itemColor == own.color);
    for (const ChipTypeDescriptor& own : chipsTypes)
        QzUtil::SetActive(own.container, !picture && config.chipType == own.chipType);
    ShowCount();
}

void GoalsPanelGoal::UpdateCollectedCount() {
    ShowCount();
    if (genericChipImage) Bounce(genericChipImage);
}

void GoalsPanelGoal::ShowCount() {
    const int left = goal->RemainingCount();
    QzUtil::ChangeText(collectedCount, std::max(left, 0));
    QzUtil::SetActive(collectedCount, left > 0);
    QzUtil::SetActive(completeTickMark, left < 1);
}

void GoalsPanelGoal::ListActive(ComponentPool& pool, const MultiLevelGoals& goals) {
    pool.Reset(pool.prefab);
    for (const auto* goal : goals.GetActiveGoals()) pool.Next<GoalsPanelGoal>()->Init(*goal);
}

// --- the panel ---

void GoalsPanel::Init(const StageState& stage, StageDifficulty difficulty) {
    Clear();
    ShowDisplay(goalsDisplayStyle);
    stageState = &stage;
    if (goalsContainer) goalsContainer->SetAnchoredPosition({0, 0});
    const float pitch = goalsPool.prefab->Size().y, middle = float(stage.goals.allGoals.size() - 1) / 2;
    for (const auto& goal : stage.goals.allGoals) {
        const Ref<GoalsPanelGoal> row = goalsPool.Next<GoalsPanelGoal>();
        row->GetObject().SetAnchoredPosition({0, pitch * (middle - float(uiGoalsList.size()))});
        row->Init(*goal);
        uiGoalsList.push_back(row);
    }
    UpdateMovesCount();
    currentDisplayedScore = desiredScore = stage.userScore();
    QzUtil::ChangeText(pointsLabel, currentDisplayedScore);
    if (difficulty == StageDifficulty::Normal) normalDifficultyStyle.Apply();
    if (difficulty == StageDifficulty::Hard) hardDifficultyStyle.Apply();
    if (difficulty == StageDifficulty::Nightmare) nightmareDifficultyStyle.Apply();
}

void GoalsPanel::Clear() {
    countdown_.Kill();
    areMovesSpent_ = false;
    stageState = nullptr;
    uiGoalsList.clear();
    goalsPool.Renew(goalsPool.prefab, goalsContainer);
}

void GoalsPanel::ShowDisplay(const VisualStyleSet& style) {
    VisibilityHelper visibilityHelper;
    visibilityHelper.SetActive(widgetsToHide, false);
    style.Apply(visibilityHelper);
    visibilityHelper.Complete();
}

Ref<GoalsPanelGoal> GoalsPanel::GetGoal(const GoalBase* goal) const {
    for (const auto& row : uiGoalsList)
        if (goal && row->goal->IsCompatible(*goal)) return row;
    return {};
}

void GoalsPanel::UpdateMovesCount() const {
    if (!stageState || !movesCountLabel || areMovesSpent_) return;
    const int moves = std::max(stageState->MovesRemaining(), 0);
    if (moves <= kFewMoves && movesCountLabel->text != std::to_string(moves)) Bounce(movesCountLabel);
    QzUtil::ChangeText(movesCountLabel, moves);
}

void GoalsPanel::CountMovesDown() {
    if (!stageState) return;
    const auto write = [this](float moves) { QzUtil::ChangeText(movesCountLabel, std::lround(moves)); };
    countdown_ = Tween::Value(float(stageState->MovesRemaining()), 0, write).Over(kCountdownTime).With(this);
    areMovesSpent_ = true;
}

void GoalsPanel::SetCoinsCount(int64_t coinsCount) const {
    QzUtil::ChangeText(coinsCountLabel, coinsCount);
    if (coinsTransform) Bounce(coinsTransform);
}

void GoalsPanel::UpdateScore() {
    if (stageState) desiredScore = stageState->userScore();
}

void GoalsPanel::Update() {
    if (currentDisplayedScore >= desiredScore) return;
    const auto& speed = Match3Settings::instance().generalSettings;
    const float gap = float(desiredScore - currentDisplayedScore), time = Time::Delta();
    const float step = std::max(speed.scoreSpeed * time, gap * std::min(time * speed.lerpSpeed, 1.f));
    currentDisplayedScore = std::min(currentDisplayedScore + std::max(int(std::nearbyint(step)), 1), desiredScore);
    QzUtil::ChangeText(pointsLabel, currentDisplayedScore);
}

// --- the season's ---

void SeasonGoalsPanel::Init(const StageState& stage, StageDifficulty difficulty) {
    GoalsPanel::Init(stage, difficulty);
    After(kSeasonRowsDelay, [this] { DelayInit(); });
}

void SeasonGoalsPanel::DelayInit() {
    for (size_t i = 0; i < std::min(skillWidgets.size(), uiGoalsList.size()); ++i) {
        Object& row = uiGoalsList[i]->GetObject();
        row.SetLocalPosition({Interface::ToLocal(*row.Parent(), Interface::WindowPosition(*skillWidgets[i])), 0});
    }
}

}  // namespace QzMatch3
