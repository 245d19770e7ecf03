#pragma once
#include "game/persistence/economy/RewardItemView.h"
#include "game/shared/ComponentPool.h"

/// Says how a car game has ended, once its prize or its wreck has been seen.
class OutcomeCard : public engine::Component {
    FIELDS(OutcomeCard, engine::Component, card, dim, prize, delay)
public:
    engine::Ref<engine::Object> card, dim;
    engine::Ref<RewardItemView> prize;  // the template
    float delay = 0;                    // leaves the view to an explosion

    /// Comes in with what was won.
    void Show(const std::vector<Reward>& won);
    void OnEnable() override { StartUntilHidden(Appear()); }

private:
    engine::Routine Appear();
    ComponentPool prizes_;
};
