#include "game/progression/quests/QuestProgressPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/procedure/IGarage.h"
#include "game/framework/ui/UIManager.h"
#include "game/progression/quests/QuestManager.h"

using namespace engine;

REGISTER(QuestProgressPanel)

namespace {

QuestManager& Quests() { return *GameModule::QuestManager.Get(); }

/// After a level a panel of its own shows what was gained. That of a late win may still wait.
bool IsPanelQueued() {
    return std::ranges::count(PopupQueueData::AfterLevel().list, UIType::GameEndQuestProgressPanel, &PopupData::UIType);
}

/// At home no queue plays, so the popup need not wait for the next level.
std::optional<PopupData> TakeQueuedReward() {
    auto& queue = PopupQueueData::AfterLevel().list;
    if (queue.empty() || queue.back().UIType != UIType::RewardPopup) return {};
    const PopupData popup = queue.back();
    queue.pop_back();
    return popup;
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
    const bool isDue = reward_ || (Quests().HasUnsettledProgress() && !IsPanelQueued());
    if (!isDue || growing_.IsAlive() || !IGarage::MayShowUnasked()) return;
    if (const auto reward = std::exchange(reward_, {}))
        return GameModule::UI->OpenPanel(reward->UIType, reward->UserData);
    PlayAnim(Quests().GetCurrentPart(), Quests().GetCompleteQuestIds()).OnComplete([this] {
        reward_ = TakeQueuedReward();
    });
}
