/*
 * Both popups show the season's remaining time. The purchase popup watches the pass's state on
 * each update instead of relying on its own order, so it closes however the pass came to be owned.
 * Its closing, with or without a purchase, can lead on to the track.
 */
#include "game/progression/battle_pass/BattlePassPopups.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/garage/guides/GuideManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/purchase/IAPShopManager.h"

using namespace engine;

REGISTER(BattlePassActiveOpenPopup)
REGISTER(BattlePassPurchasePopUp)

namespace {
BattlePassManager& Manager() { return *GameModule::BattlePassManager.Get(); }
}  // namespace

void BattlePassActiveOpenPopup::Open(const PanelData& userData) {
    // The season has to be chosen before its remaining time is shown below.
    if (!Manager().currentBattlePassModel()) Manager().EnableBattlePass();
    TipPopup::Open(userData);
    activeOpenPanelTimeText->Refresh(Manager().TimeLeft());
}

void BattlePassPurchasePopUp::OnInit(const PanelData& userData) {
    TipPopup::OnInit(userData);
    price->text = IAPShopManager::instance()->ConfigDic()[battlePassId].ButtonText;
    // Added in OnInit and not in Open, so that opening the popup again does not add a second
    // listener.
    activeOpenPanelButton->onClick.Add(this, &BattlePassPurchasePopUp::Buy);
}

void BattlePassPurchasePopUp::Open(const PanelData& userData) {
    TipPopup::Open(userData);
    activeOpenPanelTimeText->Refresh(Manager().TimeLeft());
}

/// The pass may also be paid long after the tap.
void BattlePassPurchasePopUp::OnUpdate() {
    activeOpenPanelTimeText->Refresh(Manager().TimeLeft());
    if (Manager().GetBattlePassState() == BattlePassState::Purchased) ClosePanel();
}

void BattlePassPurchasePopUp::Buy() {
    const Delegate<> bought(this, [this] {
        ClosePanel();
        GameModule::Event->Fire(BattlePassClaimRewardEventArgs::Create());
    });
    IAPManager::instance()->BuyAndShow(IAPShopManager::instance()->ConfigDic()[battlePassId].GoogleId, bought);
}

/// The first time, it leads to what it is about: at once, so that nothing else comes between.
void BattlePassPurchasePopUp::OnClose() {
    TipPopup::OnClose();
    // IsRunning is tested first, so that the single showing is not used up while the pass is
    // locked or its season is over.
    if (Manager().IsRunning() && GuideManager::Once(&GuideModel::IsShowBattlePassPlayGuide))
        GameModule::UI->OpenPanel(UIType::BattlePassPanel);
}
