#include "game/store/shop/PassShopItemView.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/ui/UIManager.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/store/FollowRedDot.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(PassShopItemView)

namespace {
ShopManager& Shop() { return *GameModule::ShopManager.Get(); }
WeeklyMonthBonusManager& Cards() { return *GameModule::WeeklyMonthBonusManager.Get(); }
BattlePassState PassState() { return GameModule::BattlePassManager->GetBattlePassState(); }
}  // namespace

const char* PassShopItemView::DotPath() const {
    switch (IAPItemIndex(configId)) {
        case IAPItemIndex::Week: return ShopDots::weekCard;
        case IAPItemIndex::Month: return ShopDots::monthCard;
        default: return ShopDots::passCard;
    }
}

bool PassShopItemView::IsPurchased() const {
    switch (IAPItemIndex(configId)) {
        case IAPItemIndex::Week: return Cards().GetWeekState().state != WeekMonthState::NoPurchased;
        case IAPItemIndex::Month: return Cards().GetMonthState().state != WeekMonthState::NoPurchased;
        default: return PassState() == BattlePassState::Purchased;
    }
}

bool PassShopItemView::NeedShowItemView() const {
    switch (IAPItemIndex(configId)) {
        case IAPItemIndex::BattlePass: return PassState() != BattlePassState::TimeOut;
        case IAPItemIndex::Week: return Cards().IsWeekUnlockLevel() && Cards().GetWeekState().isOffered;
        case IAPItemIndex::Month: return Cards().IsMonthUnlockLevel() && Cards().GetMonthState().isOffered;
    }
    return true;
}

void PassShopItemView::Init(ShopPanel& shopPanel) {
    FollowRedDot(DotPath(), *redDot);
    AShopItemView::Init(shopPanel);
}

void PassShopItemView::Refresh() {
    if (!NeedShowItemView()) return SetActive(false);
    buyButtonText->SetKey(IsPurchased() ? "Open!" : "Activate!");
    const int64_t left = Shop().GetPassRemainTime(IAPItemIndex(configId));
    QzUtil::SetActive(remainTimeGroup, left > 0);
    remainTimeText->Refresh(left);
}

void PassShopItemView::OnBuy() {
    GameModule::RedDot->Set(DotPath(), 0);
    const auto id = IAPItemIndex(configId);
    if (id == IAPItemIndex::BattlePass) Shop().UnSetBattepassRedDot();
    if (IsPurchased()) return GameModule::UI->OpenPanel(ShopManager::PanelOf(id));
    if (id == IAPItemIndex::BattlePass) return GameModule::UI->OpenPanel(UIType::BattlePassPurchasePopUp);
    const bool isWeek = id == IAPItemIndex::Week;
    GameModule::UI->OpenPanel(isWeek ? UIType::WeekPurchasePopUp : UIType::MonthPurchasePopUp);
    isWeek ? Shop().UnSetWeekRedDot() : Shop().UnSetMonthRedDot();
    ProductAnalyticsTrack::IndependentEventRecord(isWeek ? "weekly1" : "month1");
}
