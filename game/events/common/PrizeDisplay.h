#pragma once
#include "engine/ui/Button.h"
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// Shows what an event has just paid, until the player goes on.
class RacingTimeRewardPanel : public engine::Component {
    FIELDS(RacingTimeRewardPanel, engine::Component, reward, continueBtn, words, Hide)
public:
    engine::Ref<RewardItemView> reward;  // the template
    engine::Ref<engine::Button> continueBtn;

    engine::Ref<engine::Label> words;
    engine::Ref<engine::Object> covered;  // a button of its screen that would shine through; set by that

    void Show(const std::vector<int>& rewardIds);
    void Show(const std::vector<Reward>& rewards, const std::string& why = "");
    void Hide();

private:
    ComponentPool shown_;
};
