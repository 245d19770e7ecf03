/*
 * Runs the shop as one scrolling list in two stages: the first page shows the first list of cards,
 * and the second page adds the other list below a hidden next button. Opening a page switches
 * whole lists on, then Refresh takes single cards away again, so Refresh has to come after Show.
 * The shop event leads to the same Refresh, with isSecondPage_ telling it which stage is on
 * screen.
 */
#include "game/store/purchase/IAPShopPanel.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/ui/ScrollHelpers.h"
#include "game/persistence/profile/QzPlayerSettings.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/shared/currency/RunningCount.h"
#include "game/shared/QzUtil.h"
#include "game/shared/sound/QzSoundSystem.h"
#include "game/store/purchase/IAPShopManager.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(IAPShopPanel)

static int64_t Coins() { return QzPlayerSettings::instance()->walletManager.CurrencyCount(CurrencyType::coins); }

void IAPShopPanel::OnInit(const PanelData&) {
    GameModule::Event->Subscribe(this, &IAPShopPanel::OnShopChanged);
    GameModule::Event->Subscribe(this, &IAPShopPanel::OnGetReward);
    for (const Views* page : {&firstShopItemViews, &secondShopItemViews})
        for (const auto& view : *page) view->Init(*this);
    closeButton->onClick.Add(this, &IAPShopPanel::ClosePanel);
    nextPageBtn->onClick.Add(this, &IAPShopPanel::OpenSecondPage);
}

void IAPShopPanel::OnOpen(const PanelData&) {
    QzSoundSystem::Play(SFXType::ShopOpen);
    QzUtil::ChangeText(coinNum, Coins());
    OpenFirstPage();
}

void IAPShopPanel::OnClose() {
    CommonPanelBase::OnClose();
    QzSoundSystem::Play(SFXType::ShopClose);
    QzUtil::Hide(firstShopItemViews);
    QzUtil::Hide(secondShopItemViews);
}

void IAPShopPanel::ShowCoins() { RunTo(coinNum, Coins()); }

void IAPShopPanel::OnShopChanged(ShopPanelRreshEventArgs&) {
    ShowCoins();
    // OnClose hid the cards, and Refresh on a closed panel would switch some of them on again.
    if (IsOpened) Refresh();
}

Ref<CurrencyPurchaseDialogNextButton> IAPShopPanel::NextButton() const {
    return nextPageBtn->GetInParents<CurrencyPurchaseDialogNextButton>();
}

void IAPShopPanel::OpenFirstPage() {
    isSecondPage_ = false;
    ScrollRectExtensions::ScrollToItem(scrollRect, 0, 0.1f);
    QzUtil::Show(firstShopItemViews);
    QzUtil::Hide(secondShopItemViews);
    QzUtil::Show(NextButton());
    Refresh();
    AnimationOpen();
}

void IAPShopPanel::OpenSecondPage() {
    isSecondPage_ = true;
    ScrollRectExtensions::ScrollToItem(scrollRect, 0, 0.1f);
    // The first list is not hidden here; its cards stay.
    QzUtil::Show(secondShopItemViews);
    QzUtil::Hide(NextButton());
    Refresh();
    AnimationOpenSecond();
}

void IAPShopPanel::Refresh() {
    const bool hasStarter = IAPShopManager::instance()->CanBuyIAPItem(IAPShopManager::starterId);
    QzUtil::SetActive(firstShopItemViews[0], hasStarter);
    // Card 2 fills the gap of card 0. With the starter on sale, page one shows card 0 without card
    // 2; once it is sold, card 2 without card 0. Page two can show both. The fixed indices need
    // three cards in the first list and one in the second.
    QzUtil::SetActive(firstShopItemViews[2], isSecondPage_ || !hasStarter);
    QzUtil::SetActive(secondShopItemViews[0], isSecondPage_ && GameModule::BattlePassManager->GetBattlePassState() ==
                                                                   BattlePassState::NoPurchased);
}

void IAPShopPanel::AnimationOpen() {
    float delay = 0;
    for (const auto& view : firstShopItemViews) view->AnimateIn(delay += animationDelayPerItem);
    // The button follows one step after the last card: four cards at 0.025 put it at 0.125. Hidden
    // cards use up a step, too.
    Start(NextButton()->DoAnimateIn(delay + animationDelayPerItem));
}

void IAPShopPanel::AnimationOpenSecond() {
    // The delay comes from the row number, not the place in the list: row 1 starts at 0, row 5 at
    // 0.1 with the default step.
    for (const Views* page : {&firstShopItemViews, &secondShopItemViews})
        for (const auto& view : *page) view->AnimateIn(animationDelayPerItem * float(view->configId - 1));
}
