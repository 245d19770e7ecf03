#include "game/progression/quests/QuestPanels.h"

#include "engine/ui/RecyclingList.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/fsm/FsmManager.h"
#include "game/framework/procedure/MainProcedures.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/progression/RewardList.h"

using namespace engine;

REGISTER(QuestProgressPanel)
REGISTER(GameEndQuestProgressPanel)
REGISTER(QuestTipsPanel)
REGISTER(QuestPanel)
REGISTER(QuestItem)

namespace {

QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
float PresentPart() { return float(Quests().GetCurrentProgress()) / float(Quests().GetCurTotalProgress()); }

void Show(QuestView& view) {
    view.RefreshSlider();
    view.RefreshTime();
    view.RefreshImg();
}

bool IsQuietAtHome() {
    return GameModule::Fsm->GetFsm<ProcedureManager>() && ProcedureManager::Flow().IsIn<ProcedureMain>() &&
           GameModule::UI->IsClose(UIGroupType::Normal) && GameModule::UI->IsClose(UIGroupType::Info);
}

/// At home no queue plays, so the popup that waits for the next level opens now.
void OpenQueuedReward() {
    auto& queue = PopupQueueData::AfterLevel().list;
    if (queue.empty() || queue.back().UIType != UIType::RewardPopup) return;
    const PopupData popup = queue.back();
    queue.pop_back();
    GameModule::UI->OpenPanel(popup.UIType, popup.UserData);
}

}  // namespace

// --- on the home screen ---

void QuestProgressPanel::Awake() {
    MainEntryBtnBase::Awake();
    Quests().changed.Add(this, &QuestProgressPanel::Refresh);
}

void QuestProgressPanel::Refresh() {
    SetActive(Quests().IsUnlock());
    if (Quests().IsUnlock() && !growing_.IsAlive()) RefreshAll();
}

void QuestProgressPanel::RefreshAll() { Show(*view); }

void QuestProgressPanel::OnClick() {
    GameModule::UI->OpenPanel(Quests().IsStart() ? UIType::QuestPanel : UIType::QuestTipsPanel);
}

Tween QuestProgressPanel::PlayAnim(float curProgress, const std::vector<int32_t>& ids) {
    growing_.Kill();
    growing_ = Tween::Sequence();
    view->AppendGrowth(growing_, curProgress, ids);
    return growing_;
}

void QuestProgressPanel::Update() {
    if (!Quests().HasUnsettledProgress() || growing_.IsAlive() || !IsQuietAtHome()) return;
    PlayAnim(PresentPart(), Quests().GetCompleteQuestIds()).OnComplete([] {
        if (IsQuietAtHome()) OpenQueuedReward();
    });
}

// --- after a level ---

void GameEndQuestProgressPanel::OnOpen(const PanelData&) {
    if (!Quests().HasUnsettledProgress()) return ClosePanel();
    PlayAnim(PresentPart(), Quests().GetCompleteQuestIds());
}

void GameEndQuestProgressPanel::OnClose() {
    playing_.Kill();
    button->onClick.Clear();
    CommonPanelBase::OnClose();
}

Tween GameEndQuestProgressPanel::PlayAnim(float curProgress, const std::vector<int32_t>& ids) {
    collectImg->sprite = Quests().GetQusetIcon();
    targetNum->text = std::to_string(Quests().GetLastMatchProgress());
    targetCollect->SetAnchoredPosition(start_);
    targetCollect->SetActive(true);
    const Vec3 target = targetCollect->Parent()->ToLocal(view->targetImg->Position());

    playing_.Kill();
    playing_ = Tween::Sequence()
                   .Append(Tween::Scale(targetCollect, 1.15f).Over(0.2f).Ease(Ease::OutQuad))
                   .Append(Tween::Scale(targetCollect, 1).Over(0.2f).Ease(Ease::InQuad))
                   .Interval(0.2f)
                   .Call([] { QzSoundSystem::Play(SFXType::GoalFly); })
                   .Append(Tween::Jump(targetCollect, target, -80, 1, true).Over(0.5f).Ease(Ease::OutQuad))
                   .Call([this] { targetCollect->SetActive(false); });
    view->AppendGrowth(playing_, curProgress, ids);
    playing_.Call([this] { button->onClick.Add(this, &GameEndQuestProgressPanel::ClosePanel); })
        .Interval(0.5f)
        .OnComplete([this] { ClosePanel(); });
    return playing_;
}

PanelData GameEndQuestProgressPanel::SampleData() {
    Quests().SetIsStart(true);
    Quests().AddProgress(47);
    GameModule::Event->FireNow(QuestEventArgs::Create(std::make_shared<QuestCollectData>()));
    return {};
}

// --- the introduction ---

void QuestTipsPanel::OnInit(const PanelData& userData) {
    TipPopup::OnInit(userData);
    startBtn->onClick.Add(this, &QuestTipsPanel::OnClickPlayBtn);
}

void QuestTipsPanel::Open(const PanelData& userData) {
    TipPopup::Open(userData);
    Show(*view);
    descText->SetKey(Quests().GetDesc());
    if (GuideManager::Model().IsOpenQuestGuide) return;
    onAnimationFinish.Clear();
    onAnimationFinish.Add(this, [this] {
        const auto pressed = [] { GuideManager::Once(&GuideModel::IsOpenQuestGuide); };
        GuideManager::Instance()->AddGuide(GuideData(startBtn, pressed, false, {}, false));
        GuideManager::Instance()->ShowGuide(0, {}, {120, -16, 0}, false);  // the hand keeps off the word
    });
}

void QuestTipsPanel::OnClose() {
    TipPopup::OnClose();
    Quests().SetIsStart(true);
    GameModule::UI->OpenPanel(UIType::QuestPanel);  // now, so that nothing else comes between
}

// --- the list ---

void QuestPanel::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    GameModule::Event->Subscribe(this, &QuestPanel::OnQuestItemClickEvent);
}

void QuestPanel::Open(const PanelData&) {
    Show(*view);
    tipBubble->Close();
    scrollStart->Init(Quests().GetQuestCount());
    scrollStart->Get<RecyclingList>()->ScrollTo(0);
}

void QuestPanel::OnQuestItemClickEvent(QuestItemEventArgs& e) {
    constexpr float halfARow = 150;
    tipBubble->Show(RewardList::Of(e.RewardId, {}).rewards, e.Pos, halfARow);
}

void QuestItem::Awake() {
    rewardButton->onClick.Add(this, [this] {
        if (state != State::Complete)
            GameModule::Event->Fire(QuestItemEventArgs::Create(rewardId, stateTrans->Position()));
    });
}

void QuestItem::RefreshItem(int index) {
    rewardId = Quests().GetRewardIdByIndex(index);
    const int present = Quests().GetCurQuestIndexInGroup() - 1;
    state = Quests().IsComplete() || index < present ? State::Complete : index == present ? State::Unlock : State::Lock;
    SetState(index);
}

void QuestItem::SetState(int index) {
    const bool isDone = state == State::Complete, isLocked = state == State::Lock;
    stateTrans->SetLocalScale(state == State::Unlock ? 1.3f : 1.f);
    rewardBackImg->sprite = rewardBackSprArray[size_t(state)];
    numBackImg->sprite = numBackSprArray[isLocked];
    rewardCountBack->sprite = rewardCountBackSprArray[isLocked];
    QzUtil::ChangeText(numText, index + 1);
    QzUtil::SetActive(numText, !isDone);
    QzUtil::SetActive(rewardIcon, !isDone);
    QzUtil::SetActive(rewardCountBack, !isDone);
    QzUtil::SetActive(lockIcon, isLocked);
    QzUtil::SetActive(checkArray, isDone);

    const std::optional<Reward> reward = Quests().GetRewardByIndex(index);
    if (!reward) return;
    rewardIcon->sprite = GameModule::RewardManager->GetRewardIconByPath(reward->IconPath);
    rewardCountText->text = reward->Amount < 1 && reward->Minutes >= 1
                                ? fmt::format("{}m", reward->Minutes)
                                : fmt::format("x{}", std::max(reward->Amount, 1));
}
