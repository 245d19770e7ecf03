#include "game/store/shop/EntryButtons.h"

#include "game/framework/core/GameModule.h"
#include "game/framework/reddot/RedDotManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/persistence/stages/UnlockLevels.h"
#include "game/store/shop/FreeShopItem.h"

REGISTER(ShopEntryButton)
REGISTER(FreeCoinEntryButton)
REGISTER(FreeBoxEntryButton)

namespace {
ShopManager& Shop() { return *GameModule::ShopManager.Get(); }
bool AreOffersOn() { return !ABTestConfig::IsReducedGame(); }
bool AreGiftsOn() { return AreOffersOn() && ABTestConfig::IsShowAdsCoinIcon; }
bool AreGiftsWatched() { return Match3StagesDB::instance()->passedStages() >= UnlockLevels::Table().shop; }
}  // namespace

// --- the wheel ---

void ShopEntryButton::OnClick() {
    if (AreOffersOn()) GameModule::UI->OpenPanel(UIType::WheelRewardPanel);
}

void ShopEntryButton::ShowButton(ShowShopEntryEventArgs&) {
    Shop().ShopInit();
    SetActive(true);
    if (!checking_) checking_ = Every(1, 2, [this] { FreeTimerCountDown(); });
}

void ShopEntryButton::FreeTimerCountDown() { Shop().IsShowFreeRedDot(); }
void ShopEntryButton::OnRedDotChange(const RedDotNode& node) { redDot->SetDotState(node.rdCount > 0); }

// --- gifts ---

void FreeGiftEntryButton::Awake() {
    MainEntryBtnBase::Awake();
    adsImage->SetActive(!State().isFree);
    Every(1, 2, [this] { Refresh(); });
}

/// A new player finds a first gift there; after that it stays away until the first levels are passed.
void FreeGiftEntryButton::Refresh() {
    if (AreGiftsWatched() || !AreGiftsOn()) FreeTimerCountDown();
}

void FreeGiftEntryButton::FreeTimerCountDown() {
    const bool isOpen = AreGiftsOn() && AreGiftsWatched();
    SetActive(isOpen && CheckRedDot());
    if (isOpen) adsImage->SetActive(!State().isFree);
}

void FreeGiftEntryButton::OnClick() {
    if (CheckRedDot()) Claim();  // it stays for a moment after a video
    FreeTimerCountDown();
}

ShopManager::CardState FreeCoinEntryButton::State() const { return Shop().GetCoinCardState(); }
bool FreeCoinEntryButton::CheckRedDot() const { return Shop().IsShowFreeCoinRedDot(); }
void FreeCoinEntryButton::Claim() { GetFreeCoinReward(Shop().NextCoins()); }
void FreeCoinEntryButton::GetFreeCoinReward(int num) { FreeShopItem::ClaimCoins(num); }

ShopManager::CardState FreeBoxEntryButton::State() const { return Shop().GetBoxCardState(); }
bool FreeBoxEntryButton::CheckRedDot() const { return Shop().IsShowFreeBoxRedDot(); }
void FreeBoxEntryButton::Claim() { FreeShopItem::ClaimBox(); }
