#include "game/events/common/PrizeDisplay.h"

#include "engine/Engine.h"
#include "game/framework/core/GameModule.h"
#include "game/persistence/economy/RewardManager.h"

REGISTER(RacingTimeRewardPanel)

void RacingTimeRewardPanel::Show(const std::vector<int>& rewardIds) {
    std::vector<Reward> rewards;
    for (int id : rewardIds) GameModule::RewardManager->AppendRewards(id, rewards);
    Show(rewards);
}

void RacingTimeRewardPanel::Show(const std::vector<Reward>& rewards, const std::string& why) {
    shown_.Renew(reward);
    SetActive(true);
    covered->SetActive(false);
    words->text = why;
    continueBtn->interactable = false;
    for (const Reward& each : rewards) {
        const auto view = shown_.Next<RewardItemView>();
        view->SetItemInfo(each);
        view->GetObject().SetLocalScale(0);
        engine::Tween::Scale(view, 1).Over(0.3f).Ease(engine::Ease::OutBack);
    }
    After(0.3f, [this] { continueBtn->interactable = true; });
}

void RacingTimeRewardPanel::Hide() {
    SetActive(false);
    covered->SetActive(true);
}
