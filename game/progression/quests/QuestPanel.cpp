#include "game/progression/quests/QuestPanel.h"

#include "engine/ui/RecyclingList.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/progression/RewardList.h"
#include "game/shared/QzUtil.h"

using namespace engine;

REGISTER(QuestPanel)
REGISTER(QuestItem)

namespace {
QuestManager& Quests() { return *GameModule::QuestManager.Get(); }
}  // namespace

void QuestPanel::OnInit(const PanelData& userData) {
    CommonPopupPanelBase::OnInit(userData);
    GameModule::Event->Subscribe(this, &QuestPanel::OnQuestItemClickEvent);
    Quests().changed.Add(this, &QuestPanel::OnChanged);
}

void QuestPanel::Open(const PanelData&) {
    view->RefreshAll();
    tipBubble->Close();
    scrollStart->Init(Quests().GetQuestCount());
    scrollStart->Get<RecyclingList>()->ScrollTo(0);
}

/// A group may end while the player looks at it. The next one begins with its introduction.
void QuestPanel::OnChanged() {
    if (!IsOpened || Quests().IsStart()) return;
    ClosePanel();
    GameModule::UI->OpenPanel(UIType::QuestTipsPanel);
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
