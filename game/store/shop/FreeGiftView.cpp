#include "game/store/shop/FreeGiftView.h"

#include "engine/Engine.h"
#include "game/framework/analytics/ProductAnalyticsTrack.h"
#include "game/framework/core/GameModule.h"
#include "game/framework/datatable/DataTableManager.h"
#include "game/framework/ui/UIManager.h"
#include "game/persistence/economy/RewardPopup.h"
#include "game/shared/QzUtil.h"
#include "game/store/shop/ShopManager.h"

using namespace engine;

REGISTER(FreeGiftView)

void FreeGiftView::TakeGift(FreeGiftKind gift) {
    ShopManager& shop = *GameModule::ShopManager.Get();
    if (gift == FreeGiftKind::Coins) {
        ProductAnalyticsTrack::IndependentEventRecord("shopcoins1");
        shop.GetCoins(
            [](auto rewards) { GameModule::UI->OpenPanel(UIType::RewardPopup, RewardPopupUserData{rewards}); });
    } else {
        ProductAnalyticsTrack::IndependentEventRecord("shopbox1");
        shop.GetBox([](auto rewards) {
            GameModule::UI->OpenPanel(UIType::RewardBoxPopup, RewardBoxUserData{rewards, "box06"});
        });
    }
}

void FreeGiftView::Begin() {
    Every(1, 1, [this] {
        if (IsActive()) Refresh();
    });
}

void FreeGiftView::Refresh() {
    const ShopManager& shop = *GameModule::ShopManager.Get();
    const FreeGift& behind = gift == FreeGiftKind::Coins ? shop.freeCoins : shop.freeBox;
    const auto& amounts = GameModule::DataTable->Table().TbCoin.DataList();
    const size_t next = std::min<size_t>(FreeGift::perDay - behind.Left(), amounts.size() - 1);
    QzUtil::ChangeText(amount, gift == FreeGiftKind::Box ? "x1" : fmt::format("+{}", amounts[next].Amount));

    take->interactable = behind.CanTake();
    video->SetActive(!behind.IsFree() && behind.CanTake());
    if (behind.IsFree()) return word->SetKey("Free");
    if (behind.Left() <= 0) return word->SetKey("Collected");
    const int64_t wait = behind.GetRemainTime();
    if (wait <= 0) return QzUtil::ChangeText(word, fmt::format("{}/{}", behind.Left(), FreeGift::perDay));
    QzUtil::ChangeText(word, fmt::format("{}m {}s", wait / Clock::minute % 60, wait / Clock::second % 60));
}
