#pragma once
#include "engine/ui/Label.h"

struct GetRewardEventArgs;

/// Shows the player's coins, and counts anew whenever rewards were collected.
class CurrencyBar : public engine::Component {
    FIELDS(CurrencyBar, engine::Component, coinText)
    engine::Ref<engine::Label> coinText;

    void OnEnable() override;
    void OnDisable() override;

private:
    void OnGetReward(GetRewardEventArgs&);
};

/// Counts down how long rewards are doubled.
class DoubleRewardUI : public engine::Component {
    FIELDS(DoubleRewardUI, engine::Component, TimeText)
    engine::Ref<engine::Label> TimeText;

    void Update() override;
};
