/*
 * Declares the two popups around the battle pass, one that announces it and one that sells it.
 * Both fill in the remaining time when they open, and the selling one keeps it current and ends
 * itself once the pass is owned.
 */
#pragma once
#include "engine/ui/Button.h"
#include "game/shared/format/TimeLeftUI.h"
#include "game/store/TipPopup.h"

/// Says that the battle pass has opened.
class BattlePassActiveOpenPopup : public TipPopup {
    FIELDS(BattlePassActiveOpenPopup, TipPopup, openButton, activeOpenPanelTimeText)
    engine::Ref<engine::Button> openButton;
    engine::Ref<TimeLeftUI> activeOpenPanelTimeText;

    void Open(const PanelData& userData) override;
};

/// Sells the battle pass.
class BattlePassPurchasePopUp : public TipPopup {
    FIELDS(BattlePassPurchasePopUp, TipPopup, activeOpenPanelButton, activeOpenPanelTimeText, price, battlePassId)
    engine::Ref<engine::Button> activeOpenPanelButton;  // buys
    engine::Ref<TimeLeftUI> activeOpenPanelTimeText;
    engine::Ref<engine::Label> price;
    // Both the price on the button and the product that is ordered come from this row.
    int battlePassId = 99;  // its row of TbIAPShop

    void OnInit(const PanelData& userData) override;
    void Open(const PanelData& userData) override;
    void OnUpdate() override;
    void OnClose() override;

private:
    void Buy();
};
