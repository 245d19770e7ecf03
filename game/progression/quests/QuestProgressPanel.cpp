#include "game/progression/quests/QuestProgressPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/ProcedureData.h"
#include "game/framework/ui/UIManager.h"
#include "game/progression/quests/QuestManager.h"
#include "game/store/QuietAtHome.h"

using namespace engine;

REGISTER(QuestProgressPanel)

namespace {

QuestManager& Quests() { return *GameModule::QuestManager.Get(); }

/// At home no queue plays, so the popup that waits for the next level opens now.
void OpenQueuedReward() {
    auto& queue = PopupQueueData::AfterLevel().list;
    if (queue.empty() || queue.back().UIType != UIType::RewardPopup) return;
    const PopupData popup = queue.back();
    queue.pop_back();
    GameModule::UI->OpenPanel(popup.UIType, popup.UserData);
}

}  // namespace

void QuestProgressPanel::Awake() {
    MainEntryBtnBase::Awake();
    Quests().changed.Add(this, &QuestProgressPanel::Refresh);
}

void QuestProgressPanel::Refresh() {
    SetActive(Quests().IsUnlock());
    if (Quests().IsUnlock() && !growing_.IsAlive()) RefreshAll();
}

void QuestProgressPanel::RefreshAll() { view->RefreshAll(); }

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
    PlayAnim(Quests().GetCurrentPart(), Quests().GetCompleteQuestIds()).OnComplete([] {
        if (IsQuietAtHome()) OpenQueuedReward();
    });
}
