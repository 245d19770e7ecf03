#include "game/store/shop/ShopItemViews.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/progression/battle_pass/BattlePassManager.h"
#include "game/progression/cards/WeeklyMonthBonusManager.h"
#include "game/store/FollowRedDot.h"
#include "game/store/purchase/IAPManager.h"
#include "game/store/shop/ShopManager.h"
#include "game/store/shop/ShopPanel.h"
#include "game/store/Texts.h"

using namespace engine;

REGISTER(SmallShopItemView)
REGISTER(NormalShopItemView)
REGISTER(DiscountShopItemView)
REGISTER(PassShopItemView)
REGISTER(FreeShopItem)

namespace {
ShopManager& Shop() { return *GameModule::ShopManager.Get(); }
WeeklyMonthBonusManager& Cards() { return *GameModule::WeeklyMonthBonusManager.Get(); }
BattlePassState PassState() { return GameModule::BattlePassManager->GetBattlePassState(); }

void LetDotFollow(const char* path, RedDotItem& dot) {
    FollowRedDot(path, {&dot, [&dot](const RedDotNode& node) { dot.SetDotState(node.rdCount > 0); }});
}
}  // namespace

// --- all ---

const cfg::ShopItem& AShopItemView::config() const { return Shop().ConfigDic()[configId]; }
Ref<ShopPanel> AShopItemView::Panel() const { return GetInParents<ShopPanel>(); }

void AShopItemView::Init(ShopPanel&) {
    WriteOrHide(tittleGroup, tittleText, config().Tittle);
    buyButton->onClick.Clear();
    buyButton->onClick.Add(this, &AShopItemView::OnBuy);
    Refresh();
}

// --- for money ---

void PaidShopItemView::Init(ShopPanel& shopPanel) {
    buyButtonText->text = config().ButtonText;
    AShopItemView::Init(shopPanel);
}

bool PaidShopItemView::NeedShowItemView() const { return Shop().CanBuyIAPItem(configId); }

void PaidShopItemView::OnBuy() {
    ProductAnalyticsTrack::IndependentEventRecord("1" + config().GoogleId);
    IAPManager::instance()->BuyAndShow(config().GoogleId, {Panel(), &ShopPanel::RefreshOpenTab});
}

void NormalShopItemView::Refresh() {
    WriteOrHide(offGroup, offText, config().OffText);
    QzUtil::Hide(remainTimeGroup);
    contents->Show(config());
}

void DiscountShopItemView::Refresh() {
    NormalShopItemView::Refresh();
    const bool isStarter = configId == ShopManager::starterSaleId;
    const int64_t left = isStarter ? 0 : Shop().GetIAPLimitRemainTime();
    QzUtil::SetActive(onlyonceText, isStarter);
    QzUtil::SetActive(remainTimeGroup, left > 0);
    remainTimeText->Refresh(left);
}

// --- passes ---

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
    LetDotFollow(DotPath(), *redDot);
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
    const bool isWeek = IAPItemIndex(configId) == IAPItemIndex::Week;
    if (IAPItemIndex(configId) == IAPItemIndex::BattlePass) {
        GameModule::UI->OpenPanel(IsPurchased() ? UIType::BattlePassPanel : UIType::BattlePassPurchasePopUp);
        Shop().UnSetBattepassRedDot();
    } else if (IsPurchased()) {
        GameModule::UI->OpenPanel(isWeek ? UIType::WeeklyBonusPanel : UIType::MonthBonusPanel);
    } else {
        GameModule::UI->OpenPanel(isWeek ? UIType::WeekPurchasePopUp : UIType::MonthPurchasePopUp);
        isWeek ? Shop().UnSetWeekRedDot() : Shop().UnSetMonthRedDot();
        ProductAnalyticsTrack::IndependentEventRecord(isWeek ? "weekly1" : "month1");
    }
}

// --- free gifts ---

void FreeShopItem::ClaimCoins(int shownAmount) {
    Shop().GetCoins([shownAmount] {
        const Reward coins{.RewardType = RewardType::Coins, .Amount = shownAmount, .IconPath = "Coins"};
        GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{{coins}});
    });
}

void FreeShopItem::ClaimBox() {
    const int rewardId = Shop().GetBoxRewardList();
    if (rewardId == -1) return;
    Shop().GetBox(rewardId, [rewardId] {
        GameModule::UI->OpenPanel(UIType::RewardBoxPopup, RewardBoxUserData{Shop().GetBoxReward(rewardId), "box06"});
    });
}

bool FreeShopItem::IsCoins() const { return configId == ShopManager::freeCoinsId; }
const char* FreeShopItem::DotPath() const { return IsCoins() ? ShopDots::coinCard : ShopDots::boxCard; }

void FreeShopItem::Init(ShopPanel& shopPanel) {
    LetDotFollow(DotPath(), *redDot);
    freeButton->onClick.Clear();
    freeButton->onClick.Add(this, &FreeShopItem::OnFree);
    AShopItemView::Init(shopPanel);
}

void FreeShopItem::Refresh() {
    const auto [isFree, left] = IsCoins() ? Shop().GetCoinCardState() : Shop().GetBoxCardState();
    const int64_t wait = IsCoins() ? Shop().GetCoinRemainTime() : Shop().GetBoxRemainTime();
    QzUtil::ChangeText(coinText, IsCoins() ? std::to_string(Shop().NextCoins()) : "x1");
    QzUtil::SetActive(freeButton, isFree);
    QzUtil::SetActive(buyButton, !isFree);
    isCountingDown_ = left > 0 && wait > 0;
    buyButton->interactable = left > 0 && wait <= 0;
    GameModule::RedDot->Set(DotPath(), buyButton->interactable);
    if (left <= 0)
        QzUtil::ChangeText(buyButtonText, Translate("Collected"));
    else if (wait <= 0)
        QzUtil::ChangeText(buyButtonText, Worded("Free {0}/5", left));
    else
        QzUtil::ChangeText(buyButtonText,
                           fmt::format("{0}m {1}s", wait / Clock::minute % 60, wait / Clock::second % 60));
}

void FreeShopItem::Update() {
    if (isCountingDown_) Refresh();
}

void FreeShopItem::OnFree() {
    Panel()->highlight->UnHighlight();
    OnBuy();
    Refresh();
}

void FreeShopItem::OnBuy() {
    GameModule::RedDot->Set(DotPath(), 0);
    IsCoins() ? ClaimCoins(Shop().NextCoins()) : ClaimBox();
    ProductAnalyticsTrack::IndependentEventRecord(IsCoins() ? "shopcoins1" : "shopbox1");
}
