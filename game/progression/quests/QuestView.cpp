#include "game/progression/quests/QuestView.h"

#include "game/framework/core/GameModule.h"
#include "game/progression/quests/QuestManager.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/Texts.h"

using namespace engine;

REGISTER(QuestView)

namespace {
QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
}  // namespace

void QuestView::RefreshAll() {
    RefreshSlider();
    RefreshTime();
    RefreshImg();
}

void QuestView::RefreshTime() {
    if (timeLeft) timeLeft->Refresh(Quests().GetLeftTicks());
}

void QuestView::RefreshImg() {
    targetImg->sprite = Quests().GetQusetIcon();
    rewardImg->sprite = Quests().GetCurRewardIcon();
}

void QuestView::RefreshSlider() {
    if (!Quests().IsComplete())
        return ShowProgress(float(Quests().GetCurrentProgress()), Quests().GetCurTotalProgress());
    progressSlider->Set(1);
    progressText->text = Translate("Complete");
    if (progressTotalText) progressTotalText->GetObject().Parent()->SetActive(false);
}

void QuestView::ShowProgress(float count, int total) {
    progressSlider->Set(count / float(total));
    if (!progressTotalText) return QzUtil::ChangeText(progressText, fmt::format("{0}/{1}", int(count), total));
    QzUtil::ChangeText(progressText, int(count));
    QzUtil::ChangeText(progressTotalText, total);
    progressTotalText->GetObject().Parent()->SetActive(true);
}

void QuestView::ShowLastProgress() {
    const std::vector<int32_t>& finished = Quests().GetCompleteQuestIds();
    const int questId = finished.empty() ? Quests().GetCurQuestId() : finished.front();
    ShowProgress(float(Quests().GetLastProgress()), Quests().GetTotalProgress(questId));
    targetImg->sprite = Quests().GetQusetIcon();
    rewardImg->sprite = Quests().GetRewardIcon(questId);
}

void QuestView::AppendGrowth(Tween& sequence, float curProgress, const std::vector<int32_t>& ids) {
    const auto grow = [this](int from, int to, int total) {
        return Tween::Value(float(from), float(to), [this, total](float count) { ShowProgress(count, total); });
    };
    ShowLastProgress();
    const float secondsToFill = (1 - progressSlider->Part()) * 0.5f;
    int from = Quests().GetLastProgress();
    sequence.With(Ref<QuestView>(this)).Append(Tween::Scale(progressTrans, 1.2f).Over(0.2f));
    for (const int id : ids) {
        const int total = Quests().GetTotalProgress(id);
        sequence.Call([this, id] { rewardImg->sprite = Quests().GetRewardIcon(id); })
            .Append(grow(std::exchange(from, 0), total, total).Over(secondsToFill))
            .Call([this] {
                QzSoundSystem::Play(SFXType::GoalsComplete);
                RefreshImg();
            });
    }
    if (!Quests().IsComplete())
        sequence.Append(grow(from, Quests().GetCurrentProgress(), Quests().GetCurTotalProgress())
                            .Over(ids.empty() ? 0.5f : curProgress * 0.5f));
    sequence.Interval(0.1f).Append(Tween::Scale(progressTrans, 1).Over(0.2f)).Call([this] {
        Quests().SettleReward();
        RefreshSlider();
        RefreshImg();
    });
}
