#pragma once
#include "engine/ui/Button.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// Shows what an event has just paid, until the player goes on.
class RacingTimeRewardPanel : public engine::Component {
    FIELDS(RacingTimeRewardPanel, engine::Component, reward, continueBtn, Hide)
public:
    engine::Ref<RewardItemView> reward;  // the template
    engine::Ref<engine::Button> continueBtn;

    void Show(const std::vector<int>& rewardIds);
    void Show(const std::vector<Reward>& rewards);
    void Hide() { SetActive(false); }

private:
    ComponentPool shown_;
};
