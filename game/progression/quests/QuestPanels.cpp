#include "game/progression/quests/QuestPanels.h"

#include "engine/Engine.h"
#include "engine/ui/RecyclingList.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/progression/RewardList.h"
#include "game/shared/sound/QzSoundSystem.h"

using namespace engine;

REGISTER(QuestView)
REGISTER(QuestProgressPanel)
REGISTER(GameEndQuestProgressPanel)
REGISTER(QuestTipsPanel)
REGISTER(QuestPanel)
REGISTER(QuestItem)

namespace {
QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
}  // namespace

// --- the view ---

void QuestView::OnEnable() {
    Quests().changed.Remove(this, &QuestView::Refresh);
    Quests().changed.Add(this, &QuestView::Refresh);
    Refresh();
}

void QuestView::Refresh() {
    if (!Quests().IsUnlock()) return;
    targetImg->sprite = Quests().GetQusetIcon();
    rewardImg->sprite = Quests().GetCurRewardIcon();
    if (timeLeft) timeLeft->Run(Clock::Now() + Quests().GetLeftTicks());
    if (Quests().IsComplete()) {
        progress->Set(1);
        progressText->SetKey("Complete");
    } else {
        ShowProgress(float(Quests().GetCurrentProgress()), Quests().GetCurTotalProgress());
    }
}

void QuestView::ShowProgress(float count, int total) {
    progress->Set(count / float(total));
    progressText->text = fmt::format("{}/{}", int(count), total);
}

// --- on the home screen ---

void QuestProgressPanel::Refresh() { SetActive(Quests().IsUnlock()); }

void QuestProgressPanel::OnClick() {
    QzSoundSystem::Play(SFXType::ButtonPress);
    GameModule::UI->OpenPanel(Quests().IsStart() ? UIType::QuestPanel : UIType::QuestTipsPanel);
}

// --- after a level ---

void GameEndQuestProgressPanel::OnOpen(const PanelData&) {
    start_ = targetCollect->AnchoredPosition();
    Start(Play());
}

void GameEndQuestProgressPanel::OnClose() {
    targetCollect->SetAnchoredPosition(start_);
    CommonPanelBase::OnClose();
}

Routine GameEndQuestProgressPanel::Play() {
    const int last = Quests().GetLastProgress();
    const std::vector<int32_t> finished = Quests().GetCompleteQuestIds();
    view->ShowProgress(float(last),
                       Quests().GetTotalProgress(finished.empty() ? Quests().GetCurQuestId() : finished.front()));
    if (!finished.empty()) view->rewardImg->sprite = Quests().GetRewardIcon(finished.front());
    done->SetActive(false);

    collectImg->sprite = Quests().GetQusetIcon();
    targetNum->text = fmt::format("x{}", Quests().GetLastMatchProgress());
    targetCollect->SetActive(true);
    targetCollect->SetLocalScale(0);
    co_await Tween::Scale(targetCollect, 1.15f).Over(0.25f).Ease(Ease::OutQuad);
    co_await Tween::Scale(targetCollect, 1).Over(0.2f).Ease(Ease::InQuad);
    co_await Seconds(0.3f);
    QzSoundSystem::Play(SFXType::GoalFly);
    Tween::Scale(targetCollect, 0.5f).Over(0.5f);
    co_await Tween::Jump(targetCollect, view->targetImg->Position(), 80).Over(0.5f).Ease(Ease::OutQuad);
    targetCollect->SetActive(false);
    QzSoundSystem::Play(SFXType::CollectGoal);

    Tween::Scale(bar, 1.08f).Over(0.2f);
    int from = last;
    for (int id : finished) {
        const int total = Quests().GetTotalProgress(id);
        view->rewardImg->sprite = Quests().GetRewardIcon(id);
        co_await Grow(from, total, total);
        done->SetActive(true);
        done->SetLocalScale(0);
        QzSoundSystem::Play(SFXType::GoalsComplete);
        co_await Tween::Scale(done, 1).Over(0.3f).Ease(Ease::OutBack);
        co_await Seconds(0.4f);
        done->SetActive(false);
        from = 0;
    }
    view->rewardImg->sprite = Quests().GetCurRewardIcon();
    if (!Quests().IsComplete()) co_await Grow(from, Quests().GetCurrentProgress(), Quests().GetCurTotalProgress());
    co_await Seconds(0.1f);
    Tween::Scale(bar, 1).Over(0.2f);
    Quests().SettleReward();
    co_await Seconds(0.7f);
    ClosePanel();
}

Routine GameEndQuestProgressPanel::Grow(int from, int to, int total) {
    const auto show = [this, total](float count) { view->ShowProgress(count, total); };
    co_await Tween::Value(float(from), float(to), show).Over(0.5f).With(view);
}

PanelData GameEndQuestProgressPanel::SampleData() {
    Quests().Start();
    Quests().AddProgress(47);
    GameModule::Event->FireNow(QuestEventArgs::Create(std::make_shared<QuestCollectData>()));
    return {};
}

// --- the introduction ---

void QuestTipsPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    descText->SetKey(Quests().GetDesc());
    if (GuideManager::Once(&GuideModel::IsOpenQuestGuide)) GuideManager::Instance()->ShowGuide({startBtn});
}

void QuestTipsPanel::OnClose() {
    CommonPopupPanelBase::OnClose();
    Quests().Start();
    GameModule::UI->OpenPanel(UIType::QuestPanel);  // now, so that nothing else comes between
}

// --- the list ---

void QuestPanel::Open(const PanelData&) {
    QzSoundSystem::Play(SFXType::TipOpen);
    scroll->Get<OnScrollStart>()->Init(Quests().GetQuestCount());
    scroll->Get<RecyclingList>()->ScrollTo(std::max(Quests().GetCurQuestIndexInGroup() - 3, 0));
}

void QuestItem::RefreshItem(int index) {
    rewardId = Quests().GetRewardIdByIndex(index);
    const int place = Quests().GetCurQuestIndexInGroup() - 1;
    const bool finished = Quests().IsComplete() || index < place, locked = !finished && index > place,
               present = !finished && !locked;
    GetObject().SetLocalScale(present ? 1.12f : 1.f);
    rewardBackImg->sprite = Assets::Get<Sprite>(present ? "ui/card_gold" : "ui/card_white");
    numBackImg->sprite = Assets::Get<Sprite>(finished ? "ui/badge_green" : present ? "ui/badge_gold" : "ui/badge_blue");
    numText->text = std::to_string(index + 1);
    rewardIcon->SetActive(!finished);
    rewardCountBack->SetActive(!finished);
    lockIcon->SetActive(locked);
    check->SetActive(finished);
    const RewardList reward = RewardList::Of(rewardId, "icon/gift");
    reward.ShowIn(rewardIcon, rewardCountText);
    if (reward.rewards.size() > 1) rewardCountBack->SetActive(false);
}

void QuestItem::ShowReward() {
    if (!check->IsActiveSelf())
        GetInParents<QuestPanel>()->tipBubble->Show(RewardList::Of(rewardId, {}).rewards, GetObject());
}
