#include "game/store/shop/EntryButtons.h"

#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/config/ABTestConfig.h"
#include "game/persistence/stages/Match3StagesDB.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(ShopEntryButton)
REGISTER(FreeGiftEntryButton)

namespace {
constexpr int offersOff = 3, opensAfter = 5;  // the switch AdsConfigV26, and passed levels

bool IsOpen() {
    return ABTestConfig::AdsConfigV26 != offersOff && Match3StagesDB::instance()->passedStages() >= opensAfter;
}
}  // namespace

void ShopEntryButton::Refresh() { SetActive(IsOpen()); }
void ShopEntryButton::OnClick() { GameModule::UI->OpenPanel(panel); }

void FreeGiftEntryButton::Awake() {
    MainEntryBtnBase::Awake();
    Every(1, 2, [this] { Refresh(); });
}

void FreeGiftEntryButton::Refresh() {
    const ShopManager& shop = *GameModule::ShopManager.Get();
    const FreeGift& behind = gift == FreeGiftKind::Coins ? shop.freeCoins : shop.freeBox;
    SetActive(ABTestConfig::IsShowAdsCoinIcon && IsOpen() && behind.CanTake());
    adsImage->SetActive(!behind.IsFree());
}

void FreeGiftEntryButton::OnClick() {
    FreeGiftView::TakeGift(gift);
    Refresh();
}
