#pragma once
#include "engine/ui/Label.h"
#include "game/framework/ui/PanelBase.h"

/// Leads to the game's page among friends; the first visit pays coins.
class FollowUsPopup : public CommonPopupPanelBase {
    FIELDS(FollowUsPopup, CommonPopupPanelBase, facebookReward, facebookCompleted, coin, coinsTarget, currency, Follow)

    void Open(const PanelData& userData) override;
    void Follow();

    engine::Ref<engine::Object> facebookReward, facebookCompleted;
    engine::Ref<engine::Object> coin;         // the picture of one that flies
    engine::Ref<engine::Object> coinsTarget;  // in the counter, which is shown meanwhile
    engine::Ref<engine::Label> currency;

private:
    void Refresh();
    engine::Routine FlyCoins(int64_t before, int64_t after);
};
