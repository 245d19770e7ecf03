#pragma once
#include "engine/ui/Button.h"
#include "game/framework/ui/PanelBase.h"
#include "game/shared/currency/WinScreenCoins.h"

/// Leads to the game's page among friends; the first visit pays coins.
class FollowUsPopup : public CommonPopupPanelBase {
    FIELDS(FollowUsPopup, CommonPopupPanelBase, facebookBtn, facebookReward, facebookCompleted, coins, coinsTarget,
           currency)

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;

    engine::Ref<engine::Button> facebookBtn;
    engine::Ref<engine::Object> facebookReward, facebookCompleted;
    engine::Ref<WinScreenCoins> coins;
    engine::Ref<engine::Object> coinsTarget;  // in the counter, which is shown meanwhile
    engine::Ref<CurrencyDisplay> currency;

private:
    void Follow();
    void Refresh();
    engine::Routine FlyCoins(int64_t before, int64_t after);
};
